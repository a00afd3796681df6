/*
 * Shows one card whose content follows from what the service has said about the person.
 * `useEnrollment` holds the shared state and the actions; a look at the profile fills `context`,
 * which then selects the name fields, the enrolment form, the member's invitation or a note that
 * joining isn't open. While a bundled legal document is open it takes the place of the card, and
 * finishing it is recorded in the enrolment before the card returns. Failures of links and sharing
 * go through `attempt` with a text of their own.
 */
import { useState } from 'react';
import { inviteLink, inviteMessage } from '#/member/inviteLink';
import { openLink } from '#/platform/links';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Button } from '#/ui/Button';
import { Card, Heading } from '#/ui/Card';
import { ActivityIndicator, Share, StyleSheet, Text, View } from '#/ui/kit';
import { Notice } from '#/ui/Notice';
import { usePageTop } from '#/ui/pageTop';
import { colours, font, prose, radius, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { EnrollmentForm } from './EnrollmentForm';
import { bundledLegalDocument } from './legal/documents';
import { LegalDocumentView } from './legal/LegalDocumentView';
import { fullName, NameFields, noNames } from './NameFields';
import { validFullName } from './profileGate';
import {
  cardTitle,
  type DocumentKind,
  type Enrollment,
  type EnrollmentProps,
  useEnrollment,
} from './useEnrollment';

/** The card through which a signed-in person joins the circuit, and through which a member invites. */
export function NetworkEnrollmentPanel(props: EnrollmentProps) {
  const { t } = useAppPreferences();
  const enrollment = useEnrollment(props);
  const { busy, context, notice } = enrollment;
  const [open, setOpen] = useState<DocumentKind>();

  // Looks up the bundled text for exactly the version the service names: for 'privacy' it uses
  // `privacyVersion`. The result is null while there is no enabled context, and also when the app
  // lacks that version.
  const carried = (kind: DocumentKind) =>
    context?.enabled ? bundledLegalDocument(kind, context[`${kind}Version`]) : null;
  // Worked out anew on each render, so if the context changes to a version that isn't bundled, the
  // document gives way to the card.
  const document = open && carried(open);
  // This hook has to run before the early return below, because React needs the same hooks in the
  // same order on each render. While the document shows, the form is unmounted; whatever must
  // survive reading belongs in the enrolment, not in the form's own state.
  const top = usePageTop(open, true);
  if (document) {
    return (
      <View ref={top}>
        <Card>
          <LegalDocumentView
            document={document}
            onClose={() => setOpen(undefined)}
            onRead={() => {
              // Only this path marks the document as read; closing it just brings the card back.
              enrollment.markRead(document.kind);
              setOpen(undefined);
            }}
          />
        </Card>
      </View>
    );
  }

  // A bundled document opens in place; otherwise the service's own address is opened outside, and
  // a failure there becomes a notice.
  function readDocument(kind: DocumentKind) {
    if (carried(kind)) return setOpen(kind);
    if (!context?.enabled) return;
    const address = context[`${kind}Url`];
    enrollment.attempt(() => openLink(address), 'Documento non disponibile. Riprova prima di accettare.');
  }

  // Membership outranks `enabled`: a member sees the invitation even where enrolment is closed.
  // Without a `memberId`, `enabled` chooses between the form and the note. The name fields need a
  // missing context too, so they vanish as soon as one arrives.
  return (
    <Card title={cardTitle}>
      <Button
        disabled={busy}
        kind={context || enrollment.needsProfile ? 'quiet' : 'main'}
        message="Verifica il tuo profilo"
        onPress={enrollment.verifyProfile}
      />
      {busy ? <ActivityIndicator /> : null}
      {enrollment.needsProfile && !context ? (
        <NewProfile busy={busy} onCreate={enrollment.createProfile} />
      ) : null}
      {context?.memberId ? <OwnInvitation enrollment={enrollment} /> : null}
      {context?.enabled && !context.memberId ? (
        <EnrollmentForm
          context={context}
          enrollment={enrollment}
          isCarried={(kind) => carried(kind) !== null}
          onReadDocument={readDocument}
        />
      ) : null}
      {context && !context.enabled && !context.memberId ? (
        <Text message="Iscrizione al circuito non ancora disponibile." style={styles.text} />
      ) : null}
      {enrollment.position ? <Position position={enrollment.position} /> : null}
      {enrollment.referralReady ? null : (
        <Text message="Conservazione dell’invito da verificare prima di procedere." style={styles.text} />
      )}
      <Notice kind={notice?.kind} message={notice?.texts.map(t).join(' ') ?? ''} />
    </Card>
  );
}

/** For a sign-in whose profile the first welcome did not make. */
function NewProfile({ busy, onCreate }: { busy: boolean; onCreate(fullName: string): void }) {
  // These names live only as long as this part is mounted, so they are gone once a context
  // replaces it.
  const [names, setNames] = useState(noNames);
  // The trimmed name that is checked is the very one handed to `onCreate`.
  const name = fullName(names);
  return (
    <>
      <Text
        message="Il tuo primo accesso a ZEFO: usa un’email verificata e inserisci nome e cognome. Il profilo non assegna punti o una posizione."
        style={styles.text}
      />
      <NameFields editable={!busy} names={names} onChange={setNames} />
      <Button
        disabled={busy || !validFullName(name)}
        message="Crea il mio profilo ZEFO"
        onPress={() => onCreate(name)}
      />
    </>
  );
}

function OwnInvitation({ enrollment }: { enrollment: Enrollment }) {
  const { busy, ownCode } = enrollment;
  // Reached only from the button shown beside a code, so the link is never built without one. If
  // sharing fails, the code stays selectable.
  const share = () =>
    enrollment.attempt(
      () => Share.share({ message: inviteMessage(inviteLink(ownCode)) }),
      'Condivisione non disponibile. Puoi copiare il codice.',
    );
  return (
    <>
      <Text message="Sei già nel circuito. La tua posizione è conservata." style={styles.text} />
      <Button
        disabled={busy}
        kind={ownCode ? 'quiet' : 'main'}
        message="Mostra il mio codice invito"
        onPress={enrollment.showOwnCode}
      />
      {ownCode ? (
        <>
          <Text selectable style={styles.ownCode}>
            {ownCode}
          </Text>
          <Button disabled={busy} message="Condividi invito" onPress={share} />
        </>
      ) : null}
    </>
  );
}

/**
 * The sponsor is the person who invited, who with spillover isn't the member directly above. Slot
 * 2 with spillover reads "Posizione: 2 · Spillover"; a missing slot becomes a dash, while 0 would
 * still be shown.
 */
function Position({ position }: { position: NonNullable<Enrollment['position']> }) {
  const { sponsor, spillover, slot } = position;
  return (
    <View style={styles.position}>
      <Heading message="La tua posizione" />
      {sponsor ? (
        <Text style={styles.text}>
          {'Sponsor personale: '}
          <Written>{sponsor}</Written>
        </Text>
      ) : null}
      <Text
        message={
          spillover
            ? 'Sei stato collocato sotto un altro membro. Il tuo sponsor personale resta conservato.'
            : 'La posizione nella rete è conservata.'
        }
        style={styles.text}
      />
      <Text style={styles.slot}>
        {'Posizione: '}
        {slot ?? '—'}
        {spillover ? ' · Spillover' : ''}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  text: prose,
  ownCode: {
    backgroundColor: colours.ground,
    borderRadius: radius.medium,
    color: colours.text,
    fontSize: font.strong,
    fontWeight: '700',
    letterSpacing: 1,
    padding: space.l,
    textAlign: 'center',
  },
  position: { backgroundColor: colours.raised, borderRadius: radius.medium, gap: space.s, padding: space.l },
  slot: { color: colours.text, fontSize: font.strong, fontWeight: '700' },
});
