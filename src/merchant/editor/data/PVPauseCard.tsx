/*
 * Shows whether deliveries or all orders are paused, and lets those who may edit begin or end a
 * pause. `PVPauseCard` works out both states from the stored times and the clock, and each
 * `PauseTile` draws one of them and reports the chosen duration to `send`. The reply goes up
 * through `onChanged` and returns as new props, so no pause is kept here. When a request fails,
 * `send` reads the profile again and compares it with what was asked before it decides what to
 * tell.
 */
import { useState } from 'react';
import { mayBeDone } from '#/core/requests/mayBeDone';
import { useJustChanged } from '#/core/screen/useJustChanged';
import { useNow } from '#/core/screen/useNow';
import type { RunAction } from '#/core/screen/useOneAction';
import { pauseDurations, pauseUntilLabel, storePause } from '#/shop/service/storePause';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Button } from '#/ui/Button';
import { Card } from '#/ui/Card';
import { IconHeading } from '#/ui/IconHeading';
import { StyleSheet, View } from '#/ui/kit';
import { Text } from '#/ui/maps/FixedText';
import { ShellIcon } from '#/ui/ShellIcon';
import { tellElsewhere } from '#/ui/tellElsewhere';
import { colours, font, radius, smallPrint, space } from '#/ui/theme';
import { useToldInSight } from '#/ui/useToldInSight';
import type { StoreAccess } from '../../storeRequest';
import { type PauseScope, pauseFailure, setPause } from './storePause';
import { profileAfter, type StoreProfile } from './storeProfile';

type Props = StoreAccess & {
  /**
   * Sent with each command, and compared after a failure to see whether the store has changed
   * since.
   */
  revision: StoreProfile['revision'];
  ordersPausedUntil: string | null;
  deliveryPausedUntil: string | null;
  canEdit: boolean;
  /** Something about the store is being saved: nothing can be pressed meanwhile. */
  busy: boolean;
  run: RunAction;
  /**
   * Gets the reply of a command, or the whole profile that was read again after a failure.
   */
  onChanged(reply: Partial<StoreProfile>): void;
};

type Scope = { scope: PauseScope; icon: string; title: string; hint: string };

/**
 * The tiles appear in this order. `scope` is also the key into `messages` and `paused`.
 */
const scopes: Scope[] = [
  {
    scope: 'delivery',
    icon: 'Bike',
    title: 'Consegne',
    hint: 'Ferma solo le consegne a domicilio: l’asporto resta aperto. Utile senza driver.',
  },
  {
    scope: 'orders',
    icon: 'Store',
    title: 'Tutti gli ordini',
    hint: 'Ferma ogni ordine, anche l’asporto. Utile per ferie o chiusura straordinaria.',
  },
];

/**
 * `PauseTile` compares its message with these two constants to notice when it has gone out of
 * date, so `send` must use them and not a copy of the words.
 */
const pauseBegun = 'Pausa attiva: i clienti lo vedono subito.';
const pauseEnded = 'Ripreso: i clienti possono ordinare.';

/** Stops new deliveries, or every new order, for a while. */
export function PVPauseCard({ revision, canEdit, busy, run, onChanged, ...props }: Props) {
  const { ordersPausedUntil, deliveryPausedUntil, ...store } = props;
  const { t } = useAppPreferences();
  const now = useNow();
  // Scope and duration joined, such as 'deliveryresume'. Each button compares it with its own
  // pair, so one of them shows as busy while the others are merely locked.
  const [running, setRunning] = useState('');
  // One text for each scope, so a message about deliveries stays when all orders are paused next.
  const [messages, setMessages] = useState<Partial<Record<PauseScope, string>>>({});
  const paused = storePause({ ordersPausedUntil, deliveryPausedUntil }, now);
  // Other buttons stand under the finger then.
  const hasMoved = useJustChanged(`${paused.delivery} ${paused.orders}`);

  function send(scope: PauseScope, duration: string) {
    // Stops a call that gets past the locked buttons before anything is sent.
    if (!canEdit || busy) return;
    // Builds on the messages as they are at that moment. After the wait for the service, the ones
    // from this render may be old, and spreading those would bring back a text that has gone.
    const tell = (text: string) => setMessages((shown) => ({ ...shown, [scope]: text }));
    const done = duration === 'resume' ? pauseEnded : pauseBegun;
    void run(async (leaving) => {
      setRunning(scope + duration);
      tell('');
      try {
        // The new times go up before the message is set. The other way round, 'Pausa attiva' could
        // meet a tile that still has no pause, which would hide it as out of date.
        onChanged(await setPause(store, revision, scope, duration));
        tell(done);
      } catch (error) {
        // Inside this block `now` is the profile as read after the failure, or undefined, and no
        // longer the clock.
        const now = await profileAfter(error, store);
        const refusal = pauseFailure(error, now !== undefined);
        // Passed on even when the command was refused, so the card shows the store as it is and
        // the next attempt carries the current revision.
        if (now) onChanged(now);
        // Asks whether the store has changed and now stands as wanted. Say revision 7 was sent
        // with 'resume' and failed: if the profile now has revision 8 and no pause, the goal is
        // reached and the success text is shown. If it still has revision 7, the refusal is told.
        const isLike = now && now.revision !== revision && isPaused(now, scope) === (duration !== 'resume');
        // The pause that kept this one out is a colleague’s, and may end sooner.
        if (isLike && (duration === 'resume' || mayBeDone(error))) tell(done);
        else if (leaving.aborted) tellElsewhere(store.getToken, t, 'Pausa ordini', refusal);
        else tell(refusal);
      }
      // Stands after both branches, so the busy mark goes after a success and after a handled
      // failure.
      setRunning('');
    });
  }

  // The tiles are also locked for a moment after a pause has begun or ended, since the resume
  // button comes or goes then and shifts what is below it.
  return (
    <Card>
      <IconHeading icon="Clock" message="Pausa ordini" />
      {scopes.map((about) => (
        <PauseTile
          {...about}
          canEdit={canEdit}
          disabled={busy || hasMoved}
          key={about.scope}
          message={messages[about.scope]}
          now={now}
          onSend={(duration) => send(about.scope, duration)}
          running={running}
          until={paused[about.scope]}
        />
      ))}
      {canEdit ? null : (
        <Text message="Solo il titolare può mettere in pausa il punto vendita." style={smallPrint} />
      )}
    </Card>
  );
}

