import type { GetToken } from '#/core/requests/exchange';
import { filled } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { ActivityIndicator, Pressable, ScrollView, StyleSheet, Text, TextInput, View } from '#/ui/kit';
import { backLevel, useLeaving } from '#/ui/NativeBack';
import { Notice } from '#/ui/Notice';
import { TextLink } from '#/ui/TextLink';
import { useUnsaved } from '#/ui/useUnsaved';
import { Written } from '#/ui/Written';
import { shopColors, shopTones } from '../look/shopColors';
import { shopCard, shopStyles } from '../look/shopStyles';
import {
  longestComment,
  type RatingDraft,
  type RatingTarget,
  type ReviewAvailability,
  type ReviewReceipt,
  validReceipt,
} from './rating';
import { availabilityMessage } from './ratingMessage';
import { useRating } from './useRating';

type Props = {
  origin: string;
  getToken: GetToken;
  /** The account that the shop named for whoever is signed in. */
  verifiedActorId: string;
  storeId: string;
  /** The customer's order that is rated; without it the store is. */
  ownedorderId?: string;
  reviewAvailability: ReviewAvailability;
  onClose(): void;
};

/** A customer's text about a store, and the points that it earned. */
export function ReviewControl({ origin, verifiedActorId, storeId, ownedorderId, ...props }: Props) {
  const target = { origin, actorId: verifiedActorId.toLowerCase(), storeId, orderId: ownedorderId };
  return <TargetRating {...props} key={JSON.stringify(target)} target={target} />;
}

type TargetProps = Pick<Props, 'getToken' | 'reviewAvailability' | 'onClose'> & { target: RatingTarget };

function TargetRating({ target, getToken, reviewAvailability: availability, onClose }: TargetProps) {
  const { enabled } = availability;
  const rating = useRating(target, getToken, enabled);
  const { draft, ready, busy, message, saved } = rating;
  const earlier = saved ? undefined : receiptOf(availability, target);
  const result = rating.result ?? (earlier && { receipt: earlier, replayed: true });
  const isOpen = ready && !busy && enabled;
  const leaving = useLeaving();

  function close() {
    rating.close();
    onClose();
  }

  return (
    <ScrollView
      automaticallyAdjustKeyboardInsets
      contentContainerStyle={styles.page}
      keyboardShouldPersistTaps="handled"
    >
      <View style={styles.head}>
        <Text accessibilityRole="header" message="La tua recensione" style={styles.title} />
        <TextLink message="Chiudi" onPress={() => leaving(close)} />
      </View>
      <Text message={availabilityMessage(availability)} style={shopStyles.description} />
      <Text message="Foto e allegati non disponibili." style={shopStyles.muted} />
      {saved ? (
        <Text
          message="Una recensione precedente è ancora da confermare. Riprendi lo stesso testo, voto e chiave; non viene preparato un secondo invio."
          style={styles.pending}
        />
      ) : null}
      {busy || (!ready && !message) ? (
        <ActivityIndicator accessibilityMessage="Caricamento" color={shopColors.red} />
      ) : null}
      <Notice message={message} style={styles.message} />
      {result ? (
        <Receipt {...result} />
      ) : (
        <>
          <Form draft={draft} editable={isOpen && !saved} onWrite={rating.write} />
          <Pressable
            accessibilityRole="button"
            accessibilityState={{ disabled: !isOpen }}
            disabled={!isOpen}
            onPress={() => void rating.submit()}
            style={[styles.send, !isOpen && styles.off]}
          >
            <Text message={saved ? 'Riprendi lo stesso invio' : 'Invia recensione'} style={styles.sendText} />
          </Pressable>
        </>
      )}
    </ScrollView>
  );
}

function receiptOf({ receipt }: ReviewAvailability, { actorId, storeId, orderId }: RatingTarget) {
  return validReceipt(receipt, actorId, storeId, orderId) ? receipt : undefined;
}

type FormProps = { draft: RatingDraft; editable: boolean; onWrite(draft: Partial<RatingDraft>): void };

