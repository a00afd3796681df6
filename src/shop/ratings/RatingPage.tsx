import { type Check, flag, maybeText, object } from '#/core/checks/check';
import { useStore } from '#/core/screen/store';
import { useReading } from '#/core/screen/useReading';
import { FullPage } from '#/ui/FullPage';
import { ActivityIndicator, StyleSheet, Text, View } from '#/ui/kit';
import { colours, font, space } from '#/ui/theme';
import { ShopButton } from '../look/ShopButton';
import type { PanelState } from '../panel/panel';
import { useShop } from '../panel/useShop';
import { ReviewControl } from './ReviewControl';
import { availabilityUnread, type ReviewAvailability } from './rating';

const availability = object({
  enabled: flag,
  reason: maybeText,
}) as Check<ReviewAvailability>;

const unread: ReviewAvailability = { enabled: false, reason: availabilityUnread };

/** The rating of a store, or of an order, once the shop has said whether it takes one. */
export function RatingPage() {
  const { panel } = useShop();
  const target = useStore(panel, (now) => now.rated);
  const actorId = useStore(panel, ({ context }) => context?.actorId);
  if (!target || !actorId) return null;
  return <Rating {...target} actorId={actorId} key={`${actorId} ${target.storeId} ${target.orderId}`} />;
}

type Target = NonNullable<PanelState['rated']> & { actorId: string };

function Rating({ storeId, orderId, actorId }: Target) {
  const { panel } = useShop();
  const known = useAvailability({ storeId, orderId, actorId });
  const active = useStore(panel, (now) => now.active);
  const close = () => panel.change({ rated: undefined });
  return (
    <FullPage onClose={close} visible={active}>
      <View style={styles.page}>
        {known ? (
          <ReviewControl
            getToken={panel.getToken}
            onClose={close}
            origin={panel.origin}
            ownedorderId={orderId}
            reviewAvailability={known}
            storeId={storeId}
            verifiedActorId={actorId}
          />
        ) : (
          <>
            <ActivityIndicator size="large" />
            <Text message="Verifica dei requisiti della recensione…" style={styles.text} />
            <ShopButton label="Chiudi" onPress={close} />
          </>
        )}
      </View>
    </FullPage>
  );
}

/** Whether the shop takes a rating now; undefined until that is known. */
function useAvailability({ storeId, orderId, actorId }: Target): ReviewAvailability | undefined {
  const { panel } = useShop();
  const { value, failure } = useReading({
    about: [panel, storeId, orderId, actorId],
    async read(signal) {
      const body = { action: 'reviewAvailability', storeId, ...(orderId && { orderId }) };
      const reply = await panel.ask(body, actorId, signal);
      return availability(reply) ? reply : unread;
    },
  });
  return failure ? unread : value;
}

const styles = StyleSheet.create({
  page: {
    flex: 1,
    gap: space.l,
    justifyContent: 'center',
    padding: space.l,
  },
  text: { color: colours.muted, fontSize: font.body, textAlign: 'center' },
});
