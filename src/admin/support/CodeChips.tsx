import { Chip } from '#/ui/Chip';
import { ScrollView, StyleSheet } from '#/ui/kit';
import { space } from '#/ui/theme';

type Props = {
  /** The labels by their codes. */
  labels: Record<string, string>;
  chosen: string;
  disabled?: boolean;
  onChoose(code: string): void;
};

/** The codes that a conversation may have, side by side. */
export function CodeChips({ labels, chosen, disabled, onChoose }: Props) {
  return (
    <ScrollView
      contentContainerStyle={styles.chips}
      horizontal
      keyboardShouldPersistTaps="handled"
      showsHorizontalScrollIndicator={false}
      style={styles.row}
    >
      {Object.entries(labels).map(([code, label]) => (
        <Chip
          disabled={disabled}
          key={code}
          message={label}
          onPress={() => {
            if (code !== chosen) onChoose(code);
          }}
          selected={code === chosen}
        />
      ))}
    </ScrollView>
  );
}

const styles = StyleSheet.create({ row: { flexGrow: 0 }, chips: { gap: space.s } });
