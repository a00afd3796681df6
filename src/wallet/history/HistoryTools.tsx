import { Button, type ButtonLook } from '#/ui/Button';
import { IconButton } from '#/ui/IconButton';
import { StyleSheet, Text, View } from '#/ui/kit';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours, font, quietGround, radius, solid, space } from '#/ui/theme';
import { wholeHistory } from '../movementFilter';
import type { History } from './useHistory';

type Props = {
  history: History;
  statisticsOpen: boolean;
  onStatistics(): void;
  filtersOpen: boolean;
  onFilters(): void;
};

export function HistoryTools({ history, statisticsOpen, onStatistics, filtersOpen, onFilters }: Props) {
  const { page, movements, shown, filter, loading, share, readAnew } = history;
  const isFiltered = Object.entries(wholeHistory).some(
    ([part, value]) => filter[part as keyof typeof filter] !== value,
  );
  return (
    <View style={styles.head}>
      <View style={styles.title}>
        <ShellIcon color={colours.gold} name="Coins" size={24} />
        <Text accessibilityRole="header" style={styles.titleText}>
          {['Cronologia NB', page ? ` (${movements.length})` : '']}
        </Text>
      </View>
      <View style={styles.tools}>
        <Tool
          icon="BarChart3"
          message={statisticsOpen ? 'Nascondi' : 'Stats'}
          onPress={onStatistics}
          spoken="Statistiche della cronologia"
        />
        <Tool
          disabled={shown.length === 0}
          icon="Download"
          message="Esporta"
          onPress={share}
          spoken="Esporta la cronologia"
        />
        <Tool
          chosen={filtersOpen || isFiltered}
          icon="Search"
          message="Filtri"
          onPress={onFilters}
          spoken="Filtra i movimenti"
        />
        <IconButton
          disabled={loading}
          icon="Refresh"
          message="Aggiorna"
          onPress={readAnew}
          size={18}
          style={styles.refresh}
        />
      </View>
    </View>
  );
}

type ToolProps = {
  message: string;
  spoken: string;
  icon: string;
  chosen?: boolean;
  disabled?: boolean;
  onPress(): void;
};

function Tool({ spoken, icon, chosen = false, ...button }: ToolProps) {
  return (
    <View style={styles.tool}>
      <Button
        {...button}
        accessibilityMessage={spoken}
        icon={icon}
        kind={chosen ? 'chosen' : 'plain'}
        look={toolLook}
      />
    </View>
  );
}

const toolLook: ButtonLook<'plain' | 'chosen'> = {
  button: {
    alignItems: 'center',
    ...quietGround,
    borderRadius: radius.medium,
    flexDirection: 'row',
    gap: 5,
    justifyContent: 'center',
    minHeight: 44,
    paddingHorizontal: 6,
  },
  text: { color: colours.text, flexShrink: 1, fontSize: font.small, fontWeight: '700' },
  kinds: { plain: {}, chosen: { button: solid(colours.accent), text: { color: '#ffffff' } } },
  pressed: 0.8,
  off: 0.45,
  lines: 1,
};

const styles = StyleSheet.create({
  head: { gap: space.m },
  title: { alignItems: 'center', flexDirection: 'row', gap: space.s },
  titleText: { color: colours.text, fontSize: font.strong, fontWeight: '700' },
  tools: { flexDirection: 'row', gap: space.s },
  tool: { flexGrow: 1, flexShrink: 1 },
  refresh: { ...quietGround, borderRadius: radius.medium },
});
