import { counted } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Button } from '#/ui/Button';
import { Share, StyleSheet, View } from '#/ui/kit';
import { Text } from '#/ui/maps/FixedText';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours, font, prose, radius, smallPrint, space } from '#/ui/theme';
import { DriverStoreQR } from '../onboarding/DriverStoreQR';
import { driverStoreQrValue } from '../onboarding/driverRegistrationQr';
import type { ConsoleSection } from './DriverCommandHome';
import type { DriverConsole } from './useDriverConsole';

const steps = [
  '1. Il promotore va nel suo Profilo',
  '2. Clicca sulla tile "Driver"',
  '3. Scansiona questo QR',
  '4. Viene registrato come driver e appare il tab "Driver"',
];

type Props = { console: DriverConsole; merchantId: string; onOpen(section: ConsoleSection): void };

/** Who wants to drive for the store, and the code with which others ask to. */
export function RegistrationCard({ console, merchantId, onOpen }: Props) {
  const { t } = useAppPreferences();
  const waiting = Object.values(console.roster).filter(({ status }) => status === 'pending').length;
  const applications =
    waiting === 0
      ? t('Approva driver · candidature')
      : waiting === 1
        ? t('Approva driver · 1 candidatura in attesa')
        : counted(t, 'Approva driver · {count} candidature in attesa', waiting);
  const code = driverStoreQrValue(merchantId);
  const share = () =>
    Share.share({ message: code }).catch(() => console.say('Impossibile condividere il link.'));
  return (
    <>
      <Button icon="Bike" message={applications} onPress={() => onOpen('applications')} />
      <View style={styles.card}>
        <Text accessibilityRole="header" message="Aggiungi Driver" style={styles.title} />
        <Text
          message="Fai scansionare questo QR ai promotori che vogliono diventare driver per il tuo locale"
          style={[prose, styles.middle]}
        />
        <DriverStoreQR frame merchantId={merchantId} />
        <Button icon="Copy" kind="quiet" message="Copia link" onPress={() => void share()} />
        <Text selectable style={styles.code}>
          {code}
        </Text>
        <View style={styles.steps}>
          <View style={styles.how}>
            <ShellIcon color={colours.accentText} name="Team" size={18} />
            <Text message="Come funziona:" style={styles.howTitle} />
          </View>
          {steps.map((step) => (
            <Text key={step} message={step} style={prose} />
          ))}
        </View>
        <Button icon="QR" kind="quiet" message="Leggi QR e approvazioni" onPress={() => onOpen('drivers')} />
      </View>
    </>
  );
}

const styles = StyleSheet.create({
  card: { backgroundColor: colours.card, borderRadius: radius.large, gap: space.m, padding: space.l },
  title: { color: colours.text, fontSize: font.title, fontWeight: '800', textAlign: 'center' },
  middle: { textAlign: 'center' },
  code: { ...smallPrint, fontSize: font.tiny, lineHeight: 16, textAlign: 'center' },
  steps: { backgroundColor: colours.raised, borderRadius: radius.medium, gap: space.xs, padding: space.m },
  how: { alignItems: 'center', flexDirection: 'row', gap: space.s },
  howTitle: { color: colours.text, fontSize: font.body, fontWeight: '700' },
});
