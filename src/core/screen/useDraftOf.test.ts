import { act, renderHook } from '@testing-library/react-native';
import { useDraftOf } from './useDraftOf';

type Profile = { revision: number; phone: string; city: string };

const draftOf = ({ phone, city }: Profile) => ({ phone, city });

function open(first: Profile) {
  const { result, rerender } = renderHook((newest: Profile) => useDraftOf(newest, draftOf), {
    initialProps: first,
  });
  return {
    form: () => result.current,
    isReadAgain: rerender,
    type: (typed: Partial<Profile>) => act(() => result.current.change((now) => ({ ...now, ...typed }))),
    drop: () => act(() => result.current.drop()),
  };
}

const first = { revision: 3, phone: '111', city: 'Liège' };
const newer = { revision: 4, phone: '222', city: 'Liège' };

test('what was typed keeps the record that it was made from, until it is dropped', () => {
  const { form, isReadAgain, type, drop } = open(first);
  type({ city: 'Seraing' });
  isReadAgain(newer);
  expect(form()).toMatchObject({ draft: { phone: '111', city: 'Seraing' }, source: first });
  type({ city: 'Herstal' });
  expect(form()).toMatchObject({ draft: { phone: '111', city: 'Herstal' }, source: first });
  drop();
  expect(form()).toMatchObject({ draft: { phone: '222', city: 'Liège' }, source: newer });
});

test('an untouched form follows the newest record, also one that was changed back', () => {
  const { form, isReadAgain, type } = open(first);
  isReadAgain(newer);
  expect(form()).toMatchObject({ draft: { phone: '222' }, source: newer });
  type({ phone: '333' });
  isReadAgain(first);
  expect(form()).toMatchObject({ draft: { phone: '333' }, source: newer });
  type({ phone: '222' });
  expect(form()).toMatchObject({ draft: { phone: '111' }, source: first });
});

test('what was saved is no change any more: the next one is another person’s', () => {
  const { form, isReadAgain, type } = open(first);
  type({ phone: '222' });
  isReadAgain(newer);
  const next = { revision: 5, phone: '555', city: 'Liège' };
  isReadAgain(next);
  expect(form()).toMatchObject({ draft: { phone: '555' }, source: next });
});
