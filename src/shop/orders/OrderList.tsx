/*
 * Draws what surrounds a customer's list of orders: the heading with its tabs and period filter,
 * and the panels that stand in for an empty or unread list. Nothing here holds state. The view,
 * the period and the counts come from the caller, and each press goes back to it through a
 * handler, so a tab or chip looks chosen only once the caller has passed the new value.
 */
import { Chip } from '#/ui/Chip';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours, solid } from '#/ui/theme';
import { ShopButton } from '../look/ShopButton';
import { shopChipLook } from '../look/ShopChip';
import { shopColors } from '../look/shopColors';
import { shopCard } from '../look/shopStyles';
import {
  type CustomerOrderPeriod,
  type CustomerOrderView,
  customerOrderPeriods,
  type EmptyOrdersKind,
} from './orderGroups';
import { ordersUnread } from './orderReader';

type ChromeProps = {
  activeCount: number;
  historyCount: number;
  view: CustomerOrderView;
  onView(view: CustomerOrderView): void;
  period: CustomerOrderPeriod;
  onPeriod(period: CustomerOrderPeriod): void;
  /** Unread orders are no 0. */
  isKnown: boolean;
  /**
   * Holds back only the refresh button; the tabs and the periods can still be pressed while orders
   * are being read.
   */
  busy: boolean;
  onRefresh(): void;
};

/** What stands above a customer's orders: which of them show, and how many there are. */
export function CustomerOrdersChrome(props: ChromeProps) {
  const { activeCount, historyCount, view, onView, period, onPeriod, isKnown, busy, onRefresh } = props;
  // `as const` keeps the keys as the exact words 'active' and 'history'. As plain strings they
  // could not be passed to `onView`.
  const tabs = [
    ['active', 'In corso', activeCount],
    ['history', 'Storico', historyCount],
  ] as const;
  // The periods are drawn only with the history, so the chosen period has no visible control while
  // the active orders show. A count appears beside its tab only when `isKnown` is true: before
  // that the tab reads 'In corso', afterwards for example 'In corso (2)'.
  return (
    <View style={styles.chrome}>
      <View>
        <Text accessibilityRole="header" message="I miei ordini" style={styles.title} />
        <Text message="Stato, tracking e ricevute" style={styles.subtitle} />
      </View>
      <View style={styles.row}>
        <View accessibilityRole="tablist" style={styles.tabs}>
          {tabs.map(([key, label, count]) => (
            <Pressable
              accessibilityRole="tab"
              accessibilityState={{ selected: view === key }}
              key={key}
              onPress={() => onView(key)}
              style={[styles.tab, view === key && styles.chosenTab]}
            >
              <Text numberOfLines={1} style={[styles.tabText, view === key && styles.chosenText]}>
                {isKnown ? [label, ' (', count, ')'] : [label]}
              </Text>
            </Pressable>
          ))}
        </View>
        <Pressable
          accessibilityMessage="Aggiorna ordini"
          accessibilityRole="button"
          accessibilityState={{ disabled: busy }}
          disabled={busy}
          onPress={onRefresh}
          style={({ pressed }) => [styles.refresh, (busy || pressed) && styles.half]}
        >
          <ShellIcon color={shopColors.text} name="Refresh" />
        </Pressable>
      </View>
      {view === 'history' ? (
        <View style={styles.row}>
          {customerOrderPeriods.map(([key, label]) => (
            <Chip
              key={key}
              look={periodLook}
              message={label}
              onPress={() => onPeriod(key)}
              selected={period === key}
            />
          ))}
        </View>
      ) : null}
    </View>
  );
}

/**
 * `kind` picks the panel. `historyCount` matters only to the one for active orders, and `period`
 * only to the one for the history.
 */
type EmptyProps = {
  kind: EmptyOrdersKind;
  historyCount: number;
  period: CustomerOrderPeriod;
  onHistory(): void;
  onAllPeriods(): void;
};

