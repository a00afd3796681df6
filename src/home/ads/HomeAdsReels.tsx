import type { ReactNode } from 'react';
import type { GetToken } from '#/core/requests/exchange';
import { Button } from '#/ui/Button';
import { StyleSheet, Text, useWindowDimensions, View } from '#/ui/kit';
import { ShellIcon } from '#/ui/ShellIcon';
import { Spinner } from '#/ui/Spinner';
import { nb } from '../homeColours';
import { AdCard } from './AdCard';
import { AdComments } from './AdComments';
import type { AdPosition } from './ads';
import { useHomeAds } from './useHomeAds';

type Props = {
  origin: string;
  getToken: GetToken;
  /** The member's account at the shop. */
  actorId: string;
  onOpenStore(store: string): void;
  location?: AdPosition;
  /** Until then the ads are read, but neither shown nor counted as seen. */
  inTurn?: boolean;
};

/** The stores' ads, one at a time. */
export function HomeAdsReels(props: Props) {
  // What one person has seen and written is nothing to the next.
  return <Reel key={`${props.origin} ${props.actorId}`} {...props} />;
}

/** How high the ads were the last time: so much room they get while they are read again. */
let reelHeight: number | undefined;

function Reel({ origin, getToken, actorId, onOpenStore, location, inTurn = true }: Props) {
  const access = [origin, getToken, actorId] as const;
  const reel = useHomeAds(access, location, inTurn);
  const { width } = useWindowDimensions();
  const { ads, failure, turns, message, commentsOf } = reel;
  const { current, place, count } = turns;

  if (!inTurn) return null;
  if (!ads && !failure) {
    return (
      <View style={[styles.place, { height: reelHeight ?? width + 220 }]}>
        <Spinner accessibilityMessage="Caricamento pubblicità" />
      </View>
    );
  }
  return (
    <View
      onLayout={({ nativeEvent }) => {
        reelHeight = nativeEvent.layout.height;
      }}
    >
      {failure ? (
        <Plain>
          <Text message="Pubblicità non disponibile." style={styles.text} />
          <Text style={styles.code}>{failure}</Text>
          <Button kind="quiet" message="Riprova" onPress={reel.retry} />
        </Plain>
      ) : !current ? (
        <Plain>
          <Text message="Nessuna pubblicità disponibile al momento." style={styles.text} />
        </Plain>
      ) : (
        <>
          <View style={styles.head}>
            <ShellIcon color={nb.primary} name="Megaphone" size={20} />
            <Text accessibilityRole="header" message="Pubblicità" style={styles.title} />
            <Text style={styles.counter}>{`${place + 1} / ${count}`}</Text>
          </View>
          <AdCard
            ad={current}
            ads={ads ?? []}
            key={`${place} ${current.campaignId}`}
            message={message}
            onAct={reel.act}
            onComments={reel.openComments}
            onHide={reel.hide}
            onOpenStore={onOpenStore}
            onShare={reel.share}
            running={turns.running}
          />
          {commentsOf ? (
            <AdComments
              access={access}
              ad={commentsOf}
              onClose={reel.closeComments}
              onMessage={(text) => reel.say(commentsOf, text)}
              onState={reel.apply}
            />
          ) : null}
        </>
      )}
    </View>
  );
}

/** Stands where an ad would. */
function Plain({ children }: { children: ReactNode }) {
  return (
    <View accessibilityMessage="Pubblicità" style={styles.plain}>
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  place: { justifyContent: 'center' },
  plain: {
    alignItems: 'center',
    backgroundColor: nb.card,
    borderColor: nb.border,
    borderRadius: 18,
    borderWidth: 1,
    gap: 10,
    padding: 20,
  },
  text: { color: nb.fg, fontSize: 15, textAlign: 'center' },
  code: { color: nb.muted, fontSize: 11 },
  head: { alignItems: 'center', flexDirection: 'row', gap: 8, minHeight: 44 },
  title: { color: nb.fg, flex: 1, fontSize: 19, fontWeight: '800' },
  counter: { color: nb.muted, fontSize: 13, fontVariant: ['tabular-nums'] },
});
