/*
 * Draws the card of four shortcuts on the member's page. The first opens or closes the details on
 * the page itself, and the other three ask the owner to open a place. No state is kept here:
 * whether the details are open comes in as a prop.
 */
import { Card } from '#/ui/Card';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours, font, radius, space } from '#/ui/theme';
import type { ProfilePlace } from './ProfileSection';

type Props = {
  detailsOpen: boolean;
  /** Absent until there are details to show. */
  onDetails?(): void;
  onOpen(place: ProfilePlace): void;
};

export function QuickTiles({ detailsOpen, onDetails, onOpen }: Props) {
  return (
    <Card title="Gestione rapida">
      <Text message="Apri subito ciò che ti serve" style={styles.hint} />
      <View style={styles.tiles}>
        <Tile icon="User" onPress={onDetails} selected={detailsOpen} title="Dati personali" />
        <Tile icon="MessageCircle" onPress={() => onOpen('support')} title="Supporto" />
        <Tile icon="Eye" onPress={() => onOpen('visibility')} title="Chi mi vede" />
        <Tile icon="MessageSquare" onPress={() => onOpen('slack')} title="Notifiche Slack" />
      </View>
    </Card>
  );
}

type TileProps = { icon: string; title: string; selected?: boolean; onPress?(): void };

function Tile({ icon, title, selected, onPress }: TileProps) {
  // A missing handler is what disables a tile, so there is no second flag to keep in step. The
  // details tile can be framed as selected and dimmed at once, because the details count as open
  // before there are any to show.
  const disabled = !onPress;
  return (
    <Pressable
      accessibilityMessage={title}
      accessibilityRole="button"
      accessibilityState={{ selected, disabled }}
      disabled={disabled}
      onPress={onPress}
      style={({ pressed }) => [
        styles.tile,
        selected && styles.selected,
        pressed && styles.pressed,
        disabled && styles.off,
      ]}
    >
      <ShellIcon color={colours.accentText} name={icon} />
      <Text message={title} style={styles.title} />
    </Pressable>
  );
}

/**
 * A basis of 45% puts two tiles on a line, provided the gap fits in the remaining 10%; a third
 * would need 135%. Growing then fills the line, so the four stand two by two.
 */
const styles = StyleSheet.create({
  hint: { color: colours.muted, fontSize: font.small },
  tiles: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  tile: {
    alignItems: 'center',
    backgroundColor: colours.raised,
    borderColor: 'transparent',
    borderRadius: radius.medium,
    borderWidth: 1,
    flexBasis: '45%',
    flexDirection: 'row',
    flexGrow: 1,
    gap: space.s,
    minHeight: 52,
    paddingHorizontal: space.m,
  },
  selected: { borderColor: colours.accent },
  pressed: { opacity: 0.7 },
  off: { opacity: 0.5 },
  title: { color: colours.text, flex: 1, fontSize: font.small, fontWeight: '700' },
});
