import { useState } from 'react';
import { Card } from '#/ui/Card';
import { InSight, Outcome } from '#/ui/InSight';
import { StyleSheet, Text, View } from '#/ui/kit';
import { backLevel, useNativeBack } from '#/ui/NativeBack';
import { ReadingView } from '#/ui/ReadingView';
import { SectionHead } from '#/ui/SectionHead';
import { Tabs } from '#/ui/Tabs';
import { prose, smallPrint, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { ReasonForm } from '../ReasonForm';
import type { Account } from '../useToolReading';
import { PromotionEditor } from './PromotionEditor';
import { PromotionList, SponsorshipTerms } from './PromotionList';
import { type PromotionKind, promotionsMessage } from './promotions';
import { type Promotions, usePromotions } from './usePromotions';

const tabs = [
  { key: 'discount', label: 'Sconti' },
  { key: 'sponsorship', label: 'Sponsorizzazioni' },
] as const;

/** The circuit's discount codes, and the stores that pay to be seen first. */
export function PromotionsAdmin(account: Account) {
  const promotions = usePromotions(account);
  const [kind, setKind] = useState<PromotionKind>('discount');
  const { reading, draft } = promotions;
  useNativeBack(draft !== undefined, promotions.cancel, backLevel.page);
  return (
    <View style={styles.tool}>
      <SectionHead busy={reading.loading} onRead={reading.read} title="Promozioni" />
      <Text message="Codici sconto e sponsorizzazioni dei punti vendita." style={prose} />
      <Text
        message="Nota: in Nubix i codici non venivano applicati al pagamento e le sponsorizzazioni non comparivano nella home cliente. Qui si gestiscono gli stessi dati, senza simulare effetti che l’originale non aveva."
        style={smallPrint}
      />
      <Tabs chosen={kind} onChoose={setKind} tabs={tabs} />
      <Outcome {...promotions.outcome} />
      <Archiving promotions={promotions} />
      <ReadingView message={promotionsMessage} reading={reading}>
        {(list) =>
          draft ? (
            <InSight key={draft.id ?? draft.kind}>
              <PromotionEditor draft={draft} promotions={promotions} stores={list.merchants} />
            </InSight>
          ) : (
            <PromotionList kind={kind} list={list} promotions={promotions} />
          )
        }
      </ReadingView>
    </View>
  );
}

function Archiving({ promotions: { target, busy, archive, keep } }: { promotions: Promotions }) {
  if (!target) return null;
  const { kind, record } = target;
  return (
    <InSight called={target} key={record.id}>
      <Card title="Archivia">
        <Written style={prose}>{kind === 'discount' ? record.code : record.merchantName}</Written>
        {kind === 'sponsorship' ? <SponsorshipTerms sponsorship={record} /> : null}
        <ReasonForm
          busy={busy}
          label="Motivo"
          message="Conferma archiviazione"
          onCancel={keep}
          onConfirm={(reason) => archive(target, reason)}
          placeholder="Motivo (almeno 5 caratteri)…"
          severe
        />
      </Card>
    </InSight>
  );
}

const styles = StyleSheet.create({ tool: { gap: space.m } });
