import { useState } from 'react';
import type { GetToken } from '#/core/requests/exchange';
import { useReading } from '#/core/screen/useReading';
import { readPersonalProfile } from '#/member/accountViews';
import type { MemberView } from '#/member/memberFormat';
import { readMember } from '#/member/memberViews';
import { ProfileBanner } from '#/onboarding/ProfileRequired';
import { profileGate } from '#/onboarding/profileGate';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { ReadingView } from '#/ui/ReadingView';
import { ShellIcon } from '#/ui/ShellIcon';
import { Written } from '#/ui/Written';
import { nb } from '../homeColours';
import type { HomeScreen, HomeSettings } from '../homeContent';
import { IconBadge } from '../IconBadge';
import { LivePulse } from '../pulse/LivePulse';
import { ActivityBand } from './ActivityBand';
import { HomeQrSheet, type QrTab } from './HomeQrSheet';

type Props = {
  origin: string;
  getToken: GetToken;
  onWallet?: () => void;
  onNetwork?: () => void;
  onShop(): void;
  settings?: HomeSettings | null;
  /** What the home has read already. */
  initial?: HomeScreen;
};

/** The top of the home: today's earnings, the member's month, and what is needed at a till. */
export function HomeSummaryPanel({ initial, ...props }: Props) {
  const { origin, getToken } = props;
  const reading = useReading({
    about: [origin, getToken],
    read: initial ? undefined : (signal) => readMember(origin, 'me', getToken, signal),
  });
  const shown = initial ? { ...reading, value: initial.me, loading: false, failure: undefined } : reading;
  const needsProfile = useNeedsProfile(origin, getToken, initial);
  const [dismissed, setDismissed] = useState(false);
  return (
    <ReadingView reading={shown} waiting="Caricamento Home">
      {(me) => (
        <>
          {needsProfile && !dismissed ? <ProfileBanner onDismiss={() => setDismissed(true)} /> : null}
          <Summary {...props} initial={initial} me={me} />
        </>
      )}
    </ReadingView>
  );
}

function useNeedsProfile(origin: string, getToken: GetToken, initial?: HomeScreen): boolean {
  const reading = useReading({
    about: [origin, getToken],
    read: initial ? undefined : (signal) => readPersonalProfile(origin, getToken, signal),
  });
  const details = (initial?.profile ?? reading.value)?.details;
  return !!details && !profileGate(details.fullName, details.phone).complete;
}

function Summary({ me, initial, settings, ...props }: Props & { me: MemberView }) {
  const { origin, getToken, onWallet, onNetwork, onShop } = props;
  const { t } = useAppPreferences();
  const [qr, setQr] = useState<QrTab | null>(null);
  const { memberId, displayName, home } = me;
  const hasActions = settings?.show_quick_actions !== false && !!memberId;
  const [firstName] = displayName.split(' ');
  return (
    <>
      {settings?.show_balance === false ? null : (
        <View style={styles.greeting}>
          <Written adjustsFontSizeToFit minimumFontScale={0.75} numberOfLines={1} style={styles.hello}>
            {`${t('Bentornato')} ${firstName}`}
          </Written>
          {hasActions ? (
            <Pressable accessibilityRole="button" onPress={() => setQr('cash')} style={styles.qr}>
              <ShellIcon color="#fff" name="QR" size={18} />
              <Text message="Il mio QR" style={styles.qrText} />
            </Pressable>
          ) : null}
        </View>
      )}
      <LivePulse
        getToken={getToken}
        initial={initial && { me: initial.me, wallet: initial.wallet }}
        onNetwork={onNetwork}
        onWallet={onWallet}
        origin={origin}
      />
      {home ? (
        <ActivityBand activity={home.activity} onShop={onShop} />
      ) : me.memberState === 'ready' ? (
        <Text message="Attività e rete di oggi: non disponibili" style={styles.unknown} />
      ) : null}
      {hasActions ? (
        <View style={styles.actions}>
          <Action icon="QR" label="QR cassa" onPress={() => setQr('cash')} />
          <Action icon="UserPlus" label="Invita" onPress={() => setQr('invite')} />
          <Action icon="Wallet" label="Wallet" onPress={onWallet} />
          <Action icon="Store" label="Negozi" onPress={onShop} />
        </View>
      ) : null}
      {qr && memberId ? (
        <HomeQrSheet
          getToken={getToken}
          invite={initial?.invite}
          memberId={memberId}
          onClose={() => setQr(null)}
          onTab={setQr}
          origin={origin}
          tab={qr}
        />
      ) : null}
    </>
  );
}

type ActionProps = { icon: string; label: string; onPress?: () => void };

function Action({ icon, label, onPress }: ActionProps) {
  return (
    <Pressable accessibilityRole="button" onPress={onPress} style={styles.action}>
      <IconBadge name={icon} />
      <Text adjustsFontSizeToFit message={label} numberOfLines={1} style={styles.actionText} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  greeting: { alignItems: 'center', flexDirection: 'row', gap: 12, minHeight: 44 },
  hello: { color: nb.fg, flex: 1, fontSize: 22, fontWeight: '800' },
  qr: {
    alignItems: 'center',
    backgroundColor: nb.primary,
    borderRadius: 22,
    flexDirection: 'row',
    gap: 8,
    minHeight: 44,
    paddingHorizontal: 14,
  },
  qrText: { color: '#fff', fontSize: 14, fontWeight: '800' },
  unknown: { color: nb.muted, fontSize: 13 },
  actions: { flexDirection: 'row', gap: 6 },
  action: {
    alignItems: 'center',
    backgroundColor: nb.card,
    borderColor: nb.border,
    borderRadius: 16,
    borderWidth: 1,
    flex: 1,
    gap: 6,
    paddingHorizontal: 1,
    paddingVertical: 10,
  },
  actionText: { color: nb.fg, fontSize: 12, fontWeight: '700' },
});
