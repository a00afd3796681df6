import { appLocale } from '#/core/formats/locale';
import { counted } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { StyleSheet, Text, View } from '#/ui/kit';
import { TextLink } from '#/ui/TextLink';
import { colours, font, smallPrint, space } from '#/ui/theme';
import type { MapWays } from './MapTools';
import {
  levelColour,
  type MapMode,
  type NetworkMapData,
  type NetworkMapMember,
  ownColour,
} from './mapPoints';

type HeadProps = MapWays & { data: NetworkMapData; mode: MapMode };

export function MapHead({ data, mode, onAll, onOwn }: HeadProps) {
  const { t } = useAppPreferences();
  const { members, stores, exportedAt } = data;
  const people = mode === 'network' ? '{count} in rete visibili' : '{count} persone visibili';
  const date = exportedAt ? new Date(exportedAt).toLocaleString(appLocale()) : '—';
  return (
    <View>
      <Text style={styles.counts}>
        {counted(t, people, members.length)} · {counted(t, '{count} punti vendita', stores.length)}
      </Text>
      <Text
        message="Solo chi condivide la posizione · snapshot {date}"
        style={smallPrint}
        values={{ date }}
      />
      <View style={styles.ways}>
        <TextLink
          accessibilityMessage="Mostra tutte le posizioni rete"
          disabled={!onAll}
          message="Mostra tutte le posizioni"
          onPress={() => onAll?.()}
        />
        {onOwn ? (
          <TextLink
            accessibilityMessage="Centra la mappa sulla mia posizione"
            message="Centra su di me"
            onPress={onOwn}
          />
        ) : null}
      </View>
    </View>
  );
}

/** What the colours of the pins mean. */
export function Legend({ members, mode }: { members: NetworkMapMember[]; mode: MapMode }) {
  const others = members.filter(({ self }) => !self).map(({ level }) => level);
  const levels = mode === 'network' ? [...new Set(others)].sort((one, other) => one - other) : [];
  return (
    <View style={styles.legend}>
      {members.some(({ self }) => self) ? <Entry colour={ownColour} message="Tu" /> : null}
      {levels.map((level) => (
        <Entry colour={levelColour(level)} key={level} level={level} message="Livello {level}" />
      ))}
    </View>
  );
}

function Entry({ colour, message, level = 0 }: { colour: string; message: string; level?: number }) {
  return (
    <View style={styles.entry}>
      <View style={[styles.dot, { backgroundColor: colour }]} />
      <Text message={message} style={smallPrint} values={{ level }} />
    </View>
  );
}

const styles = StyleSheet.create({
  counts: { color: colours.text, fontSize: font.body, fontWeight: '700' },
  ways: { columnGap: space.l, flexDirection: 'row', flexWrap: 'wrap' },
  legend: { columnGap: space.m, flexDirection: 'row', flexWrap: 'wrap' },
  dot: { borderRadius: 5, height: 10, width: 10 },
  entry: { alignItems: 'center', flexDirection: 'row', gap: space.xs },
});
