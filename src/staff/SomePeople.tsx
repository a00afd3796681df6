import { type ReactNode, useState } from 'react';
import { Text, View } from '#/ui/kit';
import { SearchField } from '#/ui/SearchField';
import { smallPrint, space } from '#/ui/theme';

type Person = { profileId: string; displayName: string };
type Props<P extends Person> = {
  people: P[];
  /** Always among those shown. */
  chosen?: string | null;
  children(shown: P[]): ReactNode;
};

const few = 12;

/** Whom to choose from. Of a large team only some show, and a search for the others: what follows stays near. */
export function SomePeople<P extends Person>({ people, chosen, children }: Props<P>) {
  const [search, setSearch] = useState('');
  if (people.length <= few) return children(people);

  const wanted = search.trim().toLocaleLowerCase();
  const found = people.filter(({ displayName }) => displayName.toLocaleLowerCase().includes(wanted));
  const isShown = new Set(found.slice(0, few).map(({ profileId }) => profileId));
  const shown = people.filter(({ profileId }) => isShown.has(profileId) || profileId === chosen);
  return (
    <View style={{ gap: space.s }}>
      <SearchField label="Cerca per nome…" maxLength={200} onChange={setSearch} text={search} />
      {children(shown)}
      {found.length === 0 ? <Text message="Nessuna persona trovata" style={smallPrint} /> : null}
      {found.length > few ? (
        <Text
          message="Altre {count}: cercale per nome."
          style={smallPrint}
          values={{ count: found.length - few }}
        />
      ) : null}
    </View>
  );
}
