import { type ReactNode, useState } from 'react';
import type { GetToken } from '#/core/requests/exchange';
import { useReading } from '#/core/screen/useReading';
import { counted } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { ActivityIndicator, Image, Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { PointsNotice } from '#/ui/PointsNotice';
import { TextLink } from '#/ui/TextLink';
import { colours } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { InkIcon, ShopIcon } from '../look/ShopIcon';
import { shopColors, shopTones } from '../look/shopColors';
import type { ShopIconName } from '../look/shopIconPaths';
import { shopCard, shopStyles } from '../look/shopStyles';
import {
  type PVOrderSummaryView,
  pvEuro,
  pvPoints,
  pvStockCoverage,
  readPVOrderSummary,
  type StockCoverage,
} from './storeDay';

type Question = {
  origin: string;
  getToken: GetToken;
  actorId: string;
  storeId: string;
  merchantId?: string;
  /** Nothing is asked for now. */
  paused?: boolean;
  /** Each new text reads the summary again. */
  refreshKey?: string;
};

type Actions = {
  /** Buys points. */
  onStock?(): void;
  onOpenOrders?(): void;
  onSwitchPV?(): void;
  /** The store's place among the user's own, like "2/3". */
  pvPosition?: string;
};

/** What the summary fills on most phones, kept free for the first one. */
const usualHeight = 558;

/** A store's day at a glance: its stock of points, what it took, and what is left to do. */
export function PVOrderSummary(props: Question & Actions) {
  const { origin, getToken, actorId, storeId, merchantId, paused = false, refreshKey } = props;
  const {
    value: summary,
    failure,
    read,
  } = useReading({
    about: [origin, actorId, storeId, merchantId, refreshKey, paused],
    read: (signal) => readPVOrderSummary(origin, getToken, { actorId, storeId, merchantId }, signal),
    enabled: !paused,
    // What the till sells changes the day's figures too.
    every: 300_000,
  });
  const [height, setHeight] = useState(usualHeight);
  if (failure) {
    return (
      <View style={[styles.card, styles.failed]}>
        <Text message="Riepilogo del punto vendita non disponibile" style={shopStyles.description} />
        <TextLink accessibilityMessage="Riprova riepilogo PV" message="Riprova" onPress={read} />
      </View>
    );
  }
  if (!summary) {
    return (
      // As high as the figures that it stands for, so that the history below stays where it is.
      <View style={[styles.card, styles.loading, { height }]}>
        <ActivityIndicator
          accessibilityMessage="Aggiornamento riepilogo PV"
          color={shopColors.red}
          size="large"
        />
      </View>
    );
  }
  return (
    <View onLayout={({ nativeEvent }) => setHeight(nativeEvent.layout.height)} style={styles.summary}>
      <Stock {...props} summary={summary} />
      <PointsNotice />
      <Today onOpenOrders={props.onOpenOrders} summary={summary} />
    </View>
  );
}

/** The number before " giorni di scorta", which is no part of the text that gets translated. */
const daysInFront = /^(~\S+)/;

const tones: Record<StockCoverage['tone'], string> = {
  neutral: '#969ca8',
  critical: '#ed1044',
  low: '#ff810b',
  medium: '#f5bc39',
  good: '#40c69c',
};

type StockProps = Actions & { summary: PVOrderSummaryView };

function Stock({ summary, onStock, onSwitchPV, pvPosition }: StockProps) {
  const { t } = useAppPreferences();
  const { name, imageUrl, stockPoints, stockReconciled, forecast } = summary;
  const coverage = pvStockCoverage(stockPoints, forecast.issuedPoints, forecast.daysSpanned);
  const parts = coverage.label.split(daysInFront);
  const lasts = parts
    .map((part) => t(part.trim()))
    .join(' ')
    .trim();
  return (
    <View style={styles.card}>
      <View style={styles.row}>
        <Logo address={imageUrl} key={imageUrl} />
        <Written numberOfLines={1} style={styles.name}>
          {name}
        </Written>
        {onSwitchPV ? (
          <Pressable
            accessibilityMessage="Cambia punto vendita"
            accessibilityRole="button"
            onPress={onSwitchPV}
            style={styles.switch}
          >
            <Text style={styles.switchText}>{['⇄ ', pvPosition ?? '']}</Text>
          </Pressable>
        ) : null}
      </View>
      <View style={styles.tiles}>
        <Pressable
          accessibilityMessage="Scorta Nubix del negozio"
          accessibilityRole={onStock ? 'button' : 'text'}
          accessibilityState={{ disabled: !onStock }}
          accessibilityValue={{ text: `${pvEuro(stockPoints)}, ${pvPoints(stockPoints)} NB, ${lasts}` }}
          disabled={!onStock}
          onPress={onStock}
          style={[styles.tile, styles.stock]}
        >
          <InkIcon name="coins" size={20} />
          <View style={styles.figures}>
            <View style={styles.row}>
              <View style={[styles.dot, { backgroundColor: tones[coverage.tone] }]} />
              <Text adjustsFontSizeToFit minimumFontScale={0.65} numberOfLines={1} style={styles.stockValue}>
                {pvEuro(stockPoints)}
              </Text>
            </View>
            <Text style={styles.small}>{[pvPoints(stockPoints), ' NB · ', ...parts]}</Text>
          </View>
          {onStock ? <InkIcon name="plus" size={20} /> : null}
        </Pressable>
        <LastMovement points={summary.lastMovement?.points} />
      </View>
      {stockReconciled ? null : (
        <Warning text="Scorta da verificare: il saldo non coincide con i movimenti registrati." />
      )}
    </View>
  );
}

function Logo({ address }: { address: string | null }) {
  const [failed, setFailed] = useState(false);
  if (address && !failed) {
    return <Image onError={() => setFailed(true)} source={{ uri: address }} style={styles.logo} />;
  }
  return (
    <View style={[styles.logo, styles.noLogo]}>
      <ShopIcon color={shopColors.red} name="box" size={24} />
    </View>
  );
}

function LastMovement({ points = '0' }: { points?: string }) {
  // Too large for a number to be exact, but its sign is right.
  const isGain = Number(points) > 0;
  if (Number(points) === 0) return null;
  return (
    <View style={[styles.tile, styles.movement]}>
      <Text message="ULTIMO MOVIMENTO" style={styles.small} />
      <Text
        adjustsFontSizeToFit
        minimumFontScale={0.65}
        numberOfLines={1}
        style={[styles.value, { color: isGain ? '#40c69c' : shopColors.red }]}
      >
        {[isGain ? '+' : '', pvEuro(points)]}
      </Text>
    </View>
  );
}

function Today({ summary, onOpenOrders }: { summary: PVOrderSummaryView; onOpenOrders?(): void }) {
  const { t } = useAppPreferences();
  const { today, alerts } = summary;
  return (
    <View style={styles.card}>
      <View style={styles.row}>
        <Text accessibilityRole="header" message="Oggi" style={styles.name} />
        {onOpenOrders ? (
          <TextLink
            accessibilityMessage="Apri ordini del negozio"
            message="Ordini ›"
            onPress={onOpenOrders}
          />
        ) : null}
      </View>
      <View style={styles.tiles}>
        <Figure color="#40c69c" icon="coins" label="Incasso" value={pvEuro(today.revenueMinor)} />
        <Figure color="#63a2ee" icon="box" label="Ordini" value={String(today.orders)} />
        <Figure
          color={colours.violet}
          icon="chart"
          label="Scontrino medio"
          value={pvEuro(today.averageMinor)}
        />
      </View>
      <View style={styles.tiles}>
        <Points arrow="↗" color="#40c69c" points={today.nbIssued} word="Erogati" />
        <Points arrow="↘" color="#f5bc39" points={today.nbUsed} word="Utilizzati" />
      </View>
      {alerts.unpaidCompleted > 0 ? (
        <Warning
          text={counted(t, '{count} ordini completati da incassare · {amount}', alerts.unpaidCompleted, {
            amount: pvEuro(alerts.unpaidMinor),
          })}
        />
      ) : null}
      {alerts.pointsToVerify > 0 ? <Warning text={toVerify(alerts.pointsToVerify)} /> : null}
      <Text message="Incasso e media di oggi: ordini completati e pagati." style={styles.small} />
    </View>
  );
}

function toVerify(count: number) {
  if (count === 1) return '1 ordine pagato · punti da verificare';
  return [count, ' ordini pagati · punti da verificare'];
}

type FigureProps = { icon: ShopIconName; color: string; value: string; label: string };

function Figure({ icon, color, value, label }: FigureProps) {
  return (
    <View accessible style={[styles.tile, { backgroundColor: `${color}1c` }]}>
      <InkIcon color={color} name={icon} size={20} />
      <Text adjustsFontSizeToFit minimumFontScale={0.65} numberOfLines={1} style={styles.value}>
        {value}
      </Text>
      <Text message={label} style={[styles.small, styles.label]} />
    </View>
  );
}

type PointsProps = { arrow: string; color: string; points: string; word: string };

function Points({ arrow, color, points, word }: PointsProps) {
  return (
    <View style={styles.tile}>
      <Text adjustsFontSizeToFit minimumFontScale={0.65} numberOfLines={1} style={styles.value}>
        <Text style={{ color }}>{arrow}</Text>
        {[' ', pvEuro(points)]}
      </Text>
      <Text style={styles.small}>{[pvPoints(points), ' NB · ', word]}</Text>
    </View>
  );
}

/** Not spoken as it comes: each step of an order reads the day again, and most warnings are old. */
function Warning({ text }: { text: ReactNode }) {
  return (
    <Text accessibilityLiveRegion="none" accessibilityRole="alert" style={styles.warning}>
      {text}
    </Text>
  );
}

const styles = StyleSheet.create({
  summary: { gap: 14 },
  card: {
    ...shopCard,
    borderRadius: 20,
    gap: 12,
    padding: 14,
  },
  loading: { alignItems: 'center', justifyContent: 'center' },
  failed: { alignItems: 'center', flexDirection: 'row', justifyContent: 'space-between' },
  row: { alignItems: 'center', flexDirection: 'row', gap: 10 },
  name: { color: shopColors.text, flex: 1, fontSize: 18, fontWeight: '800' },
  logo: { backgroundColor: shopTones.inner, borderRadius: 12, height: 44, width: 44 },
  noLogo: { alignItems: 'center', backgroundColor: '#3e1723', justifyContent: 'center' },
  switch: {
    borderColor: shopColors.border,
    borderRadius: 999,
    borderWidth: 1,
    justifyContent: 'center',
    minHeight: 44,
    paddingHorizontal: 14,
  },
  switchText: { color: shopColors.text, fontSize: 15, fontWeight: '700' },
  tiles: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  tile: { backgroundColor: shopTones.inner, borderRadius: 14, flex: 1, gap: 4, minWidth: 90, padding: 10 },
  movement: { minWidth: 112 },
  stock: { alignItems: 'center', flexBasis: 170, flexDirection: 'row', gap: 10 },
  figures: { flex: 1, gap: 2 },
  dot: { borderRadius: 5, height: 10, width: 10 },
  stockValue: {
    color: shopColors.text,
    flex: 1,
    fontSize: 18,
    fontVariant: ['tabular-nums'],
    fontWeight: '900',
  },
  value: { color: shopColors.text, fontSize: 17, fontVariant: ['tabular-nums'], fontWeight: '800' },
  small: { color: shopColors.muted, fontSize: 12, fontVariant: ['tabular-nums'], lineHeight: 17 },
  label: { fontSize: 11 },
  warning: { color: '#f5bc39', fontSize: 14, fontWeight: '700', lineHeight: 20 },
});
