import { useState } from 'react';
import { type Checked, flag, list, object, text, whole } from '#/core/checks/check';
import { counted, filled } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Button } from '#/ui/Button';
import { StyleSheet, Text, View } from '#/ui/kit';
import { Notice } from '#/ui/Notice';
import { colours, font, smallPrint, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import type { OperationsDesk } from './useOperations';

const reviewCheck = object({
  reconciled: flag,
  checkedReviewRewards: whole(0),
  findings: list(object({ receiptId: text(), code: text() })),
});

const rewardCheck = object({
  reconciled: flag,
  checkedStaffRewards: whole(0),
  checkedDriverRewards: whole(0),
  findings: list(object({})),
});

type ReviewCheck = Checked<typeof reviewCheck>;

/** Holds the rewards that were given against the books, and corrects nothing. */
export function RewardChecks({ desk }: { desk: OperationsDesk }) {
  const { t } = useAppPreferences();
  const { busy, look, ask } = desk;
  const [reviews, setReviews] = useState<ReviewCheck>();
  const [rewards, setRewards] = useState('');

  const checkReviews = () =>
    look(async () => {
      setReviews(undefined);
      const reply = await ask({ action: 'checkNativeReviewRewards' });
      if (!reviewCheck(reply)) throw new Error('INVALID_RESPONSE');
      setReviews(reply);
    });

  const checkRewards = () =>
    look(async () => {
      setRewards('');
      const reply = await ask({ action: 'checkNativeRewards' });
      if (!rewardCheck(reply)) throw new Error('INVALID_RESPONSE');
      const { reconciled, checkedStaffRewards: staff, checkedDriverRewards: drivers, findings } = reply;
      setRewards(
        reconciled
          ? filled(t('Premi riconciliati: {staff} staff, {drivers} driver.'), { staff, drivers })
          : counted(
              t,
              '{count} anomalie da verificare. Nessuna correzione automatica eseguita.',
              findings.length,
            ),
      );
    });

  return (
    <View style={styles.checks}>
      <Button
        disabled={busy}
        kind="quiet"
        message="Verifica contabile premi recensioni"
        onPress={() => void checkReviews()}
      />
      {reviews ? <ReviewResult check={reviews} /> : null}
      <Button
        disabled={busy}
        kind="quiet"
        message="Verifica contabile dei premi"
        onPress={() => void checkRewards()}
      />
      <Notice message={rewards} style={styles.result} />
    </View>
  );
}

const mostShown = 20;

function ReviewResult({ check }: { check: ReviewCheck }) {
  const { reconciled, checkedReviewRewards: checked, findings } = check;
  const count = findings.length;
  return (
    <>
      <Text
        message={
          reconciled
            ? 'Premi recensioni riconciliati: {checked} ricevute.'
            : '{count} anomalie su {checked} ricevute recensioni.'
        }
        style={styles.result}
        values={{ checked, count }}
      />
      <Text
        message="Controllo delle ricevute native esistenti. Nessuna correzione automatica."
        style={smallPrint}
      />
      {findings.slice(0, mostShown).map(({ receiptId, code }) => (
        <Written key={`${receiptId} ${code}`} selectable style={smallPrint}>
          {[receiptId, code].join(' · ')}
        </Written>
      ))}
      {count > mostShown ? (
        <Text message="Mostrate le prime 20 anomalie su {count}." style={smallPrint} values={{ count }} />
      ) : null}
    </>
  );
}

const styles = StyleSheet.create({
  checks: { gap: space.m },
  result: { color: colours.text, fontSize: font.body, fontWeight: '700' },
});
