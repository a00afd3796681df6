import { useState } from 'react';
import type { DimensionValue } from 'react-native';
import { appLocale } from '#/core/formats/locale';
import type { GetToken } from '#/core/requests/exchange';
import { useNow } from '#/core/screen/useNow';
import { useReading } from '#/core/screen/useReading';
import { filled } from '#/i18n/filled';
import type { WalletMovement, WalletPage } from '#/member/memberFormat';
import { readMember } from '#/member/memberViews';
import { useAppPreferences } from '#/ui/AppPreferences';
import { StyleSheet, Text, View } from '#/ui/kit';
import { colours, font, space } from '#/ui/theme';
import { weeklyEarnings } from '../movementSums';
import { largestOf, nbValue } from '../points';
import { WeekBars } from '../WeekBars';

type Props = { origin: string; getToken: GetToken; initial?: WalletPage };

/** What the last four weeks earned. It is an extra: without its movements it takes no room and says nothing. */
export function WalletSparkline({ origin, getToken, initial }: Props) {
  const { value: page } = useReading({
    about: initial ? [] : [origin, getToken],
    initial,
    read: (signal) => readMember(origin, 'wallet', getToken, signal),
  });
  return page?.state === 'ready' ? <Weeks page={page} /> : null;
}

const span = '4 settimane fa → oggi';
const partialSpan = '4 settimane fa → oggi · dati parziali: sono caricati solo i movimenti più recenti';

function Weeks({ page }: { page: WalletPage }) {
  const { t } = useAppPreferences();
  const [chosen, choose] = useState<number>();
  const { weeks, total, partial } = weeklyEarnings(page.items, page.nextCursor, useNow());
  const heights = barHeights(weeks);
  const names = weeks.map((_, place) => {
    const back = weeks.length - 1 - place;
    return back === 0 ? t('Questa settimana') : filled(t('{weeks} sett. fa'), { weeks: back });
  });
  const sum = chosen === undefined ? total : (weeks[chosen] as bigint);
  return (
    <View style={styles.weeks}>
      <View style={styles.head}>
        {chosen === undefined ? (
          <Text message="RICARICA ULTIME 4 SETTIMANE" style={styles.caption} />
        ) : (
          <Text style={styles.caption}>{names[chosen]?.toLocaleUpperCase()}</Text>
        )}
        <Text style={styles.sum}>
          {`+${sum} `}
          <Text style={styles.value}>{`NB · ${nbValue(sum, appLocale())}`}</Text>
        </Text>
      </View>
      <WeekBars
        bars={weeks.map((earned, place) => ({
          label: `${names[place]}: +${earned} NB`,
          height: heights[place] as DimensionValue,
          opacity: place === (chosen ?? weeks.length - 1) ? 1 : chosen === undefined ? 0.4 : 0.2,
        }))}
        chosen={chosen}
        onChoose={choose}
      />
      <Text message={partial ? partialSpan : span} style={styles.small} />
      {page.items[0] ? <LastMovement movement={page.items[0]} /> : null}
    </View>
  );
}

/** Even a week without earnings has a bar to press. */
function barHeights(weeks: bigint[]): DimensionValue[] {
  const best = largestOf([1n, ...weeks]);
  return weeks.map((earned): DimensionValue => `${Math.max(4, Number((earned * 100n) / best))}%`);
}

function LastMovement({ movement: { direction, points } }: { movement: WalletMovement }) {
  const isGain = direction === 'credit';
  return (
    <Text
      message="Ultimo movimento: {amount} NB"
      style={[styles.small, isGain ? styles.gain : styles.loss]}
      values={{ amount: `${isGain ? '+' : '−'}${points}` }}
    />
  );
}

const styles = StyleSheet.create({
  weeks: { gap: space.s },
  head: { alignItems: 'baseline', columnGap: space.s, flexDirection: 'row', flexWrap: 'wrap' },
  caption: { color: colours.muted, flexGrow: 1, fontSize: font.tiny, fontWeight: '800', letterSpacing: 0.5 },
  sum: { color: colours.text, fontSize: font.body, fontWeight: '800' },
  value: { color: colours.muted, fontSize: 12, fontWeight: '600' },
  small: { color: colours.muted, fontSize: 12 },
  gain: { color: '#a7f3d0' },
  loss: { color: '#fda4af' },
});
