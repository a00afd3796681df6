import { filled, type Translate } from '#/i18n/filled';

/** What one member can offer another. Every chooser has them in this order. */
export const offerTypes = ['coffee', 'drink', 'dinner'] as const;
export type OfferType = (typeof offerTypes)[number];

/** In points. */
export const offerCosts: Record<OfferType, number> = { coffee: 250, drink: 400, dinner: 1500 };

export const offerLabels: Record<OfferType, string> = {
  coffee: 'un caffè ☕',
  drink: 'un drink 🍹',
  dinner: 'una cena 🍽\ufe0f',
};

export const offerNames: Record<OfferType, string> = { coffee: 'Caffè', drink: 'Drink', dinner: 'Cena' };
export const offerSigns: Record<OfferType, string> = { coffee: '☕', drink: '🍹', dinner: '🍽\ufe0f' };
export const offerIcons: Record<OfferType, string> = {
  coffee: 'Coffee',
  drink: 'Wine',
  dinner: 'UtensilsCrossed',
};

/** What a screen reader says of the button with which a type is offered to somebody. */
export function offerTo(name: string, type: OfferType, t: Translate): string {
  return filled(t('Offri {offer} a {name}'), { offer: t(offerLabels[type]), name });
}

/** What it says after that name, which leaves the cost out. */
export function spokenCost(type: OfferType, t: Translate): string {
  return filled(t('{points} punti'), { points: offerCosts[type] });
}
