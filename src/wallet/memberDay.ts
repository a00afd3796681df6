import { filled } from '#/i18n/filled';
import type { HomeSummary, WalletPage } from '#/member/memberFormat';
import { nbValue } from './points';

type Activity = HomeSummary['activity'];

const italian = {
  protectedOnly: '{held} NB protetti · Apri Wallet per la disponibilità',
  protectedAndFree: '{held} NB protetti · {available} NB disponibili',
  noneFree: 'Nessun punto attualmente disponibile',
  noDay: 'Valore di sconto nei negozi aderenti',
  earned: 'La tua rete oggi ti ha portato +{value}',
  joinedOne: '{signups} nuovo player è entrato nella tua rete',
  joinedMore: '{signups} nuovi player sono entrati nella tua rete',
  moved: 'La tua rete si è mossa oggi',
  unknownFree: 'Apri Wallet per vedere i punti disponibili',
  free: '{available} NB disponibili nei negozi abilitati',

  alwaysActive: 'Commissioni sempre attive',
  active: 'Commissioni attive',
  inactive: 'Commissioni inattive',
  suspended: 'Account sospeso',
  exempt: 'Profilo esente dal rinnovo',
  lastDay: 'Scadono oggi: un acquisto fa ripartire il mese',
  oneDay: '{daysLeft} giorno rimasto',
  moreDays: '{daysLeft} giorni rimasti',
  until: ' · scadenza {date}',
  buyAgain: 'Fai un acquisto per riattivare le commissioni',
  buyFirst: 'Il primo acquisto attiva il tuo mese personale',
};

const french: typeof italian = {
  protectedOnly: '{held} NB protégés · Consultez le Wallet pour la disponibilité',
  protectedAndFree: '{held} NB protégés · {available} NB disponibles',
  noneFree: 'Aucun point disponible actuellement',
  noDay: 'Valeur de remise dans les commerces adhérents',
  earned: 'Votre réseau vous a apporté +{value} aujourd’hui',
  joinedOne: '{signups} nouveau(x) membre(s) dans votre réseau',
  joinedMore: '{signups} nouveau(x) membre(s) dans votre réseau',
  moved: 'Votre réseau a été actif aujourd’hui',
  unknownFree: 'Consultez le Wallet pour les points disponibles',
  free: '{available} NB disponibles dans les commerces activés',

  alwaysActive: 'Commissions toujours actives',
  active: 'Commissions actives',
  inactive: 'Commissions inactives',
  suspended: 'Compte suspendu',
  exempt: 'Profil exempté du renouvellement',
  lastDay: 'Expiration aujourd’hui : un achat renouvelle votre mois',
  oneDay: '{daysLeft} jour(s) restant(s)',
  moreDays: '{daysLeft} jour(s) restant(s)',
  until: ' · échéance {date}',
  buyAgain: 'Un achat réactive vos commissions',
  buyFirst: 'Le premier achat active votre mois personnel',
};

const english: typeof italian = {
  protectedOnly: '{held} NB protected · Open Wallet to see what is available',
  protectedAndFree: '{held} NB protected · {available} NB available',
  noneFree: 'No points available right now',
  noDay: 'Discount value at participating stores',
  earned: 'Your network brought you +{value} today',
  joinedOne: '{signups} new player joined your network',
  joinedMore: '{signups} new players joined your network',
  moved: 'Your network moved today',
  unknownFree: 'Open Wallet to see your available points',
  free: '{available} NB available at enabled stores',

  alwaysActive: 'Commissions always active',
  active: 'Commissions active',
  inactive: 'Commissions inactive',
  suspended: 'Account suspended',
  exempt: 'Profile exempt from renewal',
  lastDay: 'They expire today: a purchase starts your month again',
  oneDay: '{daysLeft} day left',
  moreDays: '{daysLeft} days left',
  until: ' · until {date}',
  buyAgain: 'A purchase reactivates your commissions',
  buyFirst: 'Your first purchase starts your personal month',
};

