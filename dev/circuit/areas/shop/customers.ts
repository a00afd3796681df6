/*
 * Looks up members by part of a name, email, referral code or phone number. The store must be one
 * the person manages and the query at least two characters long before members are read. Each
 * member then becomes a row with a verdict, and the fitting rows are cut to a maximum.
 */
import type { Command } from '../../machine/commandArea';
import { need } from '../../machine/refusal';
import { membersOf } from '../../town/members';
import { managedShops } from './shops';

const most = 20;

/** The members that somebody on the phone may be, for whoever runs the store that they call. */
export function findCustomers({ person, body, circuit }: Command<{ storeId: string; query: string }>) {
  const { storeId, query } = body;
  need(
    managedShops(person, circuit).some(({ id }) => id === storeId),
    'SHOP_FORBIDDEN',
  );
  const wanted = query.trim().toLowerCase();
  need(wanted.length >= 2, 'INVALID_SEARCH');
  const digits = wanted.replace(/\D/g, '');
  const customers = membersOf(circuit).map(({ id, name, referralCode }) => {
    const account = circuit.people.find(({ memberId }) => memberId === id);
    const { phone, email = '' } = account ?? {};
    const row = { memberId: id, name, phone: phone ?? '', email };
    const words = [name, email, referralCode].join(' ').toLowerCase();
    // A leading zero is dropped so that 0470 is found inside 32470. A member without an account
    // has an empty phone and fails here.
    const hasNumber = digits.length >= 4 && row.phone.replace(/\D/g, '').includes(digits.replace(/^0/, ''));
    return { row, fits: words.includes(wanted) || hasNumber };
  });
  return {
    customers: customers
      .filter(({ fits }) => fits)
      .slice(0, most)
      .map(({ row }) => row),
  };
}
