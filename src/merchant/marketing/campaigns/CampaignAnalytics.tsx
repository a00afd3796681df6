/*
 * Sums up a list of campaigns in one card of four overall figures and, when there is advice to
 * give, a second card that lists it. Both are worked out from the items anew on every render, so
 * the component holds no state.
 */
import { Card } from '#/ui/Card';
import { StyleSheet, Text, View } from '#/ui/kit';
import { prose, space } from '#/ui/theme';
import { campaignAdvice, campaignStats, costOf, rate } from './campaignFigures';
import type { CampaignSummary } from './campaignService';
import { Metric } from './Metric';

/** How all campaigns do together, and what could be better. */
export function CampaignAnalytics({ items }: { items: readonly CampaignSummary[] }) {
  // The conversion rate is taken over clicks, not over impressions; both costs start from the same
  // spentNb.
  const { ctr, clicks, conversions, spentNb } = campaignStats(items);
  // Each advice text serves as its own React key, so two equal texts would clash.
  const advice = campaignAdvice(items);
  return (
    <>
      <Card title="Panoramica Performance">
        <View style={styles.figures}>
          <Metric icon="Activity" label="Tasso di Click (CTR)" value={`${ctr}%`} />
          <Metric
            icon="TrendingUp"
            label="Tasso di Conversione"
            value={`${rate(conversions, clicks, '0')}%`}
          />
          <Metric icon="Coins" label="Costo per Click" value={`${costOf(clicks, spentNb)} NB`} />
          <Metric
            icon="ShoppingCart"
            label="Costo per Conversione"
            value={`${costOf(conversions, spentNb)} NB`}
          />
        </View>
      </Card>
      {advice.length > 0 ? (
        <Card title="Suggerimenti per Migliorare">
          {advice.map((text) => (
            <Text key={text} message={text} style={prose} values={{ clicks }} />
          ))}
        </Card>
      ) : null}
    </>
  );
}

const styles = StyleSheet.create({
  figures: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
});
