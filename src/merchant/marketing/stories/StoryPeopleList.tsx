import { notificationDate } from '#/core/formats/notificationDate';
import type { GetToken } from '#/core/requests/exchange';
import { useReading } from '#/core/screen/useReading';
import { STORY_REACTION_EMOJI } from '#/home/stories/stories';
import { useAppPreferences } from '#/ui/AppPreferences';
import { MemberAvatar } from '#/ui/avatars/MemberAvatar';
import { StyleSheet, Text, View } from '#/ui/kit';
import { Spinner } from '#/ui/Spinner';
import { TextLink } from '#/ui/TextLink';
import { colours, font, prose, smallPrint, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { readStoryPeople, type StoryPerson } from './storyPeople';

type Access = { origin: string; getToken: GetToken };
type Props = Access & {
  actorId: string;
  storyId: string;
  /** Another number reads the lists again. */
  refreshKey: number;
};

export function StoryPeopleList({ origin, getToken, actorId, storyId, refreshKey }: Props) {
  const about = [origin, getToken, actorId, storyId] as const;
  const {
    value: people,
    failure,
    read,
  } = useReading({
    about,
    again: [refreshKey],
    read: () => readStoryPeople(...about),
    afterFailure: 'drop',
  });
  if (failure) return <TextLink message="Elenco non disponibile. Tocca per riprovare." onPress={read} />;
  if (!people) return <Spinner accessibilityMessage="Caricamento elenco" />;

  const { enabled, reactors, viewers } = people;
  if (!enabled) {
    return <Text message="Le reazioni non sono ancora attive per questo punto vendita." style={prose} />;
  }
  if (reactors.length + viewers.length === 0) {
    return <Text message="Nessuno ha ancora reagito o visto questa storia." style={prose} />;
  }
  return (
    <View style={styles.box}>
      <People getToken={getToken} heading="Hanno reagito" origin={origin} people={reactors} />
      <People getToken={getToken} heading="Hanno visto" origin={origin} people={viewers} />
    </View>
  );
}

function People({ heading, people, ...access }: Access & { heading: string; people: StoryPerson[] }) {
  if (people.length === 0) return null;
  return (
    <>
      <Text accessibilityRole="header" message={heading} style={styles.heading} />
      {people.map((person, place) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: two people may share a name and a moment, and have no id
        <Person key={`${person.memberId} ${place}`} person={person} {...access} />
      ))}
    </>
  );
}

function Person({ person, ...access }: Access & { person: StoryPerson }) {
  const { t } = useAppPreferences();
  const { memberId, name, at, reaction } = person;
  return (
    <View style={styles.person}>
      <MemberAvatar {...access} color="#374151" id={memberId} name={name} size={34} />
      <View style={styles.words}>
        <Written numberOfLines={1} style={styles.name}>
          {name}
        </Written>
        <Written style={smallPrint}>{notificationDate(at, t)}</Written>
      </View>
      {reaction ? (
        <Text accessibilityLabel={`${t('Reazione')} ${reaction}`} style={styles.emoji}>
          {STORY_REACTION_EMOJI[reaction]}
        </Text>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  box: { gap: space.s },
  heading: { color: colours.text, fontSize: font.body, fontWeight: '700' },
  person: { alignItems: 'center', flexDirection: 'row', gap: space.m, minHeight: 44 },
  words: { flex: 1 },
  name: { color: colours.text, fontSize: font.body, fontWeight: '600' },
  emoji: { fontSize: 22 },
});
