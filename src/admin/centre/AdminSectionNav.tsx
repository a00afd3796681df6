import { useState } from 'react';
import { IconButton } from '#/ui/IconButton';
import { useLeaving } from '#/ui/NativeBack';
import { SearchField } from '#/ui/SearchField';
import { colours } from '#/ui/theme';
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
  const leaving = useLeaving();
  const sought = text.trim();

  // Asked here already, so that whoever stays keeps what they sought.
  const emptying = (act: (what: string) => void) => (what: string) =>
    leaving(() => {
      setText('');
      act(what);
    });

  return (
    <>
      <SearchField
        autoCapitalize="none"
        autoCorrect={false}
        label="Ricerca universale amministrazione"
        maxLength={80}
        onChange={setText}
        placeholder="Cerca funzione, player, email o punto vendita…"
        text={text}
      >
        {text ? (
          <IconButton
            colour={colours.muted}
            icon="Close"
            message="Cancella ricerca"
            onPress={() => setText('')}
          />
        ) : null}
      </SearchField>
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
