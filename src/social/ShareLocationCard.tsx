/*
 * Draws a switch for sharing one's position and, while that is on, a list of who may see it. Both
 * controls end in one function that sends the whole wish, on or off together with the audience,
 * and then hands it to the parent through onChanged. What is drawn comes from the share property
 * and not from local state, so the switch moves when the parent passes a new share. A wish that
 * failed is kept here with its text, and shows until the share equals that wish or another change
 * begins.
 */
import { useState } from 'react';
import { errorText } from '#/core/requests/errorText';
import type { GetToken } from '#/core/requests/exchange';
import { useOneAction } from '#/core/screen/useOneAction';
import { useAppPreferences } from '#/ui/AppPreferences';
import { useInCard } from '#/ui/Card';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { Notice } from '#/ui/Notice';
import { ShellIcon } from '#/ui/ShellIcon';
import { SwitchRow } from '#/ui/SwitchRow';
import { tellElsewhere } from '#/ui/tellElsewhere';
import { colours, font, radius, smallPrint, space } from '#/ui/theme';
import { presenceFor } from './presence';
import { socialMessage } from './socialCommands';
import { type LocationShare, type Visibility, visibilities } from './socialView';

type Props = {
  origin: string;
  getToken: GetToken;
  /** The account whose sharing it is. */
  actorId: string;
  /**
   * Drawn as it comes: the card keeps no copy, so the parent must pass a new one after onChanged.
   */
  share: LocationShare;
  /** What came in place of a sound share. */
  note?: string;
  disabled?: boolean;
  /** Reads the share again. `now` is what it was changed to, and shows also where that fails. */
  onChanged(now?: Partial<LocationShare>): Promise<unknown>;
};

/** Lets the member share their position, and choose who sees it. It always shows what the service has. */
export function ShareLocationCard({ origin, getToken, actorId, share, note, onChanged, ...props }: Props) {
  const { t } = useAppPreferences();
  const { busy, run } = useOneAction();
  /** What was wished for in vain, as far as anybody knows. */
  const [refused, setRefused] = useState<Refused>();
  // Locks the switch and the audience list together, since either sends both values and a second
  // change would start from a share that is about to be replaced.
  const disabled = busy || props.disabled === true;

  // Takes both values although a tap alters one of them: the switch passes the opposite of
  // isSharing with the present audience, the list passes true with the new audience.
  const change = (isSharing: boolean, visibility: Visibility) =>
    run(async (leaving) => {
      // Cleared before sending, so that the text of an earlier try does not stand beside the
      // progress or success of this one.
      setRefused(undefined);
      try {
        // Awaited first: the new values reach onChanged as the share only when the service has
        // taken them. A failure skips to the catch, which asks for a plain reading instead.
        await presenceFor(origin, actorId, getToken).set(isSharing, visibility);
        // A rejection here lands in the catch as well, though the change was made. The text then
        // stays hidden as soon as the share shows the wished values.
        await onChanged({ isSharing, visibility });
      } catch (failure) {
        const text = shareMessage(failure);
        // Stored with the wish, to be compared later. Say sharing is off and turning it on for
        // everyone fails: if the next reading shows it on for everyone, the text goes; if it is
        // still off, the text stays.
        setRefused({ text, isSharing, visibility });
        // The notice is part of this card, so with the signal aborted the text is also handed on
        // to be told in another place.
        if (leaving.aborted) tellElsewhere(getToken, t, 'Condividi la mia posizione', text);
        // Without an answer it may have changed nevertheless.
        await onChanged();
      }
    });

  return (
    <View style={[styles.content, !useInCard() && styles.card]}>
      <View style={styles.head}>
        <ShellIcon color={colours.accentText} name="MapPin" size={22} />
        <View style={[styles.switch, disabled && styles.off]}>
          <SwitchRow
            disabled={disabled}
            hint="Visibile solo se attivi — disattivabile quando vuoi"
            label="Condividi la mia posizione"
            on={share.isSharing}
            onPress={() => void change(!share.isSharing, share.visibility)}
            spoken="Condividi la mia posizione"
          />
        </View>
      </View>
      {share.isSharing ? (
        <Audience
          chosen={share.visibility}
          disabled={disabled}
          onChoose={(visibility) => void change(true, visibility)}
        />
      ) : null}
      {note === undefined ? null : (
        <Text
          message="Dati condivisione ricevuti in forma inattesa: {note}"
          style={smallPrint}
          values={{ note }}
        />
      )}
      <Notice message={refused && !isMet(refused, share) ? refused.text : ''} />
    </View>
  );
}