/** Why no order shows, and the way to those that there are. */
export function CustomerOrdersEmpty({ kind, historyCount, period, onHistory, onAllPeriods }: EmptyProps) {
  // There is no order in any view, so this panel offers no button to another one.
  if (kind === 'none') {
    return (
      <View style={styles.empty}>
        <ShellIcon color={shopColors.muted} name="Bag" size={40} />
        <Text message="Nessun ordine effettuato" style={styles.emptyTitle} />
        <Text message="I tuoi ordini appariranno qui" style={styles.emptyText} />
      </View>
    );
  }
  // The way to the history is offered only if something is there; with a count of 0 it would lead
  // to another empty panel.
  if (kind === 'active') {
    return (
      <View style={styles.empty}>
        <ShellIcon color={shopColors.muted} name="Clock" size={36} />
        <Text message="Nessun ordine in corso" style={styles.emptyTitle} />
        <Text message="Gli ordini attivi compariranno qui" style={styles.emptyText} />
        {historyCount > 0 ? <ShopButton label="Vedi storico" onPress={onHistory} /> : null}
      </View>
    );
  }
  // Reached by any kind other than the two above. The button widens the period, so it is left out
  // when the period is already 'all' and there is nothing wider to show.
  return (
    <View style={styles.empty}>
      <ShellIcon color={shopColors.muted} name="CheckCircle" size={36} />
      <Text message="Nessun ordine nel periodo" style={styles.emptyTitle} />
      {period === 'all' ? null : <ShopButton label="Mostra tutto lo storico" onPress={onAllPeriods} />}
    </View>
  );
}

/** For as long as it is so: the reason goes with a tap. */
export function CustomerOrdersUnread() {
  // Has no button of its own. Asking again is done with the refresh button of
  // `CustomerOrdersChrome`.
  return (
    <View style={styles.empty}>
      <Text message={ordersUnread} style={styles.emptyText} />
    </View>
  );
}

/**
 * Copies the shared chip look and replaces only the ground of a chosen chip. Both levels have to
 * be spread: without the inner one the other parts of `chosen` would be lost, and changing
 * `shopChipLook` itself would alter the chips elsewhere.
 */
const periodLook = {
  ...shopChipLook,
  chosen: { ...shopChipLook.chosen, chip: solid(colours.brand) },
};

/**
 * Declared apart from the style sheet, so `as const` is needed: otherwise 'center' would widen to
 * a plain string, which the style types refuse.
 */
const centred = { alignItems: 'center', justifyContent: 'center' } as const;

/**
 * Where `shopCard` is spread it comes first, so that the radius and padding written after it win.
 * Moved to the end, it could overwrite them.
 */
const styles = StyleSheet.create({
  chrome: { gap: 14 },
  title: { color: shopColors.text, fontSize: 28, fontWeight: '800' },
  subtitle: { color: shopColors.muted, fontSize: 11, letterSpacing: 1, textTransform: 'uppercase' },
  row: { flexDirection: 'row', gap: 8 },
  tabs: { ...shopCard, borderRadius: 16, flex: 1, flexDirection: 'row', gap: 4, padding: 4 },
  tab: { ...centred, borderRadius: 12, flex: 1, minHeight: 44, paddingHorizontal: 8 },
  chosenTab: { backgroundColor: '#000' },
  tabText: { color: shopColors.muted, fontSize: 14, fontWeight: '700' },
  chosenText: { color: '#fff' },
  refresh: { ...shopCard, ...centred, borderRadius: 16, height: 54, width: 54 },
  half: { opacity: 0.5 },

  empty: {
    ...shopCard,
    alignItems: 'center',
    borderRadius: 20,
    gap: 8,
    paddingHorizontal: 20,
    paddingVertical: 36,
  },
  emptyTitle: { color: shopColors.text, fontSize: 17, fontWeight: '700', marginTop: 6, textAlign: 'center' },
  emptyText: { color: shopColors.muted, fontSize: 14, lineHeight: 20, textAlign: 'center' },
});
