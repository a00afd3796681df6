import type { WalletMovement } from '#/member/memberFormat';
import { Chip, type ChipLook } from '#/ui/Chip';
import { StyleSheet, View } from '#/ui/kit';
import { SearchField } from '#/ui/SearchField';
import { SideRow } from '#/ui/SideRow';
import { Tabs } from '#/ui/Tabs';
import { colours, font, quietGround, radius, solid, space } from '#/ui/theme';
import type { WalletFilter } from '../movementFilter';
import { walletCounts } from '../movementSums';
import { walletKindLabel } from '../movements';

type Props = {
  movements: readonly WalletMovement[];
  filter: WalletFilter;
  onChoose(choice: Partial<WalletFilter>): void;
};

type Choice<V extends string> = readonly [value: V, label: string];

const dates: Choice<WalletFilter['date']>[] = [
  ['all', 'Tutte le date'],
  ['today', 'Oggi'],
  ['week', 'Questa settimana'],
  ['month', 'Questo mese'],
];

const amounts: Choice<WalletFilter['amount']>[] = [
  ['all', 'Tutti gli importi'],
  ['small', 'Meno di 100 NB'],
  ['medium', '100–499 NB'],
  ['large', 'Da 500 NB'],
];

export function HistoryFilters({ movements, filter, onChoose }: Props) {
  const { all, received, spent } = walletCounts(movements);
  const kinds = [...new Set(movements.map(({ kind }) => kind))];
  return (
    <View style={styles.filters}>
      <SearchField
        label="Cerca transazioni"
        maxLength={100}
        onChange={(query) => onChoose({ query })}
        placeholder="Cerca persona, negozio, ordine o data"
        text={filter.query}
      />
      <Tabs
        chosen={filter.direction}
        onChoose={(direction) => onChoose({ direction })}
        tabs={[
          { key: 'all', label: 'Tutte', count: all },
          { key: 'received', label: 'Ricevuti', count: received },
          { key: 'spent', label: 'Spesi', count: spent },
        ]}
      />
      <Pills
        choices={[['all', 'Tutti i tipi'], ...kinds.map((kind) => [kind, walletKindLabel(kind)] as const)]}
        chosen={filter.kind}
        onChoose={(kind) => onChoose({ kind })}
      />
      <Pills choices={dates} chosen={filter.date} onChoose={(date) => onChoose({ date })} />
      <Pills choices={amounts} chosen={filter.amount} onChoose={(amount) => onChoose({ amount })} />
    </View>
  );
}

type PillsProps<V extends string> = {
  choices: readonly Choice<V>[];
  chosen: V;
  onChoose(value: V): void;
};

/** One line that scrolls sideways: what was found stays in sight. */
function Pills<V extends string>({ choices, chosen, onChoose }: PillsProps<V>) {
  return (
    <SideRow>
      {choices.map(([value, label]) => (
        <Chip
          key={value}
          look={pillLook}
          message={label}
          onPress={() => onChoose(value)}
          selected={value === chosen}
        />
      ))}
    </SideRow>
  );
}

const pillLook: ChipLook = {
  chip: {
    ...quietGround,
    borderRadius: radius.round,
    justifyContent: 'center',
    minHeight: 40,
    paddingHorizontal: 14,
  },
  text: { color: colours.muted, fontSize: font.small, fontWeight: '700' },
  chosen: { chip: solid(colours.accent), text: { color: '#fff' } },
  pressed: 0.8,
  off: 0.5,
};

const styles = StyleSheet.create({
  filters: { gap: space.m },
});
