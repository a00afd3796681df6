import { flag, list, object, optional } from '#/core/checks/check';
import { cashRequest } from '#/core/requests/commands';
import type { GetToken } from '#/core/requests/exchange';
import { useReading } from '#/core/screen/useReading';
import { counted } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { CountBadge } from '#/ui/CountBadge';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours, font, radius, space } from '#/ui/theme';
import { onDeliveryChanged } from '../deliveryChanges';

type Props = {
  origin: string;
  getToken: GetToken;
  actorId: string;
  /** The driver's; "" while unknown. */
  name: string;
  onBell(): void;
};

/** The title of the driver's area, with the way to their notifications. */
export function DriverAreaHeader({ origin, getToken, actorId, name, onBell }: Props) {
  const { t } = useAppPreferences();
  const { value: unread = 0 } = useReading({
    about: [origin, actorId],
    read: () => countUnread(origin, getToken, actorId),
    every: 60_000,
    onReturn: 0,
    on: onDeliveryChanged,
  });
  return (
    <View style={styles.head}>
      <DriverTitle name={name} />
      <Pressable
        accessibilityLabel={unread > 0 ? counted(t, 'Notifiche, {count} non lette', unread) : t('Notifiche')}
        accessibilityRole="button"
        onPress={onBell}
        style={styles.bell}
      >
        <View style={styles.sign}>
          <ShellIcon color={colours.text} name="Bell" />
          <CountBadge count={unread} />
        </View>
      </Pressable>
    </View>
  );
}

export function DriverTitle({ name }: Pick<Props, 'name'>) {
  return (
    <View style={[styles.head, styles.whole]}>
      <View style={styles.tile}>
        <ShellIcon color="#fff" name="Bike" size={22} />
      </View>
      <Text accessibilityRole="header" numberOfLines={1} style={styles.title}>
        Driver
        {name ? <Text style={styles.name}>{` · ${name}`}</Text> : null}
      </Text>
    </View>
  );
}

const inbox = object({ notifications: optional(list(object({ isRead: optional(flag) }))) });

async function countUnread(origin: string, getToken: GetToken, actorId: string): Promise<number> {
  const reply = await cashRequest(origin, getToken, { action: 'list', limit: 50 }, actorId, 'notifications');
  if (!inbox(reply)) throw new Error('INVALID_RESPONSE');
  return (reply.notifications ?? []).filter(({ isRead }) => !isRead).length;
}

const styles = StyleSheet.create({
  head: { alignItems: 'center', flexDirection: 'row', gap: space.m },
  whole: { flex: 1 },
  tile: {
    alignItems: 'center',
    backgroundColor: colours.brand,
    borderRadius: radius.small,
    height: 38,
    justifyContent: 'center',
    width: 38,
  },
  title: { color: colours.text, flex: 1, fontSize: font.title, fontWeight: '900' },
  name: { color: colours.muted, fontWeight: '600' },
  sign: { paddingHorizontal: 6, paddingVertical: 4 },
  bell: { alignItems: 'center', height: 44, justifyContent: 'center', width: 44 },
});
