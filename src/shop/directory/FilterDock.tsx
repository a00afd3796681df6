import { useState } from 'react';
import { Pressable, ScrollView, StyleSheet, Text, View } from '#/ui/kit';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours, font, radius, space } from '#/ui/theme';
import { ShopChip } from '../look/ShopChip';
import type { ShopStore } from '../service/shopContext';
import { directoryCities, shopCategories } from './search';
import type { Directory } from './useDirectory';

type Props = { directory: Directory; stores: readonly ShopStore[] };
type Option = { id: string; label: string };

/** The filters by category and town, which stay in reach below the list. */
export function FilterDock({ directory: { filters, filter }, stores }: Props) {
  const [open, setOpen] = useState<'category' | 'city'>();
  const options = {
    category: [
      { id: 'all', label: 'Tutte le categorie' },
      ...shopCategories.map(([id, label]) => ({ id, label })),
    ],
    city: [{ id: 'all', label: 'Tutte le città' }, ...directoryCities(stores)],
  };
  const button = (name: 'category' | 'city', title: string) => (
    <FilterButton
      chosen={filters[name]}
      isOpen={open === name}
      onPress={() => setOpen(open === name ? undefined : name)}
      options={options[name]}
      title={title}
    />
  );
  return (
    <View style={styles.dock}>
      {open ? (
        <ScrollView
          contentContainerStyle={styles.options}
          keyboardShouldPersistTaps="handled"
          style={styles.sheet}
        >
          {options[open].map(({ id, label }) => (
            <ShopChip
              key={id}
              label={label}
              onPress={() => {
                filter({ [open]: id });
                setOpen(undefined);
              }}
              selected={filters[open] === id}
            />
          ))}
        </ScrollView>
      ) : null}
      <View style={styles.buttons}>
        {button('category', 'Categoria')}
        {button('city', 'Città')}
      </View>
    </View>
  );
}

type FilterButtonProps = {
  title: string;
  options: Option[];
  chosen: string;
  isOpen: boolean;
  onPress(): void;
};

function FilterButton({ title, options, chosen, isOpen, onPress }: FilterButtonProps) {
  const isOn = chosen !== 'all';
  const label = (isOn && options.find(({ id }) => id === chosen)?.label) || title;
  return (
    <Pressable
      accessibilityMessage={label}
      accessibilityRole="button"
      accessibilityState={{ expanded: isOpen }}
      onPress={onPress}
      style={({ pressed }) => [styles.button, isOn && styles.on, pressed && styles.pressed]}
    >
      <Text message={label} numberOfLines={1} style={styles.buttonText} />
      <ShellIcon color={colours.text} name={isOpen ? 'ChevronUp' : 'ChevronDown'} size={18} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  dock: {
    backgroundColor: colours.ground,
    borderTopColor: colours.line,
    borderTopWidth: 1,
    gap: space.m,
    paddingHorizontal: space.l,
    paddingVertical: space.s,
  },
  sheet: { flexGrow: 0, maxHeight: 260 },
  options: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s, paddingTop: space.s },
  buttons: { flexDirection: 'row', gap: space.m },
  button: {
    alignItems: 'center',
    backgroundColor: colours.card,
    borderColor: colours.line,
    borderRadius: radius.medium,
    borderWidth: 1,
    flex: 1,
    flexDirection: 'row',
    gap: space.s,
    justifyContent: 'space-between',
    minHeight: 48,
    paddingHorizontal: space.l,
  },
  on: { backgroundColor: '#4a1024', borderColor: colours.accent },
  pressed: { opacity: 0.8 },
  buttonText: { color: colours.text, flexShrink: 1, fontSize: font.body, fontWeight: '700' },
});
