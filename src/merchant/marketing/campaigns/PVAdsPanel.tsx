/*
 * Puts together the advertising page of a store: a summary with totals, a row of tabs, the content
 * of the chosen tab and the wizard for a new campaign. useCampaigns supplies the list, its
 * failure, the news and the actions, and the panel hands these down. What the panel keeps itself
 * is the chosen tab and whether the wizard is open. After a creation the panel posts the news and
 * asks for a fresh list, while closing the wizard is a separate call.
 */
import { useState } from 'react';
import { numberFormatter } from '#/core/formats/formatter';
import { unread } from '#/core/requests/apiError';
import { arrivedBefore } from '#/core/requests/oneCreation';
import { Button } from '#/ui/Button';
import { Card } from '#/ui/Card';
import { Chip } from '#/ui/Chip';
import { StyleSheet, Text, View } from '#/ui/kit';
import { LongList } from '#/ui/LongList';
import { Failure, Notice } from '#/ui/Notice';
import { usePageTop } from '#/ui/pageTop';
import { SideRow } from '#/ui/SideRow';
import { Spinner } from '#/ui/Spinner';
import { prose, space } from '#/ui/theme';
import { CampaignAnalytics } from './CampaignAnalytics';
import { CampaignCard } from './CampaignCard';
import { campaignStats } from './campaignFigures';
import { type CampaignSummary, campaignErrorMessage, type MarketingContext } from './campaignService';
import { Metric } from './Metric';
import { MigratingCard } from './MigratingCard';
import { type CampaignNews, type Campaigns, useCampaigns } from './useCampaigns';
import { AdCampaignWizard } from './wizard/AdCampaignWizard';

/**
 * The order matters: the panel reaches the list as tabs[0] and the analytics as tabs[1]. Keys
 * other than those two fall through to MigratingCard, which uses the label as its title.
 */
const tabs = [
  { key: 'campaigns', label: 'Campagne' },
  { key: 'analytics', label: 'Analytics' },
  { key: 'audience', label: 'Pubblico' },
  { key: 'segments', label: 'Segmenti' },
  { key: 'abtest', label: 'A/B Test' },
  { key: 'reports', label: 'Report' },
] as const;

/** A store's advertising campaigns: their figures, what can be done with them, and new ones. */
export function PVAdsPanel(ctx: MarketingContext) {
  const [isWriting, setWriting] = useState(false);
  // Holds the very object out of tabs, which is why a chip can tell that it is selected by
  // comparing identity.
  const [chosen, setChosen] = useState<(typeof tabs)[number]>(tabs[0]);
  // The hook is told when the wizard is open, because the regular reading of the list rests
  // meanwhile.
  const campaigns = useCampaigns(ctx, isWriting);
  const { value, failure, news, read, refresh, tell } = campaigns;
  const tabsPlace = usePageTop(chosen);
  // Decides where news is shown, so that it does not appear twice. In the campaigns tab, news
  // about the report stands above the list and news about a listed campaign stands on its card.
  // The rest goes to the summary, such as news with no about, or about a campaign that is not in
  // the list.
  const isToldInList =
    chosen.key === 'campaigns' && (news?.about === 'report' || value?.some(({ id }) => id === news?.about));

  // Waits only while there is neither a list nor a failure. Once the first read has failed the
  // whole panel is drawn, so a campaign can be written even though no list could be read.
  if (!value && !failure) {
    return (
      <View style={styles.waiting}>
        <Spinner accessibilityMessage="Caricamento campagne..." />
        <Text message="Caricamento campagne..." style={prose} />
      </View>
    );
  }

  function write() {
    // "Created" was said of the campaign before. A failure holds the key for another try.
    if (news?.kind !== 'error') tell(undefined);
    setWriting(true);
  }

  // isAsWritten is false when an earlier sending had already arrived and the form was changed
  // since; saying “created” would then vouch for changes that are not in it. The wizard is not
  // closed here, because a late answer may come when the next campaign is already being written.
  function created(isAsWritten: boolean) {
    const text = 'Campagna creata con successo! È in bozza: premi Attiva per mandarla in onda.';
    tell(isAsWritten ? { text, kind: 'good' } : { text: arrivedBefore, kind: 'info' });
    void refresh();
  }

  // failure and value are drawn independently. With a failure and no list, the analytics tab stays
  // empty instead of showing figures made from nothing.
  return (
    <View style={styles.panel}>
      <Summary
        items={value}
        // What was told in the list is no news on the next tab.
        key={chosen.key}
        news={isToldInList ? undefined : news}
        onNew={write}
      />
      {failure ? <Failure message={campaignErrorMessage(failure, unread)} onRetry={read} /> : null}
      <View ref={tabsPlace}>
        <SideRow>
          {tabs.map((tab) => (
            <Chip
              key={tab.key}
              message={tab.label}
              onPress={() => setChosen(tab)}
              selected={tab === chosen}
            />
          ))}
        </SideRow>
      </View>
      {chosen.key === 'campaigns' ? (
        <CampaignList campaigns={campaigns} onAnalytics={() => setChosen(tabs[1])} />
      ) : chosen.key === 'analytics' ? (
        value && <CampaignAnalytics items={value} />
      ) : (
        <MigratingCard back="Vai alle Campagne" onBack={() => setChosen(tabs[0])} title={chosen.label} />
      )}
      {isWriting ? (
        <AdCampaignWizard ctx={ctx} known={value} onClose={() => setWriting(false)} onCreated={created} />
      ) : null}
    </View>
  );
}