/**
 * The wish and the reason it failed belong together: without the two values nobody could tell a
 * lost answer from a real refusal.
 */
type Refused = Pick<LocationShare, 'isSharing' | 'visibility'> & { text: string };

/** The answer got lost, and the change was made. */
const isMet = (wish: Refused, share: LocationShare) =>
  wish.isSharing === share.isSharing && wish.visibility === share.visibility;

/**
 * Words for failures of finding the position itself, as opposed to those that the social service
 * reports.
 */
const positionTexts: Record<string, string> = {
  PERMISSION: 'Permesso negato: attiva la posizione per ZEFO nelle impostazioni del telefono.',
  TIMEOUT: 'Rilevamento posizione troppo lento, riprova.',
  NO_POSITION: 'Impossibile rilevare la posizione del dispositivo.',
};

function shareMessage(failure: unknown): string {
  // The social text is worked out in every case, as it is an argument, even where one of the
  // position texts is used.
  return errorText(failure, positionTexts, socialMessage(failure));
}

/**
 * The Record type asks for words for each Visibility, so a new one does not compile until it has
 * some. The order on screen comes from the visibilities list, not from here.
 */
const audiences: Record<Visibility, string> = {
  friends_only: 'Solo amici',
  friends_of_friends: 'Amici e amici degli amici',
  everyone: 'Tutti',
};

type AudienceProps = { chosen: Visibility; disabled: boolean; onChoose(visibility: Visibility): void };

/**
 * Mounted while sharing is on, so its open state is lost when sharing is turned off, and the list
 * starts closed the next time.
 */
function Audience({ chosen, disabled, onChoose }: AudienceProps) {
  const [isOpen, setIsOpen] = useState(false);
  // Outside a card the root view paints itself in the raised colour, so the field takes the card
  // colour to stand out from it; inside a card the two are swapped.
  const ground = useInCard() ? colours.raised : colours.card;
  function choose(visibility: Visibility) {
    setIsOpen(false);
    // The list closes whatever was tapped, but tapping the audience that is already chosen sends
    // nothing.
    if (visibility !== chosen) onChoose(visibility);
  }
  return (
    <View style={styles.audience}>
      <Text message="Chi può vedermi sulla mappa" style={smallPrint} />
      <Pressable
        accessibilityMessage="Chi può vedermi sulla mappa"
        accessibilityRole="button"
        accessibilityState={{ disabled, expanded: isOpen }}
        disabled={disabled}
        onPress={() => setIsOpen(!isOpen)}
        style={[styles.choice, styles.field, { backgroundColor: ground }, disabled && styles.off]}
      >
        <Text message={audiences[chosen]} style={styles.text} />
        <ShellIcon color={colours.muted} name={isOpen ? 'ChevronUp' : 'ChevronDown'} size={18} />
      </Pressable>
      {isOpen
        ? visibilities.map((visibility) => (
            <Pressable
              accessibilityRole="button"
              accessibilityState={{ disabled, selected: visibility === chosen }}
              disabled={disabled}
              key={visibility}
              onPress={() => choose(visibility)}
              style={[styles.choice, disabled && styles.off]}
            >
              <Text message={audiences[visibility]} style={styles.text} />
              {visibility === chosen ? <ShellIcon color={colours.good} name="Check" size={18} /> : null}
            </Pressable>
          ))
        : null}
    </View>
  );
}

/**
 * The field and the options share one row style, so they line up and keep the same height for a
 * finger; off only dims, and the disabled properties do the blocking.
 */
const styles = StyleSheet.create({
  content: { gap: space.s },
  card: { backgroundColor: colours.raised, borderRadius: radius.medium, padding: space.m },
  head: { alignItems: 'center', flexDirection: 'row', gap: space.m },
  switch: { flex: 1 },
  off: { opacity: 0.5 },
  audience: { gap: space.xs },
  choice: {
    alignItems: 'center',
    flexDirection: 'row',
    justifyContent: 'space-between',
    minHeight: 44,
    paddingHorizontal: space.m,
  },
  field: { borderRadius: radius.small },
  text: { color: colours.text, flex: 1, fontSize: font.body },
});
