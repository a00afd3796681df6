import type { ComponentProps } from 'react';
import { ShopField } from '../look/ShopField';
import { type AddressField, mostCharacters } from './addressBook';

type Props = ComponentProps<typeof ShopField>;

const keyboards: Partial<Record<AddressField, Props>> = {
  name: { autoComplete: 'name' },
  street: { autoComplete: 'street-address' },
  postalCode: { autoComplete: 'postal-code', keyboardType: 'numbers-and-punctuation' },
  phone: { autoComplete: 'tel', keyboardType: 'phone-pad' },
  notes: { multiline: true },
};

/** The input of one field of an address, no longer than the field may be. */
export function AddressInput({ field, ...props }: Props & { field: AddressField }) {
  return <ShopField {...keyboards[field]} {...props} maxLength={mostCharacters[field]} />;
}
