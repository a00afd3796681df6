import { type ReactNode, useState } from 'react';
import { folded } from '#/core/formats/folded';
import { Text, View } from '#/ui/kit';
import { SearchField } from '#/ui/SearchField';
import { smallPrint, space } from '#/ui/theme';

type Item = { id: string; name: string };

type Props<T extends Item> = {
  items: T[];
  /** Always among those shown. */
  chosen?: string | null;
  search?: string;
  children(shown: T[]): ReactNode;
};

const few = 12;

/** What to choose from. Of a large team only some show, and a search for the others: what follows stays near. */
export function SomeOf<T extends Item>({
  items,
  chosen,
  search: label = 'Cerca per nome…',
  children,
}: Props<T>) {
  const [search, setSearch] = useState('');
  if (items.length <= few) return children(items);

  const wanted = folded(search.trim());
  const found = items.filter(({ name }) => folded(name).includes(wanted));
  const first = new Set(found.slice(0, few).map(({ id }) => id));
  return (
    <View style={{ gap: space.s }}>
      <SearchField label={label} maxLength={200} onChange={setSearch} text={search} />
      {children(items.filter(({ id }) => first.has(id) || id === chosen))}
      {found.length === 0 ? <Text message="Nessun risultato" style={smallPrint} /> : null}
      {found.length > few ? (
        <Text
          message="Altri {count}: usa la ricerca."
          style={smallPrint}
          values={{ count: found.length - few }}
        />
      ) : null}
    </View>
  );
}
