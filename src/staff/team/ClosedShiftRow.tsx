/*
 * Draws one ended shift: who worked, from when to when, for how long and for what pay, with the
 * rating form beneath when it is wanted. The row holds no state of its own; whether it is open,
 * busy or failed comes in as props, and presses go back out with the shift's id.
 * `StaffRewardControl` appears both for a reward already given and for a rating in progress, and
 * decides itself which of the two to draw.
 */
import { memo } from 'react';
import { useAppPreferences } from '#/ui/AppPreferences';
import { MemberAvatar } from '#/ui/avatars/MemberAvatar';
import { Button } from '#/ui/Button';
import { StyleSheet, Text, View } from '#/ui/kit';
import { Notice } from '#/ui/Notice';
import { RowTop } from '#/ui/RowTop';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours, font, smallPrint, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { StaffRewardControl } from './StaffRewardControl';
import { type ClosedShift, euroLabel } from './today';
import type { TodayBoard } from './useTodayBoard';

type Props = {
  shift: ClosedShift;
  /**
   * Needed along with the shift's own `canRate` for the button that opens the rating; a reward
   * already given shows without it.
   */
  manages: boolean;
  /** The store gives points for stars, and this person may. */
  rewards: boolean;
  busy: boolean;
  isRating: boolean;
  /**
   * Shown only while this row is being rated, so a message left over after closing it stays
   * hidden.
   */
  failure?: string;
  onToggleRating: TodayBoard['toggleRating'];
  onAward: TodayBoard['award'];
};

/** A shift that has ended, with its pay and its stars. */
export const ClosedShiftRow = memo(function ClosedShiftRow(props: Props) {
  // `memo` compares each prop by identity, so drawing is skipped only if the parent passes the
  // same `shift` object and the same handlers again.
  const { shift, manages, rewards, busy, isRating, failure, onToggleRating, onAward } = props;
  // A null `earnedEuro` shows a dash, while a pay of 0 still goes through `euroLabel`, because the
  // test is for null and not for falsiness.
  const { id, userId, name, from, to, duration, earnedEuro, tooShort, reward, canRate } = shift;
  const { t } = useAppPreferences();
  return (
    <View style={styles.row}>
      <View style={styles.line}>
        <MemberAvatar color="#3b82f6" id={userId} name={name} size={40} />
        <View style={styles.words}>
          <Written numberOfLines={1} style={styles.name}>
            {name}
          </Written>
          <Text style={smallPrint}>{`${from} – ${to}`}</Text>
        </View>
        <View style={styles.figures}>
          <Text style={styles.name}>{duration}</Text>
          <Text style={styles.pay}>{earnedEuro === null ? '—' : euroLabel(earnedEuro)}</Text>
        </View>
      </View>
      {tooShort ? (
        <Text message="Timbratura troppo breve: nessuna paga o ricompensa" style={styles.short} />
      ) : null}
      {manages && canRate ? (
        <Button
          accessibilityLabel={`${t('Valuta')} ${name}`}
          expanded={isRating}
          icon={<ShellIcon color={colours.gold} name="Star" size={18} />}
          kind="quiet"
          message="Valuta"
          onPress={() => onToggleRating(id)}
        />
      ) : null}
      {reward || isRating ? (
        <StaffRewardControl
          busy={busy}
          enabled={rewards}
          onAward={(stars, notes) => onAward(id, stars, notes)}
          reward={reward}
        />
      ) : null}
      {isRating ? <RowTop /> : null}
      <Notice message={isRating && failure ? failure : ''} />
    </View>
  );
});

const styles = StyleSheet.create({
  row: { borderTopColor: colours.line, borderTopWidth: 1, gap: space.s, paddingTop: space.m },
  line: { alignItems: 'center', flexDirection: 'row', gap: space.m },
  words: { flex: 1, gap: 2 },
  name: { color: colours.text, fontSize: font.body, fontWeight: '700' },
  figures: { alignItems: 'flex-end', gap: 2 },
  pay: { color: colours.good, fontSize: font.small, fontWeight: '700' },
  short: { color: colours.gold, fontSize: font.small, lineHeight: 19 },
});
