import { Pressable, StyleSheet, View } from '#/ui/kit';
import { Text } from '#/ui/maps/FixedText';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours, font, radius, space } from '#/ui/theme';
import type { ConsoleSection } from './DriverCommandHome';
import type { DriverConsole } from './useDriverConsole';

export type ConsoleTool = 'map' | 'payments' | 'ranking' | 'cash' | 'chat';

type Tile = {
  name: string;
  icon: string;
  /** What it opens for who runs the store. */
  tool?: ConsoleTool;
  section?: ConsoleSection;
  /** What it says, or opens, for everybody else. */
  refusal?: string;
  otherwise?: ConsoleSection;
};

const tiles: Tile[] = [
  { name: 'Driver Attivi', icon: 'Bike' },
  {
    name: 'Report Km',
    icon: 'Navigation',
    section: 'report',
    refusal: 'Il report è riservato al titolare.',
  },
  { name: 'Mappa Live', icon: 'MapPin', tool: 'map', refusal: 'La mappa live è riservata al titolare.' },
  { name: 'Pagamenti', icon: 'Euro', tool: 'payments', otherwise: 'compensation' },
  { name: 'Classifica', icon: 'Trophy', tool: 'ranking', refusal: 'La classifica è riservata al titolare.' },
  { name: 'Cassa contanti', icon: 'Euro', tool: 'cash', refusal: 'La cassa è riservata al titolare.' },
  {
    name: 'Chat',
    icon: 'Chat',
    tool: 'chat',
    refusal: 'La chat con i driver è riservata al titolare.',
  },
];

type Props = {
  console: DriverConsole;
  onShow(tool: ConsoleTool): void;
  onOpen(section: ConsoleSection): void;
};

export function ConsoleTools({ console, onShow, onOpen }: Props) {
  function open({ tool, section, refusal, otherwise }: Tile) {
    if (console.canManage) {
      if (tool) onShow(tool);
      if (section) onOpen(section);
    } else if (otherwise) onOpen(otherwise);
    else if (refusal) console.say(refusal);
  }
  return (
    <>
      <Text message="SCEGLI STRUMENTO:" style={styles.label} />
      <View style={styles.tiles}>
        {tiles.map((tile, place) => {
          const isHere = place === 0;
          // Until it is known who runs the store, nobody is refused.
          const isWaiting = !isHere && console.canManage === undefined;
          return (
            <Pressable
              accessibilityRole="button"
              accessibilityState={{ selected: isHere }}
              disabled={isWaiting}
              key={tile.name}
              onPress={() => open(tile)}
              style={[styles.tile, isHere && styles.here, isWaiting && styles.waiting]}
            >
              <ShellIcon color={isHere ? '#ffffff' : colours.accentText} name={tile.icon} size={20} />
              <Text message={tile.name} numberOfLines={2} style={[styles.name, isHere && styles.hereName]} />
            </Pressable>
          );
        })}
      </View>
    </>
  );
}

const styles = StyleSheet.create({
  label: { color: colours.muted, fontSize: font.tiny, fontWeight: '800', letterSpacing: 0.8 },
  tiles: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  tile: {
    alignItems: 'center',
    backgroundColor: colours.card,
    borderColor: colours.line,
    borderRadius: radius.medium,
    borderWidth: 1,
    flexBasis: '45%',
    flexDirection: 'row',
    flexGrow: 1,
    gap: space.s,
    minHeight: 52,
    paddingHorizontal: space.m,
  },
  waiting: { opacity: 0.5 },
  here: { backgroundColor: colours.accent, borderColor: colours.accent },
  name: { color: colours.text, flexShrink: 1, fontSize: font.body, fontWeight: '700' },
  hereName: { color: '#fff' },
});
