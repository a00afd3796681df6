import { filled } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Button } from '#/ui/Button';
import { Field } from '#/ui/Field';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { Notice } from '#/ui/Notice';
import { colours, font, prose, radius, smallPrint, space } from '#/ui/theme';
import { useFieldFocus } from '#/ui/useFieldFocus';
import { Written } from '#/ui/Written';
import { type EnrollmentContext, phoneInput, sponsorLabel } from './enrollment';
import { normalizePhone, phoneVerificationMessage } from './phoneVerification';
import { validPhone } from './profileGate';
import type { DocumentKind, Enrollment } from './useEnrollment';
import type { PhoneChecking } from './usePhoneCheck';

type Props = {
  context: Extract<EnrollmentContext, { enabled: true }>;
  enrollment: Enrollment;
  /** Whether the app itself carries the document, which must then be read before it is accepted. */
  isCarried(kind: DocumentKind): boolean;
  onReadDocument(kind: DocumentKind): void;
};

const readTexts = {
  privacy: { unread: 'Leggi privacy · {version}', read: 'Rileggi privacy · {version}' },
  terms: { unread: 'Leggi termini · {version}', read: 'Rileggi termini · {version}' },
};

/** Sponsor, documents and phone: what a person settles to enter the circuit. */
export function EnrollmentForm({ context, enrollment, isCarried, onReadDocument }: Props) {
  const { busy, code, read, accepted, phone, referralReady } = enrollment;
  const isUnread = (kind: DocumentKind) => isCarried(kind) && !read[kind];
  const isComplete =
    accepted.privacy &&
    accepted.terms &&
    referralReady &&
    validPhone(phone.phone) &&
    ['ready', 'unanswered'].includes(phone.state) &&
    code.isSound;

  const document = (kind: DocumentKind, consent: string) => (
    <Document
      accepted={accepted[kind]}
      busy={busy}
      consent={consent}
      mustRead={isUnread(kind)}
      onRead={() => onReadDocument(kind)}
      onToggle={() => enrollment.toggle(kind)}
      readMessage={readTexts[kind][read[kind] ? 'read' : 'unread']}
      version={context[`${kind}Version`]}
    />
  );

  return (
    <>
      {code.isEmpty ? null : <SponsorBox enrollment={enrollment} />}
      <Text
        message="Lo sponsor personale resta distinto dalla posizione nella matrice. Senza codice entrerai nel ramo organico del circuito."
        style={styles.text}
      />
      <Field
        accessibilityMessage="Codice invito facoltativo"
        autoCapitalize="characters"
        autoCorrect={false}
        editable={!busy}
        maxLength={128}
        onChangeText={code.edit}
        placeholderMessage="Codice invito (facoltativo)"
        value={code.typed}
      />
      {document('privacy', 'Accetto la privacy indicata')}
      {document('terms', 'Accetto i termini indicati')}
      {isUnread('privacy') || isUnread('terms') ? (
        <Text
          message="Leggi i due documenti fino alla fine: solo dopo potrai accettarli."
          style={styles.hint}
        />
      ) : null}
      <PhoneFields busy={busy} phone={phone} />
      <Button disabled={busy || !isComplete} message="Entra nel circuito ZEFO" onPress={enrollment.enroll} />
    </>
  );
}

function SponsorBox({ enrollment: { code, sponsor } }: { enrollment: Enrollment }) {
  const { t } = useAppPreferences();
  const { referrer, looking } = sponsor;
  return (
    <View accessibilityLiveRegion="polite" style={styles.box}>
      <Text message="Invitato da" style={styles.caption} />
      <Written accessibilityRole="header" style={styles.sponsor}>
        {looking ? t('Verifica sponsor…') : sponsorLabel(referrer, code.typed)}
      </Written>
      {referrer?.found === false ? (
        <Text
          message="Codice non trovato. Chiedi un nuovo invito; lo sponsor non viene sostituito."
          style={styles.wrong}
        />
      ) : null}
      {code.isSound ? null : (
        <Text message="Formato del codice non valido. Chiedi un nuovo invito." style={styles.wrong} />
      )}
    </View>
  );
}

