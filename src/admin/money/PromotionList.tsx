import type { ReactNode } from 'react';
import { grouped, money } from '#/core/formats/money';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Button } from '#/ui/Button';
import { Card } from '#/ui/Card';
import { StyleSheet, Text, View } from '#/ui/kit';
import { LongList } from '#/ui/LongList';
import { TextLink } from '#/ui/TextLink';
import { colours, font, prose, smallPrint, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { Badge } from '../Badge';
import type { Discount, Sponsorship } from './promotionForms';
import type { PromotionList as Promoted, PromotionKind } from './promotions';
import type { PromotionRecord, Promotions } from './usePromotions';

type Props = { kind: PromotionKind; list: Promoted; promotions: Promotions };

/** The promotions of one kind, and the way to a new one. */
export function PromotionList({ kind, list, promotions }: Props) {
  const { discounts, sponsorships, truncated } = list;
  const isDiscounts = kind === 'discount';
  const isEmpty = (isDiscounts ? discounts : sponsorships).length === 0;
  return (
    <>
      <TextLink
        message={isDiscounts ? '+ Nuovo codice sconto' : '+ Nuova sponsorizzazione'}
        onPress={() => promotions.begin(kind)}
      />
      {isEmpty ? (
        <Card>
          <Text message={isDiscounts ? 'Nessun codice sconto' : 'Nessuna sponsorizzazione'} style={prose} />
        </Card>
      ) : null}
      {isDiscounts ? (
        <LongList items={discounts} rowHeight={200}>
          {(discount) => <DiscountCard discount={discount} key={discount.id} promotions={promotions} />}
        </LongList>
      ) : (
        <LongList items={sponsorships} rowHeight={200}>
          {(sponsorship) => (
            <SponsorshipCard key={sponsorship.id} promotions={promotions} sponsorship={sponsorship} />
          )}
        </LongList>
      )}
      {truncated ? <Text message="Mostrati i primi 200 elementi." style={smallPrint} /> : null}
    </>
  );
}

function DiscountCard({ discount, promotions }: { discount: Discount; promotions: Promotions }) {
  const { t } = useAppPreferences();
  const { code, title, active } = discount;
  return (
    <PromotionCard
      name={code}
      promotion={{ kind: 'discount', record: discount }}
      promotions={promotions}
      state={active ? 'Attivo' : 'Disattivo'}
    >
      <Written style={prose}>{title}</Written>
      <Written style={smallPrint}>{termsOf(discount, t)}</Written>
    </PromotionCard>
  );
}

/** What a discount gives, from which order on, when and how often, on one line. */
function termsOf(discount: Discount, t: (text: string) => string): string {
  const { discountType, percent, fixedMinor, minOrderMinor, startDate, endDate, usesCount, maxUses } =
    discount;
  const terms = [discountType === 'percentage' ? `${percent}%` : money(fixedMinor ?? 0)];
  if (minOrderMinor) terms.push(`${t('min')} ${money(minOrderMinor)}`);
  if (startDate || endDate) terms.push(`${startDate ?? '…'} → ${endDate ?? '…'}`);
  terms.push(`${t('usi')} ${usesCount}${maxUses ? `/${maxUses}` : ''}`);
  return terms.join(' · ');
}

type SponsorshipProps = { sponsorship: Sponsorship; promotions: Promotions };

function SponsorshipCard({ sponsorship, promotions }: SponsorshipProps) {
  const { merchantName, promoText, active } = sponsorship;
  return (
    <PromotionCard
      name={merchantName}
      promotion={{ kind: 'sponsorship', record: sponsorship }}
      promotions={promotions}
      state={active ? 'Attiva (sponsorizzazione)' : 'Disattiva (sponsorizzazione)'}
    >
      <SponsorshipTerms sponsorship={sponsorship} />
      {promoText ? <Written style={prose}>{promoText}</Written> : null}
    </PromotionCard>
  );
}

/** What a store bought, and for when: it may have several. */
export function SponsorshipTerms({ sponsorship }: { sponsorship: Sponsorship }) {
  const { tier, nbPurchased, priority, startDate, endDate, views, clicks } = sponsorship;
  return (
    <>
      <Text
        message="{tier} · {points} NB · priorità {priority}"
        style={prose}
        values={{ tier: tier.toUpperCase(), points: grouped(nbPurchased), priority }}
      />
      <Text
        message="{start} → {end} · {views} viste · {clicks} clic"
        style={smallPrint}
        values={{ start: startDate, end: endDate, views, clicks }}
      />
    </>
  );
}

type CardProps = {
  name: string;
  state: string;
  promotion: PromotionRecord;
  promotions: Promotions;
  children: ReactNode;
};

function PromotionCard({ name, state, promotion, promotions, children }: CardProps) {
  const { busy, open, toggle, askToArchive } = promotions;
  const { active } = promotion.record;
  const actions = [
    { message: 'Modifica', kind: 'quiet', act: open, off: busy },
    { message: active ? 'Disattiva' : 'Attiva', kind: 'quiet', act: toggle, off: busy },
    { message: 'Archivia', kind: 'quietDanger', act: askToArchive, off: busy },
  ] as const;
  return (
    <View style={styles.entry}>
      <Card>
        <View style={styles.line}>
          <Written style={styles.name}>{name}</Written>
          <Badge kind={active ? 'good' : 'plain'} message={state} />
        </View>
        {children}
        <View style={styles.buttons}>
          {actions.map(({ message, kind, act, off }) => (
            <View key={message} style={styles.button}>
              <Button disabled={off} kind={kind} message={message} onPress={() => act(promotion)} />
            </View>
          ))}
        </View>
      </Card>
    </View>
  );
}

const styles = StyleSheet.create({
  entry: { paddingBottom: space.m },
  line: { alignItems: 'center', flexDirection: 'row', gap: space.s, justifyContent: 'space-between' },
  name: { color: colours.text, flexShrink: 1, fontSize: font.strong, fontWeight: '700' },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  button: { flexGrow: 1 },
});
