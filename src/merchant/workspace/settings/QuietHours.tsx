import { useEffect } from 'react';
import { timeOfDay } from '#/core/checks/check';
import { onKeyboard } from '#/platform/keyboard';
import { Field } from '#/ui/Field';
import { Keyboard, StyleSheet, View } from '#/ui/kit';
import { space } from '#/ui/theme';
import type { StoreNotifications } from './useStoreNotifications';

type Props = { notifications: StoreNotifications; editable: boolean };

/** From when to when the store's alerts keep silent. */
export function QuietHours(props: Props) {
  // The back key takes only the keyboard away: the field would keep its time, and never send it.
  useEffect(
    () =>
      onKeyboard(({ height }) => {
        if (height === 0) Keyboard.dismiss();
      }),
    [],
  );
  return (
    <View style={styles.times}>
      <TimeField {...props} name="quietHoursStart" placeholder="22:00" spoken="Inizio orario silenzioso" />
      <TimeField {...props} name="quietHoursEnd" placeholder="08:00" spoken="Fine orario silenzioso" />
    </View>
  );
}

type TimeProps = Props & { name: 'quietHoursStart' | 'quietHoursEnd'; placeholder: string; spoken: string };

/** A time is sent once the field is left; one that can't be, or is the same, gives way to the stored one. */
function TimeField({ notifications, editable, name, placeholder, spoken }: TimeProps) {
  const { settings, typed, type, change } = notifications;
  const stored = settings?.preferences[name] ?? '';
  const time = typed[name] ?? stored;

  function leave() {
    if (!timeOfDay(time) || time === stored) return type({ [name]: undefined });
    void change(name === 'quietHoursStart' ? { quietHoursStart: time } : { quietHoursEnd: time });
  }

  return (
    <View style={styles.time}>
      <Field
        accessibilityMessage={spoken}
        editable={editable}
        maxLength={5}
        onBlur={leave}
        onChangeText={(text) => type({ [name]: text })}
        placeholder={placeholder}
        value={time}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  times: { flexDirection: 'row', gap: space.s },
  time: { flex: 1 },
});
