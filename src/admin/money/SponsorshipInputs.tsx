import { Chip } from '#/ui/Chip';
import { View } from '#/ui/kit';
import { Choices, StoreChoices, Typed } from './formParts';
import { type SponsorshipForm, sponsorTiers } from './promotionForms';
import type { PromotionStore } from './promotions';

type Props = {
  form: SponsorshipForm;
  stores: PromotionStore[];
  onChange(change: Partial<SponsorshipForm>): void;
};

export function SponsorshipInputs({ form, stores, onChange }: Props) {
  const { merchantId, tier, active } = form;
  const typed = (field: Exclude<keyof SponsorshipForm, 'active'>) => ({
    text: form[field],
    onChange: (text: string) => onChange({ [field]: text }),
  });
  return (
    <>
      <StoreChoices
        caption="Punto vendita"
        chosen={[merchantId]}
        onPress={(id) => onChange({ merchantId: id })}
        stores={stores}
      />
      <Choices
        caption="Livello"
        choices={sponsorTiers}
        chosen={[tier]}
        onPress={(key) => onChange({ tier: key })}
      />
      <Typed caption="NB acquistati" keyboardType="number-pad" {...typed('nbPurchased')} />
      <Typed caption="Inizio (AAAA-MM-GG)" maxLength={10} {...typed('startDate')} />
      <Typed caption="Fine (AAAA-MM-GG)" maxLength={10} {...typed('endDate')} />
      <Typed caption="Priorità (0-1000)" keyboardType="number-pad" {...typed('priority')} />
      <Typed caption="Testo promozionale" maxLength={500} multiline {...typed('promoText')} />
      <Typed caption="Banner (https)" maxLength={2000} {...typed('bannerUrl')} />
      <View style={{ flexDirection: 'row' }}>
        <Chip
          message={active ? 'Attiva (sponsorizzazione)' : 'Disattiva (sponsorizzazione)'}
          onPress={() => onChange({ active: !active })}
          selected={active}
        />
      </View>
    </>
  );
}
