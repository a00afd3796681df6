/*
 * Edits the weekly hours and the single days of a store without holding them: each change goes up
 * through `onChange` as a complete new value and comes back as `hours`. The error text is the one
 * thing kept here. Saving puts both halves in order first and then passes them to `onSave`; a
 * failure in either step ends in the same notice.
 */
import { useState } from 'react';
import { codeOf } from '#/core/requests/errorText';
import type { OpeningWeek, SpecialDay } from '#/shop/service/shopTime';
import { Button } from '#/ui/Button';
import { Card } from '#/ui/Card';
import { StyleSheet, Text, View } from '#/ui/kit';
import { Notice } from '#/ui/Notice';
import { prose, space } from '#/ui/theme';
import { DAY_LABELS, WEEK_DAYS } from '../../weekDays';
import {
  copyMonday,
  defaultWeek,
  normalizeSpecialDays,
  normalizeWeek,
  soundSpecialDays,
} from './openingHours';
import { SpecialHours } from './SpecialHours';
import type { StoreHours } from './storeProfile';
import { WeekdayHours } from './WeekdayHours';

type Props = {
  hours: StoreHours;
  disabled: boolean;
  /**
   * Takes both halves together, so whoever changes one has to send the other along.
   */
  onChange(next: StoreHours): void;
  /** Sends them, and tells what became of it. */
  onSave(week: OpeningWeek | null, special: SpecialDay[]): Promise<void>;
};

/** When the store is open, week after week and on single days. */
export function PVHoursEditor({ hours, disabled, onChange, onSave }: Props) {
  const { week, special } = hours;
  const [error, setError] = useState('');

  function setWeek(next: OpeningWeek | null) {
    // Without a week the single days don't show: one that is half written could not be put right any more.
    onChange({ week: next, special: next ? special : soundSpecialDays(special) });
  }

  // Clears the old error first, so a second attempt doesn't stand under the message of the first.
  async function save() {
    setError('');
    try {
      // Both arguments are worked out before `onSave` is called. If either of them throws, nothing
      // is sent, and the catch below shows why.
      await onSave(normalizeWeek(week), normalizeSpecialDays(special));
    } catch (failure) {
      // Three steps: INVALID_HOURS gets its sentence from `texts`, another code is shown as it is,
      // and a failure with an empty code shows SERVICE_UNAVAILABLE.
      setError(texts[codeOf(failure)] ?? (codeOf(failure) || 'SERVICE_UNAVAILABLE'));
    }
  }

  // The save button stands outside the choice between week and no week. Removing the hours changes
  // the form alone, and this button must still be there to send the null.
  return (
    <Card title="Orari di apertura">
      <Text
        message="Servono ai clienti per vedere «Aperto ora» in Ordina. Senza orari il negozio non mostra nessun badge."
        style={prose}
      />
      {week ? (
        <>
          <Week disabled={disabled} onChange={setWeek} week={week} />
          <SpecialHours
            days={special}
            disabled={disabled}
            onChange={(next) => onChange({ week, special: next })}
          />
        </>
      ) : (
        <Button
          disabled={disabled}
          kind="quiet"
          message="Imposta orari settimanali"
          onPress={() => setWeek(defaultWeek())}
        />
      )}
      <Notice message={error} />
      <Button disabled={disabled} message="Salva orari" onPress={save} />
    </Card>
  );
}

/**
 * Looked up by error code. A code added here gets a sentence without any change in `save`.
 */
const texts: Record<string, string> = {
  INVALID_HOURS:
    'Controlla gli orari: formato HH:MM, almeno una fascia per i giorni aperti, date valide e senza doppioni.',
};

type WeekProps = { week: OpeningWeek; disabled: boolean; onChange(next: OpeningWeek | null): void };

/**
 * Each row replaces its own day in a copy of the week, so the other six keep their values. Null
 * goes up when the hours are removed.
 */
function Week({ week, disabled, onChange }: WeekProps) {
  return (
    <>
      {WEEK_DAYS.map((key) => (
        <WeekdayHours
          day={week[key]}
          disabled={disabled}
          key={key}
          name={DAY_LABELS[key]}
          onChange={(day) => onChange({ ...week, [key]: day })}
        />
      ))}
      <View style={styles.buttons}>
        <Button
          disabled={disabled}
          kind="quiet"
          message="Copia lunedì su tutti"
          onPress={() => onChange(copyMonday(week))}
        />
        <Button disabled={disabled} kind="quiet" message="Rimuovi orari" onPress={() => onChange(null)} />
      </View>
    </>
  );
}

const styles = StyleSheet.create({ buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s } });
