/*
 * Opens a sheet on one store and shows its owner, its stock of points, the totals in and out, and
 * the movements behind them. The detail is read through the api handed in and goes from detailIn
 * to Detail, which draws a Movement for each entry. The sheet shows a spinner until there is
 * either a value or a failure.
 */
import type { AdminApi } from '#/core/requests/adminApi';
import { useReading } from '#/core/screen/useReading';
import { useAppPreferences } from '#/ui/AppPreferences';
import { StyleSheet, Text, View } from '#/ui/kit';
import { Notice } from '#/ui/Notice';
import { Sheet } from '#/ui/Sheet';
import { Spinner } from '#/ui/Spinner';
import { colours, font, prose, smallPrint, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import {
  detailIn,
  grouped,
  joined,
  movementTime,
  type PvAdminDetail,
  type PvStockMovement,
  stockMovementLabels,
} from './storeManagement';

type Props = { api: AdminApi; merchantId: string; name: string; onClose(): void };

/** The points of one store, and what moved them last. */
export function PvDetailAdmin({ api, merchantId, name, onClose }: Props) {
  // Both the api and the store are named in about, as the reading depends on them.
  const { value, failure } = useReading({
    about: [api, merchantId],
    read: async () => detailIn(await api.call({ action: 'detail', merchantId })),
  });
  return (
    <Sheet onClose={onClose} title={name} written>
      {value || failure ? null : <Spinner accessibilityMessage="Caricamento" />}
      {failure ? <Notice message="Dettaglio non disponibile. Riprova." /> : null}
      {value ? <Detail detail={value} /> : null}
    </Sheet>
  );
}

/**
 * The totals and the movements are separate parts of the reply, and the list may be shorter than
 * the total. With 120 entries and 50 movements, the closing line says that the last 50 are shown;
 * with 50 and 50 it is left out. Number() makes that comparison numeric even if the total arrives
 * as text.
 */
function Detail({ detail: { item, totals, movements } }: { detail: PvAdminDetail }) {
  return (
    <>
      <Written style={prose}>{joined(item.ownerName, item.ownerEmail)}</Written>
      <Text
        message="Stock: {stock} NB · Entrate {credits} · Uscite {debits} · {count} movimenti"
        style={styles.totals}
        values={{
          stock: grouped(item.stockPoints),
          credits: grouped(totals.credits),
          debits: grouped(totals.debits),
          count: Number(totals.entries),
        }}
      />
      {movements.map((movement) => (
        <Movement key={movement.id} movement={movement} />
      ))}
      {movements.length === 0 ? <Text message="Nessun movimento registrato." style={prose} /> : null}
      {Number(totals.entries) > movements.length ? (
        <Text
          message="Mostrati gli ultimi {count} movimenti."
          style={smallPrint}
          values={{ count: movements.length }}
        />
      ) : null}
    </>
  );
}

/**
 * Draws the movement's label, time and order on the left and its signed amount on the right. The
 * order part is left out when there is no reference.
 */
function Movement({ movement }: { movement: PvStockMovement }) {
  const { t } = useAppPreferences();
  const { kind, direction, points, createdAt, orderRef } = movement;
  // An unknown kind is shown as it came, so a new one still appears in the list. Object.hasOwn
  // keeps a kind such as 'constructor' from matching something every object inherits.
  const label = Object.hasOwn(stockMovementLabels, kind) ? t(stockMovementLabels[kind] as string) : kind;
  const isCredit = direction === 'credit';
  // The sign comes from the direction, not from points: 250 points show as "+250 NB" for a credit
  // and "−250 NB" for any other direction.
  const amount = `${isCredit ? '+' : '−'}${grouped(points)} NB`;
  return (
    <View style={styles.movement}>
      <View style={styles.words}>
        <Written style={styles.label}>{label}</Written>
        <Written style={smallPrint}>
          {joined(movementTime(createdAt), orderRef && `${t('ordine')} ${orderRef}`)}
        </Written>
      </View>
      <Written style={[styles.points, isCredit && styles.credit]}>{amount}</Written>
    </View>
  );
}

const styles = StyleSheet.create({
  totals: { color: colours.text, fontSize: font.body, lineHeight: 22 },
  movement: { alignItems: 'center', flexDirection: 'row', gap: space.m, minHeight: 44 },
  words: { flex: 1, gap: 2 },
  label: { color: colours.text, fontSize: font.body, fontWeight: '600' },
  points: { color: colours.text, fontSize: font.body, fontWeight: '700' },
  credit: { color: colours.good },
});
