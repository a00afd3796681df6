/*
 * Draws the choice of a pickup time, and leaves loading, days and availability to
 * `usePickupSlots`. Its `answer` decides the picture: absent, nothing is promised yet; enabled,
 * the days and slots are shown; disabled, a sentence says that the order is made as soon as
 * possible. A slot is known by its `at` string, which goes up through `onChange` and returns as
 * `value`.
 */
import { ActivityIndicator, Pressable, ScrollView, StyleSheet, Text, View } from '#/ui/kit';
import { Notice } from '#/ui/Notice';
import { SideRow } from '#/ui/SideRow';
import { colours, font, quietGround, radius, smallPrint, solid, space } from '#/ui/theme';
import { ShopButton } from '../look/ShopButton';
import { ShopChip } from '../look/ShopChip';
import { shopCard } from '../look/shopStyles';
import { type PickupSlots, pickupDayLabel, pickupLabel } from '../service/pickupTimes';
import { type PickupChoice, usePickupSlots } from './usePickupSlots';

type Props = PickupChoice & {
  /** It is brought to its customer instead. */
  isDelivered?: boolean;
};

/** When an order is collected, where its store wants to know. */
export function PickupSelector({ isDelivered = false, ...choice }: Props) {
  // Called before the early return below, because hooks may not be skipped; the hook gets `locked`
  // too and asks for nothing while it is set.
  const pickup = usePickupSlots(choice);
  const { locked, value } = choice;
  // The three are drawn independently. The sentence for a store without slots tests for `false`
  // and not for a missing value, as otherwise it would be shown before the store had answered.
  const { answer, busy, error } = pickup;
  // Nothing can be changed now, so only the held time is shown, or 'Appena pronto' when there is
  // none.
  if (locked) return <Text style={styles.title}>{pickupLabel(value)}</Text>;
  return (
    <View style={styles.card}>
      {busy ? <ActivityIndicator accessibilityMessage="Caricamento" /> : null}
      {error ? (
        <>
          <Notice message={error} />
          <ShopButton label="Ricarica fasce" onPress={pickup.reload} />
        </>
      ) : null}
      {answer?.enabled ? <Slots {...choice} answer={answer} pickup={pickup} /> : null}
      {answer?.enabled === false ? (
        <Text
          message={
            isDelivered
              ? 'Consegna appena pronto; se chiuso, alla prossima apertura confermata dal negozio.'
              : 'Ritiro appena pronto; se chiuso, alla prossima apertura confermata dal negozio.'
          }
          style={styles.caption}
        />
      ) : null}
    </View>
  );
}

/**
 * `answer` is passed beside `pickup` because the caller has already found it present and enabled.
 */
type SlotsProps = PickupChoice & { answer: PickupSlots; pickup: ReturnType<typeof usePickupSlots> };

/**
 * Days are chosen by their place in `pickup.days`, not by date, while the slots come from the
 * answer for one day. A day without slots shows a sentence instead of the list, and keeps the day
 * chips and the refresh button, so the customer can go on from there.
 */
function Slots({ answer: { slots }, pickup, value, onChange }: SlotsProps) {
  return (
    <>
      <View>
        <Text accessibilityRole="header" message="Scegli l’orario di ritiro" style={styles.title} />
        <Text message="Ora del Belgio · disponibilità aggiornata dal negozio" style={styles.caption} />
      </View>
      <SideRow>
        {pickup.days.map((day, place) => (
          <ShopChip
            key={day}
            label={pickupDayLabel(day, place)}
            onPress={() => pickup.chooseDay(place)}
            selected={place === pickup.chosenDay}
          />
        ))}
      </SideRow>
      {slots.length === 0 ? (
        <Text message="Nessuna fascia disponibile per questo giorno." style={styles.caption} />
      ) : (
        <ScrollView
          contentContainerStyle={styles.slots}
          keyboardShouldPersistTaps="handled"
          nestedScrollEnabled
          style={styles.slotArea}
        >
          {slots.map((slot) => (
            <Slot chosen={slot.at === value} key={slot.at} onPress={() => onChange(slot.at)} slot={slot} />
          ))}
        </ScrollView>
      )}
      <ShopButton label="Aggiorna disponibilità" onPress={pickup.reload} />
      {value ? (
        <View style={styles.chosen}>
          <Text message="Orario selezionato" style={styles.caption} />
          <Text style={styles.chosenTime}>{['✓ ', pickupLabel(value)]}</Text>
        </View>
      ) : null}
    </>
  );
}

type SlotProps = { slot: PickupSlots['slots'][number]; chosen: boolean; onPress(): void };

function Slot({ slot: { label, remaining }, chosen, onPress }: SlotProps) {
  // A full slot is drawn pale and cannot be pressed, rather than being left out. One remaining
  // place is still open and reads '1 disponibili'.
  const isFull = remaining === 0;
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityState={{ disabled: isFull, selected: chosen }}
      disabled={isFull}
      onPress={onPress}
      style={({ pressed }) => [
        styles.slot,
        chosen && styles.chosenSlot,
        pressed && styles.pressed,
        isFull && styles.full,
      ]}
    >
      <Text style={[styles.time, chosen && styles.onColour]}>{label}</Text>
      <Text
        message={isFull ? 'Completo (fascia)' : '{count} disponibili'}
        numberOfLines={1}
        style={[styles.remaining, chosen && styles.onColour]}
        values={{ count: remaining }}
      />
    </Pressable>
  );
}

/**
 * Slots stand three to a row: three bases of 30% take 90% and leave room for the gaps, and a
 * fourth wraps. They grow to fill the row, but the maximum of 32% keeps a lone slot in the last
 * row from stretching across it. The area stops at a height of 300 and scrolls within itself.
 */
const styles = StyleSheet.create({
  card: { ...shopCard, borderRadius: radius.large, gap: space.m, padding: space.l },
  title: { color: colours.text, fontSize: font.strong, fontWeight: '700' },
  caption: smallPrint,
  slotArea: { maxHeight: 300 },
  slots: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  slot: {
    alignItems: 'center',
    ...quietGround,
    borderRadius: radius.medium,
    flexBasis: '30%',
    flexGrow: 1,
    justifyContent: 'center',
    maxWidth: '32%',
    minHeight: 64,
    paddingHorizontal: space.xs,
  },
  chosenSlot: solid('#08775b'),
  pressed: { opacity: 0.8 },
  full: { opacity: 0.4 },
  time: { color: colours.text, fontSize: font.title, fontVariant: ['tabular-nums'], fontWeight: '800' },
  remaining: { color: colours.muted, fontSize: font.tiny },
  onColour: { color: '#fff' },
  chosen: { backgroundColor: colours.goodGround, borderRadius: radius.medium, gap: 2, padding: space.m },
  chosenTime: { color: colours.text, fontSize: font.body, fontWeight: '700' },
});
