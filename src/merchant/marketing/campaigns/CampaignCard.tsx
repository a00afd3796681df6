/*
 * Shows one campaign as a card: its name and badges, a row of actions, its figures and a budget
 * bar. The campaign and the shared campaigns object come in as props, and presses in the action
 * row call back into that object. The busy id and the news belong to the whole list, so a card
 * compares them with its own id before it shows a spinner, a notice or locked buttons. Without
 * that comparison every card would report what happened to one.
 */
import { useJustChanged } from '#/core/screen/useJustChanged';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Button, type ButtonLook } from '#/ui/Button';
import { Card } from '#/ui/Card';
import { IconButton } from '#/ui/IconButton';
import { ActivityIndicator, Alert, StyleSheet, Text, View } from '#/ui/kit';
import { Notice } from '#/ui/Notice';
import { colours, font, quietGround, radius, smallPrint, solid, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { budgetOf, creationDay, rate, type StatusTone, statusTone } from './campaignFigures';
import type { CampaignSummary } from './campaignService';
import { Metric } from './Metric';
import type { Campaigns } from './useCampaigns';

type Props = {
  campaign: CampaignSummary;
  /**
   * Narrowed to what the card uses, so it cannot come to depend on how the list is read.
   */
  campaigns: Pick<Campaigns, 'busyId' | 'news' | 'tell' | 'turn' | 'duplicate' | 'remove'>;
  onAnalytics(): void;
};

/** A campaign: what it brought and cost, and what can be done with it. */
export function CampaignCard(props: Props) {
  const { t } = useAppPreferences();
  const { name, status, pricingModel, objective, createdAt, impressions, clicks, conversions } =
    props.campaign;
  const { news, busyId } = props.campaigns;
  // share goes straight into a percentage width, so it must be a percentage and not a fraction: 40
  // fills two fifths of the bar.
  const { spent, total, share } = budgetOf(props.campaign);
  // A status without an entry gives undefined, and the badge then shows the raw status as it came:
  // 'archived' would read “archived”.
  const statusName = statusNames.get(status);
  const spending = `${spent} / ${total} NB`;
  return (
    <View style={styles.place}>
      <Card>
        <View style={styles.head}>
          <Written accessibilityRole="header" numberOfLines={2} style={styles.name}>
            {name}
          </Written>
          <View style={[styles.badge, toneStyles[statusTone(status)]]}>
            {statusName ? (
              <Text message={statusName} style={styles.status} />
            ) : (
              <Written style={styles.status}>{status}</Written>
            )}
          </View>
          <View style={[styles.badge, styles.outlined]}>
            <Written style={styles.pricing}>{pricingModel}</Written>
          </View>
        </View>
        <Text
          message="Obiettivo: {objective} • Creata: {date}"
          style={smallPrint}
          values={{ objective: t(objective), date: creationDay(createdAt) }}
        />
        <Actions {...props} />
        {busyId === props.campaign.id ? <ActivityIndicator accessibilityMessage="Caricamento" /> : null}
        <Notice kind={news?.kind} message={news?.about === props.campaign.id ? news.text : ''} />
        <View style={styles.figures}>
          <Metric icon="Eye" label="Impressioni" value={String(impressions)} />
          <Metric icon="Activity" label="Click" value={String(clicks)} />
          <Metric icon="ShoppingCart" label="Conversioni" value={String(conversions)} />
          <Metric icon="TrendingUp" label="CTR" value={`${rate(clicks, impressions, '0.00')}%`} />
        </View>
        <View style={styles.budget}>
          <Text message="Budget:" style={smallPrint} />
          <Written style={styles.spent}>{spending}</Written>
        </View>
        <View style={styles.bar}>
          <View style={[styles.filled, { width: `${share}%` }]} />
        </View>
      </Card>
    </View>
  );
}

/**
 * Takes the same props as the card, so what the card gets also reaches the buttons.
 */
function Actions({ campaign, campaigns, onAnalytics }: Props) {
  const { id, name, status } = campaign;
  const { busyId, tell, turn, duplicate, remove } = campaigns;
  const { t } = useAppPreferences();
  // Everything other than 'active' gets the “Attiva” button, a draft as well as a paused campaign.
  // The press names the status that is wanted, 'paused' or 'active', instead of asking for a
  // switch.
  const isActive = status === 'active';
  // Locks copying, turning and deleting for this campaign alone; “Analytics” and “AI” stay open
  // meanwhile.
  const busy = busyId === id;
  // “Pausa” stands under the finger then, where “Attiva” was, or the other way round.
  const hasTurned = useJustChanged(isActive);

  // The press on the bin only asks. remove runs from the destructive button, which stays last in
  // the array; a test presses the last button to confirm. The name is passed without t, since it
  // is the merchant's own text.
  function askToDelete() {
    Alert.alert(t('Eliminare questa campagna?'), name, [
      { text: t('Annulla'), style: 'cancel' },
      { text: t('Elimina'), style: 'destructive', onPress: () => remove(campaign) },
    ]);
  }

  return (
    <View style={styles.actions}>
      <View style={styles.wide}>
        <Button look={look} message="Analytics" onPress={onAnalytics} />
      </View>
      <IconButton
        disabled={busy}
        icon="Copy"
        message="Duplica campagna"
        onPress={() => duplicate(campaign)}
        style={styles.icon}
      />
      <View style={styles.wide}>
        <Button
          disabled={busy || hasTurned}
          kind={isActive ? undefined : 'start'}
          look={look}
          message={isActive ? 'Pausa' : 'Attiva'}
          onPress={() => turn(campaign, isActive ? 'paused' : 'active')}
        />
      </View>
      <Button
        look={look}
        message="AI"
        onPress={() =>
          tell({ text: 'Ottimizzatore AI non ancora collegato su ZEFO.', kind: 'info', about: id })
        }
      />
      <IconButton
        colour={colours.danger}
        disabled={busy}
        icon="Trash"
        message="Elimina campagna"
        onPress={askToDelete}
        style={styles.icon}
      />
    </View>
  );
}

/**
 * The values are messages for Text, not finished labels. A status missing here is still shown, but
 * untranslated.
 */
const statusNames = new Map([
  ['active', 'ACTIVE'],
  ['paused', 'PAUSED'],
  ['completed', 'COMPLETED'],
  ['draft', 'DRAFT'],
  ['cancelled', 'CANCELLED'],
]);

/** Five of them share one line of a small phone. */
const look: ButtonLook<'start'> = {
  button: {
    alignItems: 'center',
    ...quietGround,
    borderRadius: radius.small,
    justifyContent: 'center',
    minHeight: 44,
    minWidth: 44,
    paddingHorizontal: space.xs,
  },
  text: { color: colours.text, fontSize: font.small, fontWeight: '700', textAlign: 'center' },
  kinds: { start: { button: solid('#15803d'), text: { color: '#ffffff' } } },
  pressed: 0.8,
  off: 0.5,
};

/**
 * The satisfies clause makes type checking fail when a StatusTone has no style here or a style has
 * no tone, while the exact keys stay known for the lookup in the badge.
 */
const toneStyles = StyleSheet.create({
  green: { backgroundColor: '#15803d' },
  amber: { backgroundColor: '#b45309' },
  blue: { backgroundColor: '#1d4ed8' },
  grey: { backgroundColor: '#64748b' },
} satisfies Record<StatusTone, object>);

/**
 * outlined must come after badge in the style array: its vertical padding of 2 replaces the 3, and
 * the border of 1 makes up the difference, so both badges are equally high. The bar hides its
 * overflow, which gives the square filled part round ends.
 */
const styles = StyleSheet.create({
  place: { paddingBottom: space.m },
  head: { alignItems: 'flex-start', flexDirection: 'row', gap: space.s },
  name: { color: colours.text, flex: 1, fontSize: font.strong, fontWeight: '800' },
  badge: { borderRadius: radius.round, paddingHorizontal: space.s, paddingVertical: 3 },
  status: { color: '#ffffff', fontSize: font.tiny, fontWeight: '800' },
  outlined: { borderColor: colours.line, borderWidth: 1, paddingVertical: 2 },
  pricing: { color: colours.muted, fontSize: font.tiny, fontWeight: '700' },
  actions: { flexDirection: 'row', flexWrap: 'wrap', gap: space.xs },
  wide: { flexGrow: 1 },
  icon: { ...quietGround, borderRadius: radius.small },
  figures: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  budget: { flexDirection: 'row', justifyContent: 'space-between' },
  spent: { color: colours.text, fontSize: font.small, fontWeight: '700' },
  bar: { backgroundColor: colours.groove, borderRadius: radius.round, height: 8, overflow: 'hidden' },
  filled: { backgroundColor: colours.accent, height: 8 },
});
