/*
 * Ties one shared social object to three segments and shows above them what became of the last
 * command or reading. useSocial supplies the view, the command and the busy state; the segments
 * draw from these and send their actions back through the same object. Each new view is also told
 * to the parent through onView. A view whose state is not ready replaces the whole panel with an
 * explanation.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import { apiDiagnostic, apiMessage } from '#/core/requests/apiError';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Button } from '#/ui/Button';
import { Outcome } from '#/ui/InSight';
import { KeptNote } from '#/ui/KeptNote';
import { StyleSheet, Text, View } from '#/ui/kit';
import { Notice } from '#/ui/Notice';
import { usePageTop } from '#/ui/pageTop';
import { Spinner } from '#/ui/Spinner';
import { prose, space } from '#/ui/theme';
import type { SocialView } from '../socialView';
import { FriendsSegment } from './FriendsSegment';
import { MapSegment } from './MapSegment';
import { NearSegment, nearby } from './NearSegment';
import { SegmentBar } from './SegmentBar';
import { type SocialOptions, useSocial } from './useSocial';

/**
 * The map segment builds its props on this type, which leaves out onView: that one is for the
 * panel alone.
 */
export type PanelProps = SocialOptions & {
  memberId?: string | null;
  onOpenChat?(conversationId: string): void;
};

type Props = PanelProps & {
  /** Hears each new view, to say the same as the panel. */
  onView?(view: SocialView): void;
};

type Segment = 'map' | 'friends' | 'near';

/** What goes on around the member: the map with meet-ups, the friends, and who is near. */
export function SocialPanel({ onView, ...props }: Props) {
  // The map comes first and can be drawn without a view. The other two segments need one, and the
  // bar leading to them appears with it.
  const [segment, choose] = useState<Segment>('map');
  // An offer goes out from the meet-up card, which stands with the map.
  const social = useSocial({ ...props, onOffer: () => choose('map') });
  const { reading, command, busy } = social;
  const { value: view, failure } = reading;
  const { t } = useAppPreferences();
  const top = usePageTop(segment);
  // As an effect event it calls the latest onView without being a dependency. The parent passes a
  // new function at each render and renders again when told, so depending on it would repeat the
  // effect without end.
  const tell = useEffectEvent((latest: SocialView) => onView?.(latest));
  useEffect(() => {
    if (view) tell(view);
  }, [view]);
  // Stands after all the hooks, so their order stays the same when the state changes between
  // readings.
  if (view && view.state !== 'ready') return <Unavailable state={view.state} />;

  // This outcome means that the command was carried out but the view could not be read afterwards.
  // It is therefore told as information, with a button to read again.
  const isDone = command.outcome === 'unread';
  // Shown when the command has no message of its own, so that two notices do not compete.
  const unread = failure === undefined ? '' : t(apiMessage(failure)) + apiDiagnostic(failure);
  return (
    <View ref={top} style={styles.panel}>
      {busy && !view ? <Spinner accessibilityMessage="Caricamento amici e mappa" /> : null}
      <Outcome kind={isDone ? 'info' : 'error'} message={command.message} />
      {isDone ? <Button disabled={busy} kind="quiet" message="Aggiorna" onPress={reading.read} /> : null}
      <Notice message={command.message ? '' : unread} />
      <KeptNote
        command={command}
        disabled={reading.loading}
        message="C’è un’operazione salvata sul telefono, non ancora confermata."
        resend="Riprova l’invio"
      />
      {view ? (
        <SegmentBar
          items={[
            { key: 'map', label: 'Mappa', icon: 'MapPin' },
            { key: 'friends', label: 'Amici', icon: 'Users', badge: view.incoming.length },
            { key: 'near', label: 'Vicini', icon: 'Search', badge: nearby(view.players).length },
          ]}
          onChange={choose}
          value={segment}
        />
      ) : null}
      {segment === 'map' ? <MapSegment {...props} social={social} view={view} /> : null}
      {segment === 'friends' && view ? (
        <FriendsSegment onOpenChat={props.onOpenChat} social={social} view={view} />
      ) : null}
      {segment === 'near' && view ? <NearSegment social={social} view={view} /> : null}
    </View>
  );
}

/**
 * Called for states other than ready; whatever is not "not_migrated" gets the second text.
 */
function Unavailable({ state }: Pick<SocialView, 'state'>) {
  return (
    <Text
      message={
        state === 'not_migrated'
          ? 'Amici e posizione non sono ancora disponibili su questo servizio.'
          : 'Amici e posizione non sono leggibili con le abilitazioni correnti.'
      }
      style={prose}
    />
  );
}

const styles = StyleSheet.create({ panel: { gap: space.m } });
