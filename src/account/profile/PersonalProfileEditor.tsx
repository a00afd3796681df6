/*
 * Draws the form for a member's profile; the draft, its checks and the sending live in
 * useProfileEditor. Small builders turn a field's name into the props of its control, so values
 * flow down from the draft and each press or keystroke goes back through edit. Two states hold the
 * form in different ways: busy blocks the controls, while isKept, a change waiting on the phone,
 * blocks saving alone and offers to resend or discard it. Messages stand at the end, near the save
 * button, and in some cases also at the top.
 */
import { toggleChoice } from '#/core/toggleChoice';
import { Button } from '#/ui/Button';
import { Card } from '#/ui/Card';
import { ScrollView, StyleSheet, Text, View } from '#/ui/kit';
import { Notice } from '#/ui/Notice';
import { SwitchRow } from '#/ui/SwitchRow';
import { colours, font, space } from '#/ui/theme';
import { useToldInSight } from '#/ui/useToldInSight';
import { AvatarEditor } from './AvatarEditor';
import { Choice, PositionButton, ProfileField, Section } from './editorControls';
import {
  cuisineOptions,
  dietaryOptions,
  genderOptions,
  languageOptions,
  type Option,
  orderTimeOptions,
  type ProfileDraft,
  type TextField,
} from './profileDraft';
import { type ProfileEditorProps, useProfileEditor } from './useProfileEditor';

/** The form in which a member edits what the circuit keeps about them. */
export function PersonalProfileEditor(props: ProfileEditorProps) {
  const { origin, getToken, profile, embedded = false } = props;
  const editor = useProfileEditor(props);
  const { draft, edit, errors, message, busy, isKept } = editor;
  // The box of the waiting change is far from the save button, so its message is followed
  // separately. With nothing kept the text is empty, as that box isn't drawn.
  const besideResend = useToldInSight(isKept ? message.text : '');

  // Props for a text field. TextField limits the names to draft entries that hold text, and a
  // field without an error gets undefined.
  const field = (name: TextField) => ({
    disabled: busy,
    error: errors[name],
    name,
    onChange: (typed: string) => edit({ [name]: typed }),
    value: draft[name],
  });
  // Props for a question with at most one answer; the control takes a list, so the single value is
  // wrapped in one.
  const one = (name: 'gender' | 'orderTime' | 'language', options: readonly Option[]) => ({
    chosen: [draft[name]],
    disabled: busy,
    // Pressing the chosen option again takes the answer back: with A chosen, A gives an empty text
    // and B gives B.
    onPress: (value: string) => edit({ [name]: draft[name] === value ? '' : value }),
    options,
  });
  // Props for a question with several answers, where the draft already holds a list.
  const several = (name: 'dietary' | 'cuisines', options: readonly Option[]) => ({
    chosen: draft[name],
    disabled: busy,
    // The whole new list goes to edit, not just the option pressed: with an empty list, pressing
    // "vegan" hands over a list with that one entry.
    onPress: (value: string) => edit({ [name]: toggleChoice(draft[name], value) }),
    options,
  });
  // Props for a switch; the type admits just the two consents, which the draft holds as yes or no.
  const flip = (name: keyof ProfileDraft & ('marketing' | 'jackpot')) => ({
    disabled: busy,
    on: draft[name],
    onPress: () => edit({ [name]: !draft[name] }),
  });

  // Built once for both layouts. A kept change takes the place of the upper notice, so the same
  // message isn't shown there twice; the notice at the end stays in either case. While a change is
  // kept the save button is disabled but the fields are not, so writing can go on.
  const form = (
    <View style={styles.editor} testID="personal-profile-editor">
      <View style={styles.heading}>
        <Text accessibilityRole="header" message="Informazioni Personali & Foto" style={styles.title} />
        <Text message="Completa il tuo profilo per offerte personalizzate" style={styles.hint} />
      </View>
      <Card>
        <AvatarEditor fallbackUri={profile.details?.avatarUrl ?? null} getToken={getToken} origin={origin} />
      </Card>
      {isKept ? (
        <Card>
          <Notice
            kind="info"
            message="C’è una modifica salvata sul telefono, non ancora confermata dal servizio."
          />
          {message.text ? (
            <View ref={besideResend}>
              <Text message={message.text} style={styles.hint} />
            </View>
          ) : null}
          <Button disabled={busy} message="Riprova l’invio" onPress={editor.sendAgain} />
          <Button disabled={busy} kind="quiet" message="Scarta (una modifica)" onPress={editor.discard} />
        </Card>
      ) : message.isAbove ? (
        <Notice kind={message.kind} message={message.text} />
      ) : null}
      <Section icon="User" title="Identità">
        <ProfileField {...field('fullName')} />
        <ProfileField {...field('phone')} />
        <ProfileField {...field('birthDate')} />
        <Choice label="SESSO" {...one('gender', genderOptions)} />
        <ProfileField {...field('householdSize')} />
      </Section>
      <Section icon="Star" title="Gusti">
        <Choice label="PREFERENZE ALIMENTARI" {...several('dietary', dietaryOptions)} />
        <Choice label="CUCINE PREFERITE" {...several('cuisines', cuisineOptions)} />
        <Choice label="ORARIO PREFERITO PER ORDINI" {...one('orderTime', orderTimeOptions)} />
        <Choice label="LINGUA PREFERITA" {...one('language', languageOptions)} />
      </Section>
      <Section icon="Bell" title="Comunicazioni">
        <SwitchRow
          hint="Ricevi offerte e novità da Nubix"
          label="Comunicazioni marketing"
          spoken="Comunicazioni marketing"
          {...flip('marketing')}
        />
        <SwitchRow
          hint="Se vinci, nome, foto e link referral possono comparire pubblicamente"
          label="Mostra il mio nome nel Jackpot"
          spoken="Mostra il mio nome nel Jackpot"
          {...flip('jackpot')}
        />
      </Section>
      <Section icon="MapPin" title="Indirizzo">
        <ProfileField
          {...field('address')}
          beside={
            <PositionButton disabled={busy} locating={editor.locating} onPress={() => void editor.locate()} />
          }
        />
        <ProfileField {...field('city')} />
        <ProfileField {...field('postalCode')} />
        <ProfileField {...field('country')} />
      </Section>
      <Notice kind={message.kind} message={message.text} />
      {/* Whoever has just pressed "save" is a long way from the box above. */}
      {isKept ? <Button disabled={busy} message="Riprova l’invio" onPress={editor.sendAgain} /> : null}
      <Button
        accessibilityMessage={busy ? 'Salvataggio' : 'Salva modifiche'}
        busy={busy}
        disabled={isKept}
        message="💾 Salva Modifiche"
        onPress={editor.save}
      />
      <Button disabled={busy} kind="quiet" message="Annulla" onPress={editor.cancel} />
    </View>
  );
  // Embedded, the form leaves scrolling to the page around it. On its own it scrolls, and with
  // "handled" a tap on a button works at once while the keyboard is open, instead of just closing
  // it.
  return embedded ? form : <ScrollView keyboardShouldPersistTaps="handled">{form}</ScrollView>;
}

const styles = StyleSheet.create({
  editor: { gap: space.l },
  heading: { gap: space.xs, paddingHorizontal: space.xs },
  title: { color: colours.text, fontSize: font.title, fontWeight: '800' },
  hint: { color: colours.muted, fontSize: font.body },
});