/**
 * Judges the profile that was just read. No time is passed on, because the card's own `now` dates
 * from the render in which the button was pressed.
 */
function isPaused(profile: StoreProfile, scope: PauseScope): boolean {
  const { orders_paused_until: ordersPausedUntil, delivery_paused_until: deliveryPausedUntil } = profile;
  return storePause({ ordersPausedUntil, deliveryPausedUntil })[scope] !== null;
}

type TileProps = Scope & {
  until: string | null;
  now: number;
  canEdit: boolean;
  disabled: boolean;
  /** The command under way: its scope and its duration. */
  running: string;
  message?: string;
  onSend(duration: string): void;
};

function PauseTile({ scope, icon, title, hint, until, now, running, message, ...props }: TileProps) {
  const { canEdit, disabled, onSend } = props;
  const { t } = useAppPreferences();
  // A success text holds while the tile agrees with it. When a pause runs out, `until` becomes
  // null and 'Pausa attiva' disappears, although it is still in `messages`. Refusals match neither
  // constant and stay.
  const outdated = until === null ? pauseBegun : pauseEnded;
  const words = message && message !== outdated ? message : '';
  const told = useToldInSight(words);
  // Everyone sees the state and the hint, but the buttons need `canEdit`. The durations stay on
  // offer during a pause, so another one can be chosen without resuming first.
  return (
    <View style={[styles.tile, until !== null && styles.paused]}>
      <View style={styles.head}>
        <ShellIcon color={colours.text} name={icon} size={20} />
        <Text message={title} style={styles.title} />
        <View style={[styles.badge, until ? styles.off : styles.on]}>
          {until ? (
            <Text
              message="In pausa {until}"
              style={styles.offText}
              values={{ until: pauseUntilLabel(until, now, t) }}
            />
          ) : (
            <Text message="Attive" style={styles.onText} />
          )}
        </View>
      </View>
      <Text message={hint} style={smallPrint} />
      {canEdit ? (
        <View style={styles.durations}>
          {pauseDurations.map(([duration, label]) => (
            <Button
              busy={running === scope + duration}
              disabled={disabled}
              key={duration}
              kind="quiet"
              message={label}
              onPress={() => onSend(duration)}
            />
          ))}
        </View>
      ) : null}
      {canEdit && until ? (
        <Button
          busy={running === `${scope}resume`}
          disabled={disabled}
          icon="Play"
          message="Riprendi ora"
          onPress={() => onSend('resume')}
        />
      ) : null}
      {words ? (
        <View ref={told}>
          <Text accessibilityRole="alert" message={words} style={styles.message} />
        </View>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  tile: {
    borderColor: colours.line,
    borderRadius: radius.medium,
    borderWidth: 1,
    gap: space.s,
    padding: space.m,
  },
  paused: { borderColor: '#dc2626' },
  head: { alignItems: 'center', flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  title: { color: colours.text, flexGrow: 1, fontSize: font.body, fontWeight: '700' },
  badge: { borderRadius: radius.round, paddingHorizontal: space.m, paddingVertical: space.xs },
  on: { backgroundColor: colours.goodGround },
  off: { backgroundColor: colours.accentGround },
  onText: { color: colours.good, fontSize: font.small, fontWeight: '700' },
  offText: { color: colours.danger, fontSize: font.small, fontWeight: '700' },
  durations: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  message: { color: colours.text, fontSize: font.small, lineHeight: 19 },
});
