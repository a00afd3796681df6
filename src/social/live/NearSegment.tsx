/*
 * Lists the other people on the map by distance, each with a friend request or its state and a row
 * of meet-up offers. nearby works out the order from the view's players, and the panel uses the
 * same function for the count on its tab, so the two agree. Requests go through social.act and
 * offers through social.offerTo; each has its own condition for being allowed, so one can be
 * disabled while the other is not.
 */
import { useNow } from '#/core/screen/useNow';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Button } from '#/ui/Button';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { colours, font, quietGround, radius, smallPrint, space } from '#/ui/theme';
import { distanceLabel, distanceMeters } from '../distance';
import { ageLabel } from '../map/positionAge';
import { offerCosts, offerLabels, offerTo, offerTypes, spokenCost } from '../offers';
import type { Player, SocialView } from '../socialView';
import { NobodyYet, Person } from './Person';
import type { Social } from './useSocial';

/** The others on the map, the nearest first; without the member's own position nobody knows how far they are. */
export function nearby(players: Player[]): (Player & { meters: number | null })[] {
  // The member's own entry is the point to measure from. If it is missing, meters is null for
  // everybody, the comparison gives 0 throughout, and the stable sort keeps the order of the
  // players.
  const own = players.find(({ relation }) => relation === 'self');
  // The filter makes a new array, so the sort does not reorder the players held by the view. With
  // distances of 1200 and 350 the comparison gives 850, and the person at 350 comes first.
  return players
    .filter(({ relation }) => relation !== 'self')
    .map((player) => ({ ...player, meters: own ? distanceMeters(own, player) : null }))
    .sort((one, other) => (one.meters ?? 0) - (other.meters ?? 0));
}

export function NearSegment({ view, social }: { view: SocialView; social: Social }) {
  const people = nearby(view.players);
  // One moment is shared by all rows, so their ages are measured alike. The hook has to stay above
  // the early return, since hooks must run in the same order at each render.
  const now = useNow(30_000);
  if (people.length === 0) {
    return <NobodyYet message="Nessuno vicino a te al momento: apri la mappa per vedere chi è visibile" />;
  }
  return (
    <View style={styles.all}>
      {people.map((person) => (
        <Neighbour key={person.memberId} now={now} person={person} social={social} />
      ))}
      <Text
        message="Offri un incontro: i NB restano bloccati finché l’altra persona risponde e passano solo quando vi confermate entrambi."
        style={smallPrint}
      />
    </View>
  );
}

type NeighbourProps = { person: ReturnType<typeof nearby>[number]; now: number; social: Social };

function Neighbour({ person, now, social }: NeighbourProps) {
  const { t, preferences } = useAppPreferences();
  const { memberId, name, relation, meters, positionAt, requestPending } = person;
  const isFriend = relation === 'friend';
  // requestPending does not say who asked. A match among the incoming requests means that the
  // other person did; otherwise the pending request is shown as sent by the member.
  const hasAsked = social.reading.value?.incoming.some((request) => request.memberId === memberId);
  // Parts that are null are dropped before joining, so no stray separator remains. A friend 350
  // metres away gives "Amico · 350 m · " and then the age; with the distance unknown, the age
  // follows the first part directly.
  const note = [
    t(isFriend ? 'Amico' : 'Visibile a tutti'),
    meters === null ? null : distanceLabel(meters),
    ageLabel(positionAt, now, preferences.language),
  ];
  // The offerTo called for the label is the imported text function; the one called on press is
  // social.offerTo, which makes the offer.
  return (
    <View style={styles.card}>
      <Person
        isFriend={isFriend}
        memberId={memberId}
        name={name}
        note={note.filter((part) => part !== null).join(' · ')}
      >
        {isFriend ? null : requestPending ? (
          <Text message={hasAsked ? 'Richiesta ricevuta' : 'Richiesta inviata'} style={smallPrint} />
        ) : (
          <Button
            accessibilityLabel={`${t('Invia richiesta di amicizia a')} ${name}`}
            disabled={!social.isFree}
            kind="quiet"
            message="Aggiungi"
            onPress={() => social.act({ action: 'sendFriendRequest', receiverMemberId: memberId })}
          />
        )}
      </Person>
      <View style={styles.offers}>
        {offerTypes.map((type) => (
          <Pressable
            accessibilityLabel={offerTo(name, type, t)}
            accessibilityRole="button"
            accessibilityState={{ disabled: !social.canOffer }}
            accessibilityValue={{ text: spokenCost(type, t) }}
            disabled={!social.canOffer}
            key={type}
            onPress={() => social.offerTo(memberId, type)}
            style={[styles.offer, !social.canOffer && styles.off]}
          >
            <Text style={styles.offerText}>
              {t(offerLabels[type])} · {offerCosts[type]}
            </Text>
          </Pressable>
        ))}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  all: { gap: space.m },
  card: {
    borderColor: colours.line,
    borderRadius: radius.medium,
    borderWidth: 1,
    gap: space.s,
    padding: space.m,
  },
  offers: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  offer: {
    ...quietGround,
    borderRadius: radius.round,
    justifyContent: 'center',
    minHeight: 44,
    paddingHorizontal: space.m,
  },
  off: { opacity: 0.5 },
  offerText: { color: colours.text, fontSize: font.small, fontWeight: '600' },
});
