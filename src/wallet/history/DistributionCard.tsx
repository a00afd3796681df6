import { grouped } from '#/core/formats/money';
import { counted } from '#/i18n/filled';
import type { WalletMovement } from '#/member/memberFormat';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Card } from '#/ui/Card';
import { StyleSheet, Text, View } from '#/ui/kit';
import { colours, font, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { walletDetailLabel, walletSource } from '../movements';
import { networkPoints } from '../networkPoints';
import type { WalletEntryDetail } from '../walletRecords';
import { Fact } from './Fact';
import { Fold } from './Fold';
import { distributionOf } from './pages';

/** Whom the order behind a movement brought points. */
export function DistributionCard({ detail }: { detail: WalletEntryDetail }) {
  const { t } = useAppPreferences();
  const { parts, total } = distributionOf(detail);
  if (parts.length === 0) return null;
  const sum = `${grouped(total)} NB`;
  return (
    <Card>
      <Fold caption={`${counted(t, '{count} movimenti', parts.length)} · ${sum}`} title="Distribuzione NB">
        {parts.map((movement) => (
          <Part key={movement.id} movement={movement} />
        ))}
        <Fact label="Totale distribuito" value={sum} />
      </Fold>
    </Card>
  );
}

function Part({ movement }: { movement: WalletMovement }) {
  const { t } = useAppPreferences();
  const { kind, level, points } = movement;
  return (
    <View style={styles.part}>
      <View style={styles.about}>
        <Text style={styles.kind}>
          {level ? [walletDetailLabel(kind), ' · ', 'Liv.', ` ${level}`] : walletDetailLabel(kind)}
        </Text>
        <Written style={styles.source}>{walletSource(movement, t)}</Written>
      </View>
      <Text style={styles.points}>{`+${networkPoints(points)} NB`}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  part: { alignItems: 'center', flexDirection: 'row', gap: space.m },
  about: { flex: 1, gap: 2 },
  kind: { color: colours.text, fontSize: font.body, fontWeight: '600' },
  source: { color: colours.muted, fontSize: font.small },
  points: { color: '#34d399', fontSize: font.body, fontWeight: '700' },
});
