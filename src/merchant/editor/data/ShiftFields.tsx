/*
 * Draws one opening shift as two time fields with an optional remove button. It keeps no state:
 * each change goes up as a whole new shift, and the parent passes back the one to show. Times are
 * not checked here, so half-typed text such as "18:" goes through.
 */
import type { OpeningShift } from '#/shop/service/shopTime';
import { Field } from '#/ui/Field';
import { IconButton } from '#/ui/IconButton';
import { StyleSheet, Text, View } from '#/ui/kit';
import { prose, space } from '#/ui/theme';

type Props = {
  shift: OpeningShift;
  /** What a screen reader calls the two times. */
  spoken: [open: string, close: string];
  disabled: boolean;
  /**
   * Receives a copy with one time replaced. The old object must stay unchanged, since the parents
   * find the shift to replace by identity.
   */
  onChange(shift: OpeningShift): void;
  /**
   * Left out, no button is drawn; its own disabled adds to that of the whole row.
   */
  remove?: { message: string; disabled: boolean; onPress(): void };
};

/** From when to when the store is open. What is typed stays as it is until it is saved. */
export function ShiftFields({ shift, spoken, disabled, onChange, remove }: Props) {
  return (
    <View style={styles.row}>
      <View style={styles.time}>
        <Field
          accessibilityLabel={spoken[0]}
          editable={!disabled}
          maxLength={5}
          onChangeText={(open) => onChange({ ...shift, open })}
          placeholder="12:00"
          value={shift.open}
        />
      </View>
      <Text style={prose}>–</Text>
      <View style={styles.time}>
        <Field
          accessibilityLabel={spoken[1]}
          editable={!disabled}
          maxLength={5}
          onChangeText={(close) => onChange({ ...shift, close })}
          placeholder="14:30"
          value={shift.close}
        />
      </View>
      {remove ? <IconButton {...remove} disabled={disabled || remove.disabled} icon="Close" /> : null}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { alignItems: 'center', flexDirection: 'row', gap: space.s },
  time: { flex: 1 },
});
