/*
 * Draws a search field with its button and, below them, what came of the search: a spinner, a
 * failure, a line that nobody was found, or one pressable row per member. The text and the answer
 * live in the state that is handed in, so the screen around it owns the search and clears it. The
 * button and the keyboard's search key both call onSearch; a press on a row hands the whole member
 * to onPick.
 */
import type { ReactNode } from 'react';
import { Button } from '#/ui/Button';
import { Field } from '#/ui/Field';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { Notice } from '#/ui/Notice';
import { usePageTop } from '#/ui/pageTop';
import { Spinner } from '#/ui/Spinner';
import { colours, font, prose, radius, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import type { GenealogyNode } from '../network/genealogy';
import type { MemberSearchState } from './useMemberSearch';

type Props = {
  state: MemberSearchState;
  /** What the field is for. */
  label: string;
  placeholder: string;
  /** What to say when nobody was found. */
  none: string;
  /**
   * Locks the button and the rows, but not the field, so the text can be corrected while an answer
   * is awaited.
   */
  busy: boolean;
  /** Who was picked before. */
  pickedId?: string;
  /** Whoever can't be picked here. */
  hiddenId?: string;
  onSearch(): void;
  onPick(member: GenealogyNode): void;
  /** What stands under a member's name. */
  children(member: GenealogyNode): ReactNode;
};

/** Looks for members, and lets one be picked. */
export function MemberSearch({ state, label, placeholder, none, busy, onSearch, ...props }: Props) {
  // A missing found draws neither rows nor the line for nobody; an empty list draws that line. An
  // earlier list stays in view during a new search, and then no spinner is shown.
  const { text, setText, found, failure } = state;
  // On a small phone the answer comes below the screen.
  const part = usePageTop(failure || found);
  return (
    <View ref={part} style={styles.search}>
      <Field
        accessibilityMessage={label}
        autoCapitalize="none"
        autoCorrect={false}
        maxLength={80}
        onChangeText={setText}
        onSubmitEditing={onSearch}
        placeholderMessage={placeholder}
        returnKeyType="search"
        value={text}
      />
      <Button disabled={busy} kind="quiet" message={busy ? 'Ricerca…' : 'Cerca'} onPress={onSearch} />
      {busy && !found ? <Spinner accessibilityMessage="Caricamento" /> : null}
      <Notice message={failure} />
      {found?.length === 0 ? <Text message={none} style={prose} /> : null}
      {found?.length ? <Found {...props} busy={busy} found={found} /> : null}
    </View>
  );
}

type FoundProps = Pick<Props, 'busy' | 'pickedId' | 'hiddenId' | 'onPick' | 'children'> & {
  found: GenealogyNode[];
};

function Found({ found, busy: disabled, pickedId, hiddenId, onPick, children }: FoundProps) {
  return found
    .filter(({ memberId }) => memberId !== hiddenId)
    .map((member) => (
      <Pressable
        accessibilityRole="button"
        accessibilityState={{ disabled, selected: member.memberId === pickedId }}
        disabled={disabled}
        key={member.memberId}
        onPress={() => onPick(member)}
        style={[styles.member, member.memberId === pickedId && styles.picked]}
      >
        <Written style={styles.name}>{member.name}</Written>
        <View>{children(member)}</View>
      </Pressable>
    ));
}

/**
 * Each row has a border in its own background colour, so picking one changes only that colour and
 * no row shifts.
 */
const styles = StyleSheet.create({
  search: { gap: space.m },
  member: {
    backgroundColor: colours.raised,
    borderColor: colours.raised,
    borderRadius: radius.medium,
    borderWidth: 2,
    gap: 2,
    minHeight: 52,
    paddingHorizontal: space.m,
    paddingVertical: space.s,
  },
  picked: { borderColor: colours.accent },
  name: { color: colours.text, fontSize: font.body, fontWeight: '700' },
});