const spanish: typeof italian = {
  protectedOnly: '{held} NB protegidos · Abre Wallet para ver los disponibles',
  protectedAndFree: '{held} NB protegidos · {available} NB disponibles',
  noneFree: 'Ningún punto disponible en este momento',
  noDay: 'Valor de descuento en las tiendas adheridas',
  earned: 'Tu red te ha traído hoy +{value}',
  joinedOne: '{signups} nuevo player ha entrado en tu red',
  joinedMore: '{signups} nuevos players han entrado en tu red',
  moved: 'Tu red se ha movido hoy',
  unknownFree: 'Abre Wallet para ver los puntos disponibles',
  free: '{available} NB disponibles en las tiendas habilitadas',

  alwaysActive: 'Comisiones siempre activas',
  active: 'Comisiones activas',
  inactive: 'Comisiones inactivas',
  suspended: 'Cuenta suspendida',
  exempt: 'Perfil exento de renovación',
  lastDay: 'Caducan hoy: una compra reinicia tu mes',
  oneDay: 'Queda {daysLeft} día',
  moreDays: 'Quedan {daysLeft} días',
  until: ' · vence el {date}',
  buyAgain: 'Una compra reactiva tus comisiones',
  buyFirst: 'La primera compra activa tu mes personal',
};

const languages = new Map([
  ['fr', french],
  ['en', english],
  ['es', spanish],
]);
const textsFor = (locale: string) => languages.get(locale.slice(0, 2)) ?? italian;

const isSome = (amount: string | null | undefined): amount is string => amount != null && BigInt(amount) > 0n;

/** One sentence on the member's points, or on what the network did today. */
export function walletStory(
  home: HomeSummary | null | undefined,
  locale: string,
  wallet: Pick<WalletPage, 'heldPoints' | 'availablePoints'> | null | undefined,
): string {
  const texts = textsFor(locale);
  const { heldPoints: held, availablePoints: available } = wallet ?? {};
  if (isSome(held)) {
    return available == null
      ? filled(texts.protectedOnly, { held })
      : filled(texts.protectedAndFree, { held, available });
  }
  if (available === '0') return texts.noneFree;
  if (!home) return texts.noDay;

  const { points, signups, count } = home.today;
  if (isSome(points)) return filled(texts.earned, { value: nbValue(points, locale) });
  if (isSome(signups)) return filled(signups === '1' ? texts.joinedOne : texts.joinedMore, { signups });
  if (isSome(count)) return texts.moved;
  return available == null ? texts.unknownFree : filled(texts.free, { available });
}

type ActivityPresentation = {
  title: string;
  detail: string;
  /** From green at the beginning of the month to red at its end. */
  tone: string;
  /** What is left of the month, from 0 to 1. */
  ratio: number;
  /** Of the bar, in percent: a last day still shows. */
  width: number;
};

/** The month in which the member earns by the network, and which every purchase begins anew. */
export function activityPresentation(activity: Activity, locale: string): ActivityPresentation {
  const { active, exempt } = activity;
  const texts = textsFor(locale);
  const title = exempt ? texts.alwaysActive : active ? texts.active : texts.inactive;
  const detail = activityDetail(activity, texts);
  if (!active) return { title, detail, tone: 'hsl(0, 72%, 43%)', ratio: 0, width: 0 };
  const ratio = shareLeft(activity);
  const tone = `hsl(${Math.round(125 * ratio)}, 72%, 39%)`;
  return { title, detail, tone, ratio, width: Math.max(3, ratio * 100) };
}

function shareLeft({ daysLeft, totalDays }: Activity): number {
  return totalDays === null ? 1 : Math.min(1, (daysLeft ?? 0) / totalDays);
}

function activityDetail(activity: Activity, texts: typeof italian): string {
  const { active, exempt, suspended, daysLeft, expiresOn, purchasedOn } = activity;
  if (suspended) return texts.suspended;
  if (exempt) return texts.exempt;
  if (!active) return purchasedOn ? texts.buyAgain : texts.buyFirst;
  if (daysLeft === 0) return texts.lastDay;
  const left = filled(daysLeft === 1 ? texts.oneDay : texts.moreDays, { daysLeft: Number(daysLeft) });
  if (!expiresOn) return left;
  return left + filled(texts.until, { date: expiresOn.split('-').reverse().join('/') });
}
