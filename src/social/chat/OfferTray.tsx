/*
 * Draws the button that opens the invitations, and the tray with the kinds of offer, their costs
 * and the outcome of the last one. Neither component holds state: the caller passes what is open,
 * busy or to be said, and presses are only reported back. The offers, the note and the error
 * appear independently of each other, so a note can stand after the offers have been closed.
 */
import { filled } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { backLevel, useNativeBack } from '#/ui/NativeBack';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours, font, quietGround, radius, smallPrint, space } from '#/ui/theme';
import { type OfferType, offerCosts, offerIcons, offerNames, offerSigns, offerTypes } from '../offers';

/**
 * The label, the icon and the expanded state all follow isOpen, so that a screen reader hears the
 * same change that the eye sees.
 */
export function OfferToggle({ isOpen, onPress }: { isOpen: boolean; onPress(): void }) {
  return (
    <Pressable
      accessibilityMessage={isOpen ? 'Chiudi gli inviti' : 'Invita a un caffè, un drink o una cena'}
      accessibilityRole="button"
      accessibilityState={{ expanded: isOpen }}
      onPress={onPress}
      style={[styles.toggle, isOpen && styles.open]}
    >
      <ShellIcon color={isOpen ? '#ffffff' : colours.muted} name={isOpen ? 'Close' : 'Coffee'} size={22} />
    </Pressable>
  );
}

type Props = {
  isOpen: boolean;
  /**
   * Blocks the offers while one is being sent. Going back still closes the tray.
   */
  busy: boolean;
  /** Already in the app's language. */
  note: string;
  /**
   * Goes to Text as a message, while the note is passed as finished content. An empty text of
   * either leaves out its box.
   */
  error: string;
  /**
   * Reports the chosen kind and leaves the tray as it is; closing it after success is up to the
   * caller.
   */
  onOffer(type: OfferType): void;
  /**
   * Called for the phone's back action while the tray is open; the tray has no close button of its
   * own.
   */
  onClose(): void;
};

/** What can be offered, and what became of the last offer. */
export function OfferTray({ isOpen, busy, note, error, onOffer, onClose }: Props) {
  // The spoken label and the name line are put together from several parts, so they are translated
  // here piece by piece. A cost of 250 is spoken as "250 punti", while the eye sees the bare
  // number.
  const { t } = useAppPreferences();
  // Before the conversation that it stands in.
  useNativeBack(isOpen, onClose, backLevel.tray);
  return (
    <View style={styles.tray}>
      {isOpen ? (
        <View accessibilityMessage="Scegli l'invito" style={styles.offers}>
          {offerTypes.map((type) => (
            <Pressable
              accessibilityLabel={filled(t('Offri {name}, {cost} punti'), {
                name: t(offerNames[type]),
                cost: offerCosts[type],
              })}
              accessibilityRole="button"
              accessibilityState={{ disabled: busy }}
              disabled={busy}
              key={type}
              onPress={() => onOffer(type)}
              style={[styles.offer, busy && styles.off]}
            >
              <ShellIcon color={colours.accentText} name={offerIcons[type]} size={22} />
              <Text numberOfLines={1} style={styles.name}>
                {t(offerNames[type])} {offerSigns[type]}
              </Text>
              <Text style={smallPrint}>{String(offerCosts[type])}</Text>
            </Pressable>
          ))}
        </View>
      ) : null}
      {note ? (
        <Text accessibilityLiveRegion="polite" style={styles.note}>
          {note}
        </Text>
      ) : null}
      {error ? (
        <View style={styles.error}>
          <ShellIcon color={colours.accentText} name="Clock" size={18} />
          <Text accessibilityRole="alert" message={error} style={styles.errorText} />
        </View>
      ) : null}
    </View>
  );
}

/**
 * The offers share the row's width equally through flex, which is why a name is held to one line.
 * In offer the radius comes after the spread quietGround and so wins over one that might be set
 * there. The toggle is 44 by 44, large enough for a finger.
 */
const styles = StyleSheet.create({
  toggle: {
    alignItems: 'center',
    borderRadius: radius.round,
    height: 44,
    justifyContent: 'center',
    width: 44,
  },
  open: { backgroundColor: colours.accent },
  tray: { gap: space.s, paddingBottom: space.s, paddingHorizontal: space.m },
  offers: { flexDirection: 'row', gap: space.s },
  offer: {
    alignItems: 'center',
    ...quietGround,
    borderRadius: radius.medium,
    flex: 1,
    gap: 2,
    padding: space.s,
  },
  off: { opacity: 0.5 },
  name: { color: colours.text, fontSize: font.small, fontWeight: '700' },
  note: { color: colours.good, fontSize: font.small, lineHeight: 19 },
  error: {
    alignItems: 'center',
    backgroundColor: colours.accentGround,
    borderRadius: radius.small,
    flexDirection: 'row',
    gap: space.s,
    padding: space.s,
  },
  errorText: { color: colours.text, flex: 1, fontSize: font.small, lineHeight: 19 },
});
