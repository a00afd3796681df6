import { filled, type Translate } from '#/i18n/filled';
import { translateFor } from '#/i18n/translate';
import type { HomeSummary, WalletPage } from '#/member/memberFormat';
import { nbValue } from '#/wallet/points';

type Activity = HomeSummary['activity'];

const isSome = (amount: string | null | undefined): amount is string => amount != null && BigInt(amount) > 0n;

/** One sentence on the member's points, or on what the network did today. */
export function walletStory(
  home: HomeSummary | null | undefined,
  locale: string,
  wallet: Pick<WalletPage, 'heldPoints' | 'availablePoints'> | null | undefined,
): string {
  const t = translateFor(locale);
  const { heldPoints: held, availablePoints: available } = wallet ?? {};
  if (isSome(held)) {
    return available == null
      ? filled(t('{held} NB protetti · Apri Wallet per la disponibilità'), { held })
      : filled(t('{held} NB protetti · {available} NB disponibili'), { held, available });
  }
  if (available === '0') return t('Nessun punto attualmente disponibile');
  if (!home) return t('Valore di sconto nei negozi aderenti');

  const { points, signups, count } = home.today;
  if (isSome(points)) {
    return filled(t('La tua rete oggi ti ha portato +{value}'), { value: nbValue(points, locale) });
  }
  if (isSome(signups)) {
    const joined =
      signups === '1'
        ? '{signups} nuovo player è entrato nella tua rete'
        : '{signups} nuovi player sono entrati nella tua rete';
    return filled(t(joined), { signups });
  }
  if (isSome(count)) return t('La tua rete si è mossa oggi (Home)');
  return available == null
    ? t('Apri Wallet per vedere i punti disponibili')
    : filled(t('{available} NB disponibili nei negozi abilitati'), { available });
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
  const t = translateFor(locale);
  const title = exempt ? 'Commissioni sempre attive' : active ? 'Commissioni attive' : 'Commissioni inattive';
  const texts = { title: t(title), detail: activityDetail(activity, t) };
  if (!active) return { ...texts, tone: 'hsl(0, 72%, 43%)', ratio: 0, width: 0 };
  const ratio = shareLeft(activity);
  const tone = `hsl(${Math.round(125 * ratio)}, 72%, 39%)`;
  return { ...texts, tone, ratio, width: Math.max(3, ratio * 100) };
}

function shareLeft({ daysLeft, totalDays }: Activity): number {
  return totalDays === null ? 1 : Math.min(1, (daysLeft ?? 0) / totalDays);
}

function activityDetail(activity: Activity, t: Translate): string {
  const { active, exempt, suspended, daysLeft, expiresOn, purchasedOn } = activity;
  if (suspended) return t('Account sospeso');
  if (exempt) return t('Profilo esente dal rinnovo');
  if (!active) {
    return purchasedOn
      ? t('Fai un acquisto per riattivare le commissioni')
      : t('Il primo acquisto attiva il tuo mese personale');
  }
  if (daysLeft === 0) return t('Scadono oggi: un acquisto fa ripartire il mese');
  const left = filled(t(daysLeft === 1 ? '{daysLeft} giorno rimasto' : '{daysLeft} giorni rimasti'), {
    daysLeft: Number(daysLeft),
  });
  if (!expiresOn) return left;
  return filled(t('{left} · scadenza {date}'), { left, date: expiresOn.split('-').reverse().join('/') });
}
