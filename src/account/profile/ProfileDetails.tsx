/*
 * Draws the member's personal data as cards that can only be read. Name, email and language are
 * there in any case, while the rest needs `details` and is left out without it. Coded answers pass
 * through one table of labels before they are translated. The values all end in `Field`, which
 * words a missing one.
 */
import type { PersonalDetails, PersonalProfileView } from '#/member/accountViews';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Card } from '#/ui/Card';
import { StyleSheet, Text, View } from '#/ui/kit';
import { colours, font, prose } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { cuisineOptions, dietaryOptions, genderOptions, orderTimeOptions } from './profileDraft';

/**
 * One table serves the four lists of options. If the same code stood in two of them, the later
 * list would decide its name. A code that is in none is shown as it came, so an option unknown
 * here still appears.
 */
const labels = new Map([...genderOptions, ...dietaryOptions, ...cuisineOptions, ...orderTimeOptions]);

/**
 * Looked up by `detailsState` whenever that is not 'ready'. A new state needs its sentence here,
 * or the note above the cards has no message.
 */
const missing: Record<string, string> = {
  not_migrated: 'I dati personali originali non sono ancora migrati.',
  not_provisioned: 'Profilo del circuito non ancora collegato.',
  unavailable: 'I dati personali non sono leggibili con le abilitazioni correnti.',
};

/** The personal data of somebody who can't change them here. */
export function ProfileDetails({ profile }: { profile: PersonalProfileView }) {
  // The note follows `detailsState` and the cards follow `details`; neither is worked out from the
  // other.
  const { displayName, email, locale, details, detailsState } = profile;
  return (
    <>
      {detailsState === 'ready' ? null : <Text message={missing[detailsState]} style={styles.note} />}
      <Card title="Identità">
        <Field label="Nome visualizzato" value={displayName} />
        <Field label="Email account" value={email} />
        <Field label="Lingua del profilo" value={locale} />
        {details ? <Identity {...details} /> : null}
      </Card>
      {details ? (
        <>
          <Card title="Indirizzo">
            <Field label="Indirizzo" value={details.address} />
            <Field label="Città" value={details.city} />
            <Field label="CAP" value={details.postalCode} />
            <Field label="Paese" value={details.country} />
          </Card>
          <Card title="Preferenze">
            <Codes codes={details.dietaryPreferences} label="Preferenze alimentari" />
            <Codes codes={details.favoriteCuisines} label="Cucine preferite" />
            <Code code={details.preferredOrderTime} label="Orario preferito per ordini" />
          </Card>
        </>
      ) : null}
      <Text
        message="Le modifiche non sono ancora attive su questo servizio: i dati sono in sola lettura."
        style={styles.note}
      />
    </>
  );
}

function Identity(details: PersonalDetails) {
  const { t } = useAppPreferences();
  return (
    <>
      <Field label="Nome completo" value={details.fullName} />
      <Field label="Telefono" value={details.phone} />
      <Field label="Nome utente" value={details.username} />
      <Field label="Data di nascita" value={details.birthDate} />
      <Code code={details.gender} label="Sesso" />
      <Field label="Persone in famiglia" value={details.householdSize} />
      <Field label="Lingua preferita" value={details.preferredLanguage} />
      <Field label="Comunicazioni marketing" value={t(details.marketingConsent === false ? 'No' : 'Sì')} />
      <Field label="Nome nel Jackpot" value={t(details.jackpotPublic ? 'Visibile' : 'Nascosto')} />
    </>
  );
}

/**
 * A null code skips the lookup and reaches `Field` as null, which then writes 'Non indicato'.
 */
function Code({ label, code }: { label: string; code: string | null }) {
  const { t } = useAppPreferences();
  return <Field label={label} value={code && t(labels.get(code) ?? code)} />;
}

/**
 * An unanswered question and an empty answer read differently. Null codes give undefined, which
 * `Field` words as 'Non indicato'; an empty list joins to an empty text and becomes 'Nessuna
 * preferenza indicata'; two codes give their two names with a comma between them.
 */
function Codes({ label, codes }: { label: string; codes: string[] | null }) {
  const { t } = useAppPreferences();
  const names = codes?.map((code) => t(labels.get(code) ?? code)).join(', ');
  return <Field label={label} value={names === '' ? t('Nessuna preferenza indicata') : names} />;
}

/**
 * Only null and undefined count as missing. A household size of 0 would be written as '0', which
 * `||` would have turned into 'Non indicato'.
 */
function Field({ label, value }: { label: string; value?: string | number | null }) {
  const { t } = useAppPreferences();
  return (
    <View style={styles.field}>
      <Text message={label} style={styles.label} />
      <Written selectable style={styles.value}>
        {String(value ?? t('Non indicato'))}
      </Written>
    </View>
  );
}

const styles = StyleSheet.create({
  note: prose,
  field: { gap: 2 },
  label: { color: colours.muted, fontSize: font.small },
  value: { color: colours.text, fontSize: font.body, fontWeight: '600' },
});
