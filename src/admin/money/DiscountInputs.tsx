import { toggleChoice } from '#/core/toggleChoice';
import { Chip } from '#/ui/Chip';
import { View } from '#/ui/kit';
import { Choices, StoreChoices, Typed } from './formParts';
import { type DiscountForm, discountCategories } from './promotionForms';
import type { PromotionStore } from './promotions';

type Props = {
  form: DiscountForm;
  stores: PromotionStore[];
  onChange(change: Partial<DiscountForm>): void;
};

const types = [
  { key: 'percentage', label: 'Percentuale' },
  { key: 'fixed', label: 'Importo fisso' },
] as const;

export function DiscountInputs({ form, stores, onChange }: Props) {
  const { discountType, categories, merchantIds, active } = form;
  const isPercentage = discountType === 'percentage';
  const typed = (field: TextField) => ({
    text: form[field],
    onChange: (text: string) => onChange({ [field]: text }),
  });
  return (
    <>
      <Typed caption="Codice" maxLength={40} {...typed('code')} />
      <Typed caption="Titolo" maxLength={160} {...typed('title')} />
      <Typed caption="Descrizione" maxLength={1000} multiline {...typed('description')} />
      <Choices
        choices={types}
        chosen={[discountType]}
        onPress={(key) => onChange({ discountType: key as DiscountForm['discountType'] })}
      />
      <Typed
        caption={isPercentage ? 'Sconto %' : 'Sconto €'}
        keyboardType="decimal-pad"
        {...typed('value')}
      />
      {isPercentage ? (
        <Typed
          caption="Sconto massimo € (facoltativo)"
          keyboardType="decimal-pad"
          {...typed('maxDiscount')}
        />
      ) : null}
      <Typed caption="Ordine minimo €" keyboardType="decimal-pad" {...typed('minOrder')} />
      <Typed caption="Inizio (AAAA-MM-GG)" maxLength={10} {...typed('startDate')} />
      <Typed caption="Fine (AAAA-MM-GG)" maxLength={10} {...typed('endDate')} />
      <Choices
        caption="Categorie (nessuna = tutte)"
        choices={discountCategories}
        chosen={categories}
        onPress={(key) => onChange({ categories: toggleChoice(categories, key) })}
      />
      <StoreChoices
        caption="Punti vendita (nessuno = tutti)"
        chosen={merchantIds}
        onPress={(id) => onChange({ merchantIds: toggleChoice(merchantIds, id) })}
        stores={stores}
      />
      <Typed caption="Utilizzi massimi (facoltativo)" keyboardType="number-pad" {...typed('maxUses')} />
      <Typed caption="Utilizzi per utente" keyboardType="number-pad" {...typed('maxUsesPerUser')} />
      <View style={{ flexDirection: 'row' }}>
        <Chip
          message={active ? 'Attivo' : 'Disattivo'}
          onPress={() => onChange({ active: !active })}
          selected={active}
        />
      </View>
    </>
  );
}

/** What is typed letter by letter. */
type TextField = Exclude<keyof DiscountForm, 'discountType' | 'categories' | 'merchantIds' | 'active'>;
