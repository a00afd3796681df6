/*
 * Shows two settings that are read apart from each other: sharing the location, and showing when
 * the member was last in their chats. VisibilityPanel reads the first and hands it to
 * ShareLocationCard, whose changes go back into that reading through shareChanged. InChat gets the
 * second from useLastSeen, which reads and changes it by itself. The placeholders and the retry
 * belong to the location's reading alone, so the chat part can show while the other still loads or
 * has failed.
 */
import type { ReactNode } from 'react';
import { apiMessage } from '#/core/requests/apiError';
import type { GetToken } from '#/core/requests/exchange';
import { onEndedElsewhere } from '#/core/screen/endedElsewhere';
import { useReading } from '#/core/screen/useReading';
import { ShareLocationCard } from '#/social/ShareLocationCard';
import { readSocial, type SocialView, shareChanged } from '#/social/socialView';
import { Card } from '#/ui/Card';
import { StyleSheet, Text, View } from '#/ui/kit';
import { Failure, Notice } from '#/ui/Notice';
import { SectionHead } from '#/ui/SectionHead';
import { ShellIcon } from '#/ui/ShellIcon';
import { SwitchRow } from '#/ui/SwitchRow';
import { colours, font, prose, radius, space } from '#/ui/theme';
import { useLastSeen } from './useLastSeen';

type Props = {
  origin: string;
  getToken: GetToken;
  /**
   * Without it useLastSeen has nothing to read or to change, and the chat part stays away.
   */
  memberId?: string;
  onClose(): void;
};

/** What others see of the member: where they are, and when they were last there. */
export function VisibilityPanel({ onClose, ...member }: Props) {
  const { origin, getToken, memberId } = member;
  const social = useReading({
    about: [origin, getToken, memberId],
    read: (signal) => readSocial(origin, getToken, signal),
    on: onEndedElsewhere,
  });
  // Each of the three is looked at by itself below, so a failure can stand above a card that is
  // still there.
  const { value: view, loading, failure } = social;
  return (
    <>
      <View style={{ gap: space.xs }}>
        <SectionHead onBack={onClose} title="Chi mi vede" />
        <Text message="Scegli cosa gli altri vedono di te (chi mi vede)" style={prose} />
      </View>
      {loading ? <Placeholders /> : null}
      <Failure message={failure ? apiMessage(failure) : ''} onRetry={() => void social.read()} />
      {view ? (
        <OnMap view={view}>
          <ShareLocationCard
            actorId={view.accountId}
            getToken={getToken}
            note={view.shareNote}
            onChanged={shareChanged(social)}
            origin={origin}
            share={view.share}
          />
        </OnMap>
      ) : null}
      <InChat {...member} />
    </>
  );
}

/**
 * Grey boxes tell a screen reader nothing, so they are hidden from it; iOS and Android each heed a
 * property of their own for that.
 */
function Placeholders() {
  return (
    <View accessibilityElementsHidden aria-hidden importantForAccessibility="no-hide-descendants">
      <View style={styles.placeholder} />
      <View style={styles.placeholder} />
    </View>
  );
}

/**
 * The card is mounted in the state 'ready' alone. 'not_migrated' has a sentence of its own, and
 * whatever other state comes is put down to missing permissions.
 */
function OnMap({ view: { state }, children }: { view: SocialView; children: ReactNode }) {
  if (state === 'not_migrated') {
    return <Text message="Amici e posizione non sono ancora disponibili su questo servizio." style={prose} />;
  }
  if (state !== 'ready') {
    return (
      <Text message="Amici e posizione non sono leggibili con le abilitazioni correnti." style={prose} />
    );
  }
  return (
    <>
      <Text message="SULLA MAPPA" style={styles.caption} />
      <Card>{children}</Card>
    </>
  );
}

function InChat(member: Omit<Props, 'onClose'>) {
  const { setting, busy, note, toggle } = useLastSeen(member);
  // null means that there is no conversation through which to choose, undefined that no reading
  // has come in; neither leaves a switch to draw.
  if (!setting) return null;
  // The label asks the reverse of what is stored. With hidden true the icon is EyeOff and the
  // switch is off, and a press makes toggle send hidden: false.
  const { hidden } = setting;
  return (
    <>
      <Text message="IN CHAT" style={styles.caption} />
      <Card>
        <View style={styles.row}>
          <ShellIcon
            color={hidden ? colours.muted : colours.good}
            name={hidden ? 'EyeOff' : 'Eye'}
            size={22}
          />
          <View style={[styles.switch, busy && styles.off]}>
            <SwitchRow
              disabled={busy}
              hint="Se lo nascondi (ultimo accesso)"
              label="Mostra il mio ultimo accesso"
              on={!hidden}
              onPress={() => void toggle()}
              spoken="Mostra il mio ultimo accesso"
            />
          </View>
        </View>
        <Notice kind={note.isFailure ? 'error' : 'good'} message={note.text} />
      </Card>
    </>
  );
}

/**
 * While a change is on its way, `off` dims the switch but not the icon beside it.
 */
const styles = StyleSheet.create({
  placeholder: {
    backgroundColor: colours.card,
    borderRadius: radius.large,
    height: 96,
    marginBottom: space.m,
  },
  caption: { color: colours.muted, fontSize: font.small, fontWeight: '700', letterSpacing: 0.6 },
  row: { alignItems: 'center', flexDirection: 'row', gap: space.m },
  switch: { flex: 1 },
  off: { opacity: 0.5 },
});
