/*
 * Collects name and phone and turns them into a profile with two requests in a fixed order. The
 * identity comes first and decides the outcome: its failure is shown and the form stays as it was.
 * The phone follows, and its failure is passed over. Only then does onDone run, provided that the
 * screen hasn't been left meanwhile.
 */
import { useState } from 'react';
import { codeOf } from '#/core/requests/errorText';
import type { GetToken } from '#/core/requests/exchange';
import { newChatKey } from '#/core/requests/requestKey';
import { useOneAction } from '#/core/screen/useOneAction';
import { Button } from '#/ui/Button';
import { Field } from '#/ui/Field';
import { KeyboardAvoidingView, SafeAreaView, ScrollView, StyleSheet, Text, View } from '#/ui/kit';
import { Notice } from '#/ui/Notice';
import { colours, font, prose, radius, smallPrint, space } from '#/ui/theme';
import { enrollmentMessage, identityEnrollmentRequest } from './enrollment';
import { fullName, NameFields, noNames } from './NameFields';
import { sendPersonalProfile } from './personalProfile';
import { validFullName, validPhone } from './profileGate';

/**
 * Two codes get a sentence that fits this screen. Others go through the shared enrolment texts, so
 * UNAUTHENTICATED still gives the advice to check the access, while a code unknown there, such as
 * SERVICE_UNAVAILABLE, ends in the sentence given here.
 */
export function welcomeMessage(failure: unknown): string {
  const code = codeOf(failure);
  if (code === 'VERIFIED_EMAIL_REQUIRED') {
    return 'Verifica l’email nel servizio di accesso, poi accedi di nuovo.';
  }
  if (code === 'IDENTITY_CONFLICT') {
    return 'Questo accesso richiede assistenza prima di creare un profilo.';
  }
  // The same button sends it again, and makes no second profile.
  return enrollmentMessage(failure, 'Il servizio non ha risposto in tempo. Riprova.');
}

type Props = {
  origin: string;
  getToken: GetToken;
  /**
   * Sent along with the enrolment, so that the profile is made for this identity.
   */
  subject: string;
  /** An invitation waits to be confirmed. */
  hasInvite: boolean;
  /**
   * Called once the identity has its profile, even if the phone wasn't taken, so the caller can't
   * conclude that a phone is saved.
   */
  onDone(): void;
  onLogout(): void;
};

/** The first screen of a new identity: name and phone make its profile at the service. */
export function WelcomeProfile({ origin, getToken, subject, hasInvite, onDone, onLogout }: Props) {
  const [names, setNames] = useState(noNames);
  const [phone, setPhone] = useState('');
  const [error, setError] = useState('');
  const { busy, run } = useOneAction();

  const name = fullName(names);
  // Keeps the main button closed until both parts are valid; create doesn't check them again.
  const complete = validFullName(name) && validPhone(phone);

  // The signal isn't passed on to the enrolment request, which therefore keeps its own limit of 15
  // seconds and isn't cancelled by leaving the screen. The signal only holds back onDone.
  const create = () =>
    run(async (leaving) => {
      // Takes away the last refusal, so that it doesn't stand beside the new attempt.
      setError('');
      try {
        // Must succeed before the phone is sent. If it throws, both the phone and onDone are
        // skipped and the message is set below.
        await identityEnrollmentRequest(origin, getToken, name, subject);
        // The service may not take a phone before the membership; it is asked for again then.
        await sendPersonalProfile(origin, getToken, {
          requestKey: newChatKey(),
          expectedRevision: 0,
          changes: { phone: phone.trim() },
        }).catch(() => {});
        // Without this check, a late answer would move the user on after the screen has been left.
        if (!leaving.aborted) onDone();
      } catch (failure) {
        setError(welcomeMessage(failure));
      }
    });

  // While busy, the fields are locked and logging out is disabled, so name, phone and account stay
  // those of the running request. The setting "handled" lets a tap reach a button while the
  // keyboard is open, instead of only closing the keyboard.
  return (
    <KeyboardAvoidingView behavior="padding" style={styles.whole}>
      <ScrollView contentContainerStyle={styles.content} keyboardShouldPersistTaps="handled">
        <View style={styles.badge}>
          <Text style={styles.mark}>Z</Text>
        </View>
        <Text accessibilityRole="header" message="Benvenuto in ZEFO" style={styles.title} />
        <Text
          message={
            hasInvite
              ? 'Hai un invito: completa il tuo profilo e ti porto subito a confermarlo.'
              : 'Completa il tuo profilo per iniziare.'
          }
          style={styles.lead}
        />
        <NameFields editable={!busy} names={names} onChange={setNames} />
        <Field
          accessibilityMessage="Telefono"
          autoComplete="tel"
          keyboardType="phone-pad"
          editable={!busy}
          maxLength={40}
          onChangeText={setPhone}
          placeholderMessage="Telefono (es. +32 470 12 34 56)"
          value={phone}
        />
        <Text
          message="Servono solo per riconoscerti e per gli ordini online. Il profilo non assegna punti né una posizione nella rete."
          style={styles.note}
        />
        <Notice message={error} />
        <Button
          accessibilityMessage={busy ? 'Creazione profilo in corso' : undefined}
          busy={busy}
          disabled={!complete}
          message="Continua"
          onPress={create}
        />
        <Button disabled={busy} kind="quiet" message="Esci (dall’account)" onPress={onLogout} />
        <SafeAreaView edges={['bottom']} />
      </ScrollView>
    </KeyboardAvoidingView>
  );
}

/**
 * In content, flexGrow lets a short form fill the height and sit in the middle, while a longer one
 * can still scroll.
 */
const styles = StyleSheet.create({
  whole: { flex: 1 },
  content: { flexGrow: 1, gap: space.m, justifyContent: 'center', padding: space.xl },
  badge: {
    alignItems: 'center',
    alignSelf: 'center',
    backgroundColor: colours.accent,
    borderRadius: radius.large,
    height: 76,
    justifyContent: 'center',
    marginBottom: space.s,
    width: 76,
  },
  mark: { color: '#fff', fontSize: 42, fontWeight: '900' },
  title: { color: colours.text, fontSize: font.hero, fontWeight: '800', textAlign: 'center' },
  lead: { ...prose, textAlign: 'center' },
  note: smallPrint,
});