function Form({ draft, editable, onWrite }: FormProps) {
  const { t } = useAppPreferences();
  useUnsaved(draft.comment, backLevel.form, editable);
  return (
    <>
      <Text accessibilityRole="header" message="Voto" style={styles.heading} />
      <View style={styles.ratings}>
        {[1, 2, 3, 4, 5].map((rating) => {
          const selected = rating === draft.rating;
          return (
            <Pressable
              accessibilityLabel={filled(t('Voto {rating} su 5'), { rating })}
              accessibilityRole="button"
              accessibilityState={{ disabled: !editable, selected }}
              disabled={!editable}
              key={rating}
              onPress={() => onWrite({ rating })}
              style={[styles.rating, selected && styles.chosen, !editable && styles.off]}
            >
              <Text style={[styles.ratingText, selected && styles.chosenText]}>{rating}</Text>
            </Pressable>
          );
        })}
      </View>
      <TextInput
        accessibilityMessage="Testo recensione"
        editable={editable}
        maxLength={longestComment}
        multiline
        onChangeText={(comment) => onWrite({ comment })}
        placeholderMessage="Racconta la tua esperienza"
        style={styles.comment}
        textAlignVertical="top"
        value={draft.comment}
      />
      <Text style={[shopStyles.muted, styles.counter]}>{[draft.comment.length, '/', longestComment]}</Text>
    </>
  );
}

function Receipt({ receipt, replayed }: { receipt: ReviewReceipt; replayed: boolean }) {
  return (
    <View style={styles.receipt}>
      <Text
        accessibilityRole="header"
        message={replayed ? 'Recensione precedente confermata' : 'Recensione registrata'}
        style={styles.heading}
      />
      <Text style={styles.points}>{[receipt.points, ' punti contabilizzati']}</Text>
      <Text
        message={
          replayed
            ? 'Il server ha restituito una ricevuta già esistente. Il risultato conferma i punti precedenti senza un secondo accredito.'
            : 'Il server ha registrato la recensione e confermato i punti di questa ricevuta.'
        }
        style={shopStyles.description}
      />
      <Text style={styles.heading}>{['Voto registrato: ', receipt.rating, '/5']}</Text>
      {receipt.comment ? (
        <Written style={styles.quoted}>{receipt.comment}</Written>
      ) : (
        <Text message="La recensione registrata non contiene testo." style={styles.quoted} />
      )}
      <Text selectable style={shopStyles.muted}>
        {receipt.id}
      </Text>
      {receipt.orderId ? (
        <Text selectable style={shopStyles.muted}>
          {['Ordine collegato: ', receipt.orderId]}
        </Text>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  page: { gap: 14, paddingBottom: 24 },
  head: { alignItems: 'center', flexDirection: 'row', justifyContent: 'space-between' },
  title: { color: shopColors.text, flex: 1, fontSize: 24, fontWeight: '800' },
  pending: { color: '#f5bc39', fontSize: 15, fontWeight: '600', lineHeight: 21 },
  message: { color: '#ff8aa5', fontSize: 15, fontWeight: '700', lineHeight: 21 },
  heading: { color: shopColors.text, fontSize: 17, fontWeight: '800', lineHeight: 23 },
  ratings: { flexDirection: 'row', gap: 8 },
  rating: {
    alignItems: 'center',
    backgroundColor: shopTones.inner,
    borderRadius: 16,
    flex: 1,
    justifyContent: 'center',
    minHeight: 56,
  },
  chosen: { backgroundColor: shopColors.red },
  ratingText: { color: shopColors.text, fontSize: 20, fontWeight: '800' },
  chosenText: { color: '#ffffff' },
  comment: {
    ...shopCard,
    borderRadius: 16,
    color: shopColors.text,
    fontSize: 16,
    lineHeight: 23,
    minHeight: 160,
    padding: 14,
  },
  counter: { textAlign: 'right' },
  send: {
    alignItems: 'center',
    backgroundColor: shopColors.red,
    borderRadius: 999,
    justifyContent: 'center',
    minHeight: 54,
    paddingHorizontal: 20,
  },
  sendText: { color: '#ffffff', fontSize: 17, fontWeight: '800' },
  off: { opacity: 0.4 },
  receipt: {
    backgroundColor: shopColors.card,
    borderColor: '#1f9d6e',
    borderRadius: 18,
    borderWidth: 1,
    gap: 10,
    padding: 16,
  },
  points: { color: shopTones.earned, fontSize: 28, fontVariant: ['tabular-nums'], fontWeight: '900' },
  quoted: { color: shopColors.text, fontSize: 16, lineHeight: 23 },
});
