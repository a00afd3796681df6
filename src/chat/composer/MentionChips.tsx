import { filled } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Pressable, ScrollView, StyleSheet, Text } from '#/ui/kit';
import { colours, font, quietGround, radius, space } from '#/ui/theme';
import type { GroupContact } from '../groupRules';
import { insertMention, mentionCandidates, mentionQuery } from '../mentions';

type Props = { people: GroupContact[]; text: string; onText(text: string): void };

/** Whom the "@" that is being written may mean. */
export function MentionChips({ people, text, onText }: Props) {
  const { t } = useAppPreferences();
  const query = mentionQuery(text);
  const candidates = query === null ? [] : mentionCandidates(people, query, text);
  if (candidates.length === 0) return null;
  return (
    <ScrollView
      accessibilityLabel={t('Persone da menzionare')}
      contentContainerStyle={styles.row}
      horizontal
      keyboardShouldPersistTaps="always"
      showsHorizontalScrollIndicator={false}
      style={styles.rail}
    >
      {candidates.map(({ memberId, name }) => (
        <Pressable
          accessibilityLabel={filled(t('Menziona {name}'), { name })}
          accessibilityRole="button"
          key={memberId}
          onPress={() => onText(insertMention(text, name))}
          style={styles.chip}
        >
          <Text style={styles.name}>{`@${name}`}</Text>
        </Pressable>
      ))}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  rail: { flexGrow: 0 },
  row: { gap: space.s, paddingHorizontal: space.s },
  chip: {
    ...quietGround,
    borderRadius: radius.round,
    justifyContent: 'center',
    minHeight: 44,
    paddingHorizontal: space.l,
  },
  name: { color: colours.text, fontSize: font.body, fontWeight: '600' },
});
