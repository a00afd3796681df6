import { useState } from 'react';
import { IconButton } from '#/ui/IconButton';
import { StyleSheet, TextInput, View } from '#/ui/kit';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours, font, radius, space } from '#/ui/theme';
import { AreaTabs } from './AreaTabs';
import { AreaTools } from './AreaTools';
import type { AdminArea } from './catalogue';
import type { AdminBadges } from './overview';
import { SearchHits } from './SearchHits';

type Props = {
  area: AdminArea;
  /** The tool that is open. */
  activeId: string;
  badges: AdminBadges;
  onArea(area: AdminArea): void;
  onSelect(id: string): void;
  onPlayerSearch(text: string): void;
  onPvSearch(text: string): void;
};

export function AdminSectionNav({ area, activeId, badges, onArea, onSelect, ...searches }: Props) {
  const [text, setText] = useState('');
  const sought = text.trim();

  const emptying = (act: (what: string) => void) => (what: string) => {
    setText('');
    act(what);
  };

  return (
    <>
      <View style={styles.search}>
        <ShellIcon color={colours.muted} name="Search" size={18} />
        <TextInput
          accessibilityMessage="Ricerca universale amministrazione"
          autoCapitalize="none"
          autoCorrect={false}
          maxLength={80}
          onChangeText={setText}
          placeholderMessage="Cerca funzione, player, email o punto vendita…"
          style={styles.field}
          value={text}
        />
        {text ? (
          <IconButton
            colour={colours.muted}
            icon="Close"
            message="Cancella ricerca"
            onPress={() => setText('')}
          />
        ) : null}
      </View>
      {sought.length >= 2 ? (
        <SearchHits
          onPlayerSearch={emptying(searches.onPlayerSearch)}
          onPvSearch={emptying(searches.onPvSearch)}
          onSelect={emptying(onSelect)}
          text={sought}
        />
      ) : null}
      <AreaTabs badges={badges.area} chosen={area} onChoose={onArea} />
      <AreaTools activeId={activeId} area={area} badges={badges.item} onSelect={onSelect} />
    </>
  );
}

const styles = StyleSheet.create({
  search: {
    alignItems: 'center',
    backgroundColor: colours.raised,
    borderRadius: radius.medium,
    flexDirection: 'row',
    gap: space.s,
    minHeight: 48,
    paddingLeft: space.m,
  },
  field: { color: colours.text, flex: 1, fontSize: font.body, minHeight: 46 },
});
