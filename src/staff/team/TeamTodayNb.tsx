import { type ReactNode, useState } from 'react';
import { useNow } from '#/core/screen/useNow';
import { useUnchangedParts } from '#/core/screen/useUnchangedParts';
import { IconButton } from '#/ui/IconButton';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { LongList } from '#/ui/LongList';
import { Notice } from '#/ui/Notice';
import { RowTop } from '#/ui/RowTop';
import { ShellIcon } from '#/ui/ShellIcon';
import { Spinner } from '#/ui/Spinner';
import { colours, font, prose, radius, smallPrint, space } from '#/ui/theme';
import { shiftClock } from '../hub/personalWork';
import { ClosedShiftRow } from './ClosedShiftRow';
import { LiveShiftRow } from './LiveShiftRow';
import { TeamClockGeofenceNb } from './TeamClockGeofenceNb';
import { type ClockCode, TeamStoreQrNb } from './TeamStoreQrNb';
import type { TeamCall } from './teamView';
import { type ClosedShift, type LiveShift, todayView } from './today';
import { type TodayBoard, type TodayProps, useTodayBoard } from './useTodayBoard';

/** A store's day: who is at work, the code at which they clock, and the shifts that have ended. */
export function TeamTodayNb(props: TodayProps) {
  const { data, merchantId, call, onRefresh, onLateFailure } = props;
  const { attendance, profiles, canManage, staffRewardsEnabled, clockGeofence } = data;
  const now = shiftClock(attendance, useNow(30_000));
  const { live, completed } = useUnchangedParts(todayView(attendance, profiles, now));
  const board = useTodayBoard(props);
  const manages = canManage === true;
  const { outcome } = board;
  // A refusal shows in the row's open box, which may be far below.
  const isLive = live.some(({ id }) => id === outcome?.about);
  const boxes = isLive ? [board.ending, board.correction?.id] : [board.rating];
  const isInRow = outcome?.failed && boxes.includes(outcome.about);
  return (
    <View style={styles.board}>
      <AtWork board={board} live={live} manages={manages} />
      <Notice
        kind={outcome?.failed ? 'error' : 'good'}
        message={outcome && !isInRow ? outcome.message : ''}
      />
      <Folding detail="Apri solo quando devi mostrarlo o stamparlo" icon="QR" title="QR entrata e uscita">
        <TeamStoreQrNb
          initial={{ storeQr: data.storeQr, storeQrExpiresAt: data.storeQrExpiresAt }}
          refresh={() => readClockCode(call, merchantId)}
          storeName={data.storeName}
        />
        {clockGeofence ? (
          <TeamClockGeofenceNb
            call={call}
            merchantId={merchantId}
            onLateFailure={onLateFailure}
            onRefresh={onRefresh}
            state={clockGeofence}
          />
        ) : null}
      </Folding>
      {completed.length > 0 ? (
        <Ended
          board={board}
          completed={completed}
          manages={manages}
          rewards={manages && staffRewardsEnabled === true}
        />
      ) : null}
    </View>
  );
}

async function readClockCode(call: TeamCall, merchantId: string): Promise<ClockCode> {
  const reply = (await call({ action: 'clockQr', merchantId })) as Record<string, unknown> | null;
  const textOf = (value: unknown) => (typeof value === 'string' ? value : null);
  return { storeQr: textOf(reply?.storeQr), storeQrExpiresAt: textOf(reply?.storeQrExpiresAt) };
}

function AtWork({ board, live, manages }: { board: TodayBoard; live: LiveShift[]; manages: boolean }) {
  const { busyWith, ending, correction, outcome } = board;
  return (
    <View style={styles.card}>
      <View style={styles.head}>
        <ShellIcon color={colours.good} name="Clock" />
        <View style={styles.words}>
          <Text accessibilityRole="header" message="In servizio ora" style={styles.title} />
          <Text
            message={live.length > 0 ? 'Persone presenti adesso' : 'Nessuna persona presente'}
            style={smallPrint}
          />
        </View>
        {busyWith === 'refresh' ? (
          <Spinner accessibilityMessage="Aggiornamento" />
        ) : (
          <IconButton disabled={busyWith !== ''} icon="Refresh" message="Aggiorna" onPress={board.refresh} />
        )}
      </View>
      {live.length === 0 ? (
        <Text message="Quando qualcuno timbra, apparirà subito qui." style={prose} />
      ) : (
        <LongList items={live} rowHeight={94}>
          {(shift) => (
            <LiveShiftRow
              busy={busyWith !== ''}
              correction={correction?.id === shift.id ? correction : undefined}
              failure={outcome?.failed && outcome.about === shift.id ? outcome.message : undefined}
              isClosing={busyWith === shift.id}
              isEnding={ending === shift.id}
              key={shift.id}
              manages={manages}
              onChooseHours={board.chooseHours}
              onCorrect={board.correct}
              onEnd={board.end}
              onToggleCorrection={board.toggleCorrection}
              onToggleEnding={board.toggleEnding}
              onWriteHours={board.writeHours}
              shift={shift}
            />
          )}
        </LongList>
      )}
    </View>
  );
}

type EndedProps = { board: TodayBoard; completed: ClosedShift[]; manages: boolean; rewards: boolean };

function Ended({ board, completed, manages, rewards }: EndedProps) {
  const { length: count } = completed;
  const { busyWith, rating, outcome } = board;
  return (
    <Folding
      detail={count === 1 ? '{count} turno chiuso' : '{count} turni chiusi'}
      icon="CheckCircle"
      title="Conclusi oggi"
      values={{ count }}
    >
      {completed.map((shift) => (
        <ClosedShiftRow
          busy={busyWith !== ''}
          failure={outcome?.failed && outcome.about === shift.id ? outcome.message : undefined}
          isRating={rating === shift.id}
          key={shift.id}
          manages={manages}
          onAward={board.award}
          onToggleRating={board.toggleRating}
          rewards={rewards}
          shift={shift}
        />
      ))}
    </Folding>
  );
}

type FoldingProps = {
  icon: string;
  title: string;
  detail: string;
  values?: Record<string, number>;
  children: ReactNode;
};

/** A card that shows its name until somebody wants the rest. */
function Folding({ icon, title, detail, values, children }: FoldingProps) {
  const [isOpen, setOpen] = useState(false);
  return (
    <View style={styles.card}>
      {isOpen ? <RowTop /> : null}
      <Pressable
        accessibilityRole="button"
        accessibilityState={{ expanded: isOpen }}
        onPress={() => setOpen(!isOpen)}
        style={styles.head}
      >
        <ShellIcon color={colours.muted} name={icon} />
        <View style={styles.words}>
          <Text message={title} style={styles.title} />
          <Text message={detail} style={smallPrint} values={values} />
        </View>
        <Text style={styles.mark}>{isOpen ? '⌃' : '⌄'}</Text>
      </Pressable>
      {isOpen ? children : null}
    </View>
  );
}

const styles = StyleSheet.create({
  board: { gap: space.m },
  card: { backgroundColor: colours.card, borderRadius: radius.large, gap: space.m, padding: space.l },
  head: { alignItems: 'center', flexDirection: 'row', gap: space.m, minHeight: 44 },
  words: { flex: 1, gap: 2 },
  title: { color: colours.text, fontSize: font.strong, fontWeight: '800' },
  mark: { color: colours.muted, fontSize: font.title },
});
