import { useAppPreferences } from '#/ui/AppPreferences';
import { Button } from '#/ui/Button';
import { Card } from '#/ui/Card';
import { StyleSheet, Text } from '#/ui/kit';
import { Notice } from '#/ui/Notice';
import { colours, font, prose, smallPrint } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { applicationLabels, choiceText } from './ApplicationData';
import type { PvApplicationForm } from './applicationForm';
import { PV_CONTRACT_VERSION } from './contractVersion';
import type { StoreApplication } from './useStoreApplication';

/** The last step: everything once more, and the way to send it. */
export function ApplicationSummary({ application }: { application: StoreApplication }) {
  const { t } = useAppPreferences();
  const { form, isSending, busy, message, submit, goBack } = application;
  const { accepts_delivery, ...typed } = form;
  const texts = {
    ...typed,
    legal_form: t(choiceText(form.legal_form)),
    category: t(form.category),
  };
  const names = Object.keys(applicationLabels).filter((name) => texts[name as keyof typeof texts]);
  return (
    <>
      <Text message="Passo 3 di 3 · Riepilogo" style={prose} />
      <Card>
        {names.map((name) => (
          <Line
            key={name}
            label={t(plainLabel(name as keyof PvApplicationForm))}
            value={texts[name as keyof typeof texts]}
          />
        ))}
        <Line label={t(applicationLabels.accepts_delivery)} value={t(accepts_delivery ? 'Sì' : 'No')} />
        <Written style={smallPrint}>
          {[t('Contratto accettato · versione'), PV_CONTRACT_VERSION].join(' ')}
        </Written>
      </Card>
      <Notice message={message} />
      <Button busy={isSending} disabled={busy} message="Invia Candidatura" onPress={submit} />
      <Button disabled={busy} kind="quiet" message="Indietro" onPress={goBack} />
    </>
  );
}

function Line({ label, value }: { label: string; value: string }) {
  return <Text message="{label}: {value}" style={styles.line} values={{ label, value }} />;
}

/** Without the star and the hint in brackets, which help only while typing. */
function plainLabel(name: keyof PvApplicationForm): string {
  return applicationLabels[name].replace(/ \*/, '').replace(/ \(.*\)/, '');
}

const styles = StyleSheet.create({ line: { color: colours.text, fontSize: font.body, lineHeight: 22 } });