type DocumentProps = {
  readMessage: string;
  version: string;
  consent: string;
  mustRead: boolean;
  accepted: boolean;
  busy: boolean;
  onRead(): void;
  onToggle(): void;
};

function Document(props: DocumentProps) {
  const { readMessage, version, consent, mustRead, accepted, busy, onRead, onToggle } = props;
  const { t } = useAppPreferences();
  const isOff = busy || mustRead;
  return (
    <View style={styles.box}>
      <Button kind="quiet" message={filled(t(readMessage), { version })} onPress={onRead} />
      <Pressable
        accessibilityMessage={consent}
        accessibilityRole="checkbox"
        accessibilityState={{ checked: accepted, disabled: isOff }}
        disabled={isOff}
        onPress={onToggle}
        style={[styles.tick, isOff && styles.off]}
      >
        <Text style={styles.tickText}>
          {accepted ? '☑' : '☐'}
          {` ${consent}`}
        </Text>
      </Pressable>
    </View>
  );
}

/** Why a number can't be verified, as far as it is written. */
function phoneHint(typed: string): string {
  if (phoneInput(typed) === false) return 'Inserisci un numero di telefono valido.';
  const hasNoCountry = validPhone(typed) && normalizePhone(typed) === null;
  return hasNoCountry ? phoneVerificationMessage(new Error('INVALID_PHONE')) : '';
}

function PhoneFields({ busy, phone }: { busy: boolean; phone: PhoneChecking }) {
  const hint = phoneHint(phone.phone);
  return (
    <>
      <Field
        accessibilityMessage="Telefono"
        autoComplete="tel"
        editable={!busy}
        keyboardType="phone-pad"
        maxLength={40}
        onChangeText={phone.edit}
        placeholderMessage="Telefono (es. +32 470 00 00 00)"
        value={phone.phone}
      />
      {hint ? <Text message={hint} style={styles.hint} /> : null}
      {phone.state === 'ready' ? null : (
        <Button
          disabled={busy || normalizePhone(phone.phone) === null}
          kind="quiet"
          message={phone.state === 'code' ? 'Reinvia il codice' : 'Verifica il numero'}
          onPress={() => phone.verify('start')}
        />
      )}
      {phone.state === 'code' ? (
        <>
          <CodeField busy={busy} phone={phone} />
          <Button
            disabled={busy || !/^\d{4,10}$/.test(phone.smsCode.trim())}
            message="Conferma il codice"
            onPress={() => phone.verify('check')}
          />
        </>
      ) : null}
      <Notice kind={phone.messageKind} message={phone.message} />
    </>
  );
}

function CodeField({ busy, phone }: { busy: boolean; phone: PhoneChecking }) {
  // It comes up below the screen's edge: the focus brings it into view, once it can be written in.
  const field = useFieldFocus(!busy);
  return (
    <Field
      accessibilityMessage="Codice SMS"
      autoComplete="one-time-code"
      editable={!busy}
      keyboardType="number-pad"
      maxLength={10}
      onChangeText={phone.typeCode}
      placeholderMessage="Codice ricevuto via SMS"
      ref={field}
      value={phone.smsCode}
    />
  );
}

const styles = StyleSheet.create({
  text: prose,
  hint: smallPrint,
  box: {
    borderColor: colours.line,
    borderRadius: radius.medium,
    borderWidth: 1,
    gap: space.s,
    padding: space.m,
  },
  caption: { color: colours.muted, fontSize: font.small },
  sponsor: { color: colours.text, fontSize: font.title, fontWeight: '700' },
  wrong: { color: colours.danger, fontSize: font.small, lineHeight: 19 },
  tick: { justifyContent: 'center', minHeight: 44, paddingHorizontal: space.s },
  tickText: { color: colours.text, fontSize: font.body, fontWeight: '600' },
  off: { opacity: 0.5 },
});
