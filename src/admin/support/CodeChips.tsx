import { Chip } from '#/ui/Chip';
import { ScrollView, StyleSheet, View } from '#/ui/kit';
import { space } from '#/ui/theme';

type Props = {
  /** The labels by their codes. */
  labels: Record<string, string>;
  chosen: string;
  disabled?: boolean;
  /** On as many lines as they take: all of them are in sight. */
  wrapped?: boolean;
  onChoose(code: string): void;
};

/** The codes that a conversation may have, side by side. */
export function CodeChips({ labels, chosen, disabled, wrapped, onChoose }: Props) {
  const chips = Object.entries(labels).map(([code, label]) => (
    <Chip
      disabled={disabled}
      key={code}
      message={label}
      onPress={() => {
        if (code !== chosen) onChoose(code);
      }}
      selected={code === chosen}
    />
  ));
  if (wrapped) return <View style={[styles.chips, styles.wrapped]}>{chips}</View>;
  return (
    <ScrollView
      contentContainerStyle={styles.chips}
      horizontal
      keyboardShouldPersistTaps="handled"
      showsHorizontalScrollIndicator={false}
      style={styles.row}
    >
      {chips}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  row: { flexGrow: 0 },
  chips: { gap: space.s },
  wrapped: { flexDirection: 'row', flexWrap: 'wrap' },
});