/**
 * Rounds for display only: 12.6 NB spent reads as 13.
 */
const whole = numberFormatter({ maximumFractionDigits: 0 });

type SummaryProps = { items?: readonly CampaignSummary[]; news?: CampaignNews; onNew(): void };

/**
 * Without items the totals are left out, so an unread list is not shown as zeros. An empty list
 * does get its totals.
 */
function Summary({ items, news, onNew }: SummaryProps) {
  return (
    <Card title="Campagne Pubblicitarie">
      <Text message="Raggiungi nuovi clienti con campagne AI-powered" style={prose} />
      <Button message="Nuova Campagna" onPress={onNew} />
      <Notice kind={news?.kind} message={news?.text ?? ''} />
      {items ? <Totals items={items} /> : null}
    </Card>
  );
}

function Totals({ items }: { items: readonly CampaignSummary[] }) {
  const { active, impressions, clicks, conversions, spentNb } = campaignStats(items);
  return (
    <View style={styles.figures}>
      <Metric big icon="Megaphone" label="Campagne Attive" value={String(active)} />
      <Metric big icon="Eye" label="Impressioni" value={whole(impressions)} />
      <Metric big icon="Activity" label="Click" value={whole(clicks)} />
      <Metric big icon="ShoppingCart" label="Conversioni" value={String(conversions)} />
      <Metric big icon="Coins" label="Spesa Totale" value={`${whole(spentNb)} NB`} />
    </View>
  );
}

type ListProps = { campaigns: Campaigns; onAnalytics(): void };

/**
 * undefined and empty differ here: “Nessuna Campagna Ancora” needs a list that was read and has
 * length 0, while the export button is off in both cases.
 */
function CampaignList({ campaigns, onAnalytics }: ListProps) {
  const { value, news, tell } = campaigns;
  return (
    <>
      <Button
        disabled={!value?.length}
        kind="quiet"
        message="Esporta Report"
        onPress={() =>
          tell({
            text: 'Esportazione del report in arrivo: i dati restano consultabili qui.',
            kind: 'info',
            about: 'report',
          })
        }
      />
      <Notice kind={news?.kind} message={news?.about === 'report' ? news.text : ''} />
      {value?.length === 0 ? (
        <Card title="Nessuna Campagna Ancora">
          <Text
            message="Crea la tua prima campagna pubblicitaria per raggiungere nuovi clienti!"
            style={prose}
          />
        </Card>
      ) : null}
      <LongList items={value ?? []} rowHeight={340}>
        {(campaign) => (
          <CampaignCard
            campaign={campaign}
            campaigns={campaigns}
            key={campaign.id}
            onAnalytics={onAnalytics}
          />
        )}
      </LongList>
    </>
  );
}

const styles = StyleSheet.create({
  panel: { gap: space.m },
  waiting: { alignItems: 'center' },
  figures: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
});
