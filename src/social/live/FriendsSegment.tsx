/*
 * Lists incoming friend requests with their two answers, then the friends with a button to write
 * to them, then one line naming those who have not answered yet. The lists come from the view
 * passed in, and answers go out through the shared social object, so nothing is kept here. The
 * headings for requests and the waiting line vanish when their lists are empty, while the friends'
 * heading stays and gets a hint beneath it.
 */
import type { ComponentProps } from 'react';
import { useAppPreferences } from '#/ui/AppPreferences';
import { IconButton } from '#/ui/IconButton';
import { StyleSheet, Text, View } from '#/ui/kit';
import { colours, font, quietGround, radius, smallPrint, space } from '#/ui/theme';
import type { FriendRequest, SocialView } from '../socialView';
import { NobodyYet, Person } from './Person';
import type { Social } from './useSocial';

type Props = { view: SocialView; social: Social; onOpenChat?(conversationId: string): void };

/** Who wants to be a friend, and who is one. */
export function FriendsSegment({ view, social, onOpenChat }: Props) {
  const { t } = useAppPreferences();
  const { incoming, friends, outgoing } = view;
  // An empty name falls back to the general word for a player, so the joined line has no gaps:
  // "Emma" and "" become "Emma, Giocatore" before translation.
  const names = outgoing.map(({ name }) => name || t('Giocatore')).join(', ');
  return (
    <View style={styles.all}>
      {incoming.length > 0 ? (
        <>
          <Text accessibilityRole="header" message="RICHIESTE DI AMICIZIA" style={styles.heading} />
          {incoming.map((request) => (
            <Request key={request.requestId} request={request} social={social} />
          ))}
        </>
      ) : null}
      <Text accessibilityRole="header" message="AMICI" style={styles.heading} />
      {friends.length === 0 ? (
        <NobodyYet message="Invita un giocatore dalla mappa per iniziare a chattare" />
      ) : null}
      {friends.map(({ memberId, name, conversationId }) => (
        <Person isFriend key={memberId} memberId={memberId} name={name}>
          <Sign
            disabled={!conversationId || !onOpenChat}
            icon="Chat"
            onPress={() => conversationId && onOpenChat?.(conversationId)}
            spoken={`${t('Scrivi a')} ${name}`}
          />
        </Person>
      ))}
      {outgoing.length > 0 ? (
        <Text message="In attesa di risposta: {names}" style={smallPrint} values={{ names }} />
      ) : null}
    </View>
  );
}

function Request({ request, social }: { request: FriendRequest; social: Social }) {
  const { t } = useAppPreferences();
  const { requestId, memberId, name } = request;
  // Both buttons send the same action and differ in accept alone. The request is identified by
  // requestId; memberId serves just the avatar. The buttons are disabled while social.isFree is
  // false.
  const answer = (accept: boolean) => social.act({ action: 'respondFriendRequest', requestId, accept });
  return (
    <Person isFriend={false} memberId={memberId} name={name}>
      <Sign
        colour={colours.good}
        disabled={!social.isFree}
        icon="Check"
        onPress={() => answer(true)}
        spoken={`${t('Accetta')} ${name}`}
      />
      <Sign
        colour={colours.danger}
        disabled={!social.isFree}
        icon="Close"
        onPress={() => answer(false)}
        spoken={`${t('Rifiuta')} ${name}`}
      />
    </Person>
  );
}

/**
 * The style stands after the spread, so it wins over a style handed in by a caller.
 */
const Sign = (button: ComponentProps<typeof IconButton>) => <IconButton {...button} style={styles.sign} />;

const styles = StyleSheet.create({
  all: { gap: space.s },
  heading: { color: colours.muted, fontSize: font.small, fontWeight: '800', letterSpacing: 0.5 },
  sign: { ...quietGround, borderRadius: radius.round },
});
