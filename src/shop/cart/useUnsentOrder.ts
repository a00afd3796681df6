import { useEffect, useEffectEvent } from 'react';
import { readKept } from '#/core/kept/readKept';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Alert } from '#/ui/kit';
import { type CartDraft, cartKey, readCart } from './cartDraft';
import { cartNotice, unsentTitle } from './cartNotice';

/** The first screen goes first. */
const startMs = 1_000;

/**
 * Should the app have ended while an order was on its way, its customer learns at the next start that it never
 * left, or that nobody knows: they may be waiting for their food on any screen.
 */
export function useUnsentOrder(
  identity: string | undefined,
  isShopOpen: boolean,
  openShop: () => void,
): void {
  const { t } = useAppPreferences();
  const tell = useEffectEvent((cart: CartDraft) => {
    const notice = cartNotice({ cart, isCartUnreadable: false });
    // The shop says it too.
    if (!notice || isShopOpen) return;
    Alert.alert(t(unsentTitle(cart)), t(notice), [
      { text: t('Più tardi'), style: 'cancel' },
      { text: t('Ordina'), onPress: openShop },
    ]);
  });

  useEffect(() => {
    if (!identity) return;
    let isCurrent = true;
    const timer = setTimeout(() => {
      readKept(
        () => readCart(cartKey(identity)),
        () => !isCurrent,
      ).then(
        (cart) => void (cart && isCurrent && tell(cart)),
        // The shop itself says that a cart can't be read.
        () => {},
      );
    }, startMs);
    return () => {
      isCurrent = false;
      clearTimeout(timer);
    };
  }, [identity]);
}
