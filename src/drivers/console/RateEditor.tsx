import { useEffect } from 'react';
import { useLatest } from '#/core/screen/useLatest';
import { Chip } from '#/ui/Chip';
import { StyleSheet, View } from '#/ui/kit';
import { Text, TextInput } from '#/ui/maps/FixedText';
import { colours, font, radius, space } from '#/ui/theme';
import type { PayMode, StoreDriver } from '../storeDrivers';
import { ConsoleMessage } from './ConsoleMessage';
import type { DriverConsole } from './useDriverConsole';

const modes: { mode: PayMode; name: string }[] = [
  { mode: 'per_delivery', name: 'A consegna' },
  { mode: 'per_km', name: 'A km' },
];

type Props = { console: DriverConsole; driver: StoreDriver };

/** What a driver is paid for, and how much; what is typed counts as soon as somebody leaves the field. */
export function RateEditor({ console, driver }: Props) {
  const { said, canManage } = console;
  const rate = console.rateOf(driver);
  const close = useLatest(() => console.closeRate(driver));
  useEffect(() => () => close.current(), [close]);
  return (
    <View style={styles.editor}>
      <View style={styles.line}>
        {modes.map(({ mode, name }) => (
          <Chip
            disabled={canManage === undefined}
            key={mode}
            message={name}
            onPress={() => console.save(driver, mode, rate)}
            selected={driver.pay_mode === mode}
          />
        ))}
      </View>
      <View style={styles.line}>
        <Text message={driver.pay_mode === 'per_km' ? '€/km:' : '€/consegna:'} style={styles.label} />
        <TextInput
          accessibilityMessage="Tariffa driver in euro"
          editable={canManage === true}
          inputMode="decimal"
          onBlur={() => console.leaveRate(driver)}
          onChangeText={(text) => console.typeRate(driver, text)}
          selectTextOnFocus
          style={[styles.field, !canManage && styles.off]}
          value={rate}
        />
      </View>
      <ConsoleMessage text={said?.memberId === driver.member_id ? said.text : ''} />
    </View>
  );
}

const styles = StyleSheet.create({
  editor: { gap: space.s },
  line: { alignItems: 'center', flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  label: { color: colours.muted, fontSize: font.body, fontWeight: '600' },
  field: {
    backgroundColor: colours.ground,
    borderColor: colours.line,
    borderRadius: radius.small,
    borderWidth: 1,
    color: colours.text,
    fontSize: font.strong,
    fontWeight: '700',
    minHeight: 44,
    paddingHorizontal: space.m,
    width: 96,
  },
  off: { opacity: 0.6 },
});
