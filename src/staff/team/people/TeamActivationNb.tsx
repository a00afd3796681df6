import { useAppPreferences } from '#/ui/AppPreferences';
import { Button } from '#/ui/Button';
import { StyleSheet, Text, View } from '#/ui/kit';
import { QrPlate } from '#/ui/qr/QrPlate';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours, radius, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { teamButtons, teamStyles } from '../../teamStyles';

/** Somebody who asks to join, as the card shows them. */
export type ActivationRequestRow = { id: string; name: string; detail: string };

type Props = {
  /** The store's activation code, if it has one. */
  qr: string | null;
  requests: readonly ActivationRequestRow[];
  /** Nothing can be decided now. */
  busy: boolean;
  onApprove(id: string): void;
  onReject(id: string): void;
  onShare(): void;
};

const steps = [
  'Dipendente apre app → Profilo → Lavoro e app → «Lavora in un locale»',
  'Scansiona questo QR OPPURE incolla il codice manualmente',
  'L’app invia la richiesta al punto vendita',
  'Dopo la tua approvazione «I miei turni» appare nel Profilo',
];

/** The code by which newcomers ask to join a store's team, and those who have asked. */
export function TeamActivationNb({ qr, requests, onShare, ...decisions }: Props) {
  return (
    <View style={styles.page}>
      <View style={styles.head}>
        <ShellIcon color={colours.brand} name="QR" size={26} />
        <View style={styles.grow}>
          <Text accessibilityRole="header" message="QR Attivazione Dipendente" style={teamStyles.name} />
          <Text message="Mostra questo QR al nuovo dipendente" style={teamStyles.detail} />
        </View>
      </View>
      {requests.length > 0 ? <Requests {...decisions} requests={requests} /> : null}
      <View style={styles.plate}>
        <Text message="Codice Attivazione" style={styles.plateTitle} />
        <Text message="Inquadra con la fotocamera del telefono" style={styles.plateText} />
        {qr ? (
          <>
            <QrPlate accessibilityMessage="QR attivazione dipendente" quietZone={16} size={200} value={qr} />
            <Written selectable style={styles.code}>
              {qr}
            </Written>
          </>
        ) : (
          <Text message="QR attivazione non disponibile." style={styles.plateText} />
        )}
      </View>
      {qr ? (
        <Button icon="Copy" look={teamButtons} message="Copia Codice Attivazione" onPress={onShare} />
      ) : null}
      <View style={teamStyles.card}>
        <Text accessibilityRole="header" message="📱 Come Funziona" style={teamStyles.label} />
        {steps.map((step, i) => (
          <View key={step} style={styles.step}>
            <Text style={teamStyles.text}>{`${i + 1}. `}</Text>
            <Text message={step} style={[teamStyles.text, styles.grow]} />
          </View>
        ))}
      </View>
    </View>
  );
}

function Requests({ requests, busy, onApprove, onReject }: Omit<Props, 'qr' | 'onShare'>) {
  const { t } = useAppPreferences();
  return (
    <View style={styles.requests}>
      <View style={styles.line}>
        <ShellIcon color={colours.gold} name="UserCheck" size={22} />
        <View style={styles.grow}>
          <Text accessibilityRole="header" message="Richiesta da approvare" style={teamStyles.label} />
          <Text message="La persona ha scansionato il QR" style={teamStyles.detail} />
        </View>
      </View>
      {requests.map(({ id, name, detail }) => (
        <View key={id} style={styles.request}>
          <Written numberOfLines={1} style={teamStyles.name}>
            {name}
          </Written>
          <Written numberOfLines={1} style={teamStyles.detail}>
            {detail}
          </Written>
          <View style={styles.line}>
            <View style={styles.grow}>
              <Button
                accessibilityLabel={`${t('Approva')} ${name}`}
                disabled={busy}
                icon="Check"
                kind="approve"
                look={look}
                message="Approva"
                onPress={() => onApprove(id)}
              />
            </View>
            <View style={styles.grow}>
              <Button
                accessibilityLabel={`${t('Rifiuta')} ${name}`}
                disabled={busy}
                icon="Close"
                kind="reject"
                look={look}
                message="Rifiuta"
                onPress={() => onReject(id)}
              />
            </View>
          </View>
        </View>
      ))}
    </View>
  );
}

const look = { ...teamButtons, off: 0.5 };

const styles = StyleSheet.create({
  page: { gap: space.m },
  head: { alignItems: 'center', flexDirection: 'row', gap: space.m },
  grow: { flex: 1 },
  requests: {
    backgroundColor: colours.card,
    borderColor: colours.gold,
    borderRadius: radius.large,
    borderWidth: 1,
    gap: space.l,
    padding: space.l,
  },
  line: { alignItems: 'center', flexDirection: 'row', gap: space.s },
  request: { gap: space.xs },
  // White in both themes: a camera has to find the code.
  plate: {
    alignItems: 'center',
    backgroundColor: '#ffffff',
    borderRadius: radius.large,
    gap: space.s,
    padding: space.l,
  },
  plateTitle: { color: '#111827', fontSize: 16, fontWeight: '700' },
  plateText: { color: '#4b5563', fontSize: 12, textAlign: 'center' },
  code: {
    alignSelf: 'stretch',
    backgroundColor: '#e5e7eb',
    borderRadius: radius.small,
    color: '#111827',
    fontFamily: 'monospace',
    fontSize: 11,
    overflow: 'hidden',
    padding: space.s,
  },
  step: { flexDirection: 'row' },
});
