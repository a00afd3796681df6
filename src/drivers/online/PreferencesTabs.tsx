import type { ReactNode } from 'react';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Button } from '#/ui/Button';
import { Heading } from '#/ui/Card';
import { Chip } from '#/ui/Chip';
import { Field } from '#/ui/Field';
import { StyleSheet, Text, View } from '#/ui/kit';
import { SwitchRow } from '#/ui/SwitchRow';
import { colours, font, prose, space } from '#/ui/theme';
import { type DriverPreferences, driverWeekdays } from '../lifecycle/driverCommands';

type Part = {
  edited: DriverPreferences;
  disabled: boolean;
  change(changes: Partial<DriverPreferences>): void;
};

const names = ['Lunedì', 'Martedì', 'Mercoledì', 'Giovedì', 'Venerdì', 'Sabato', 'Domenica'];

/** Monday to Sunday, each with its number among the working days, in which Sunday is 0. */
const week = driverWeekdays.map((key, place) => ({
  key,
  name: names[place] as string,
  number: (place + 1) % 7,
}));

export function DaysTab({ edited, disabled, onToggle }: Part & { onToggle(day: number): void }) {
  const { t } = useAppPreferences();
  return (
    <>
      <Heading message="Giorni lavorativi" />
      <Text message="Tocca i giorni in cui vuoi ricevere consegne." style={prose} />
      <View style={styles.days}>
        {week.map(({ key, name, number }) => (
          <Chip
            disabled={disabled}
            key={key}
            onPress={() => onToggle(number)}
            role="checkbox"
            selected={edited.workingDays.includes(number)}
            spoken={t(name)}
          >
            {t(name).slice(0, 3)}
          </Chip>
        ))}
      </View>
      {edited.workingDays.length === 0 ? (
        <Text
          message="Nessun giorno selezionato. Preferenza salvata, filtro automatico non attivo."
          style={styles.warning}
        />
      ) : null}
    </>
  );
}

export function HoursTab({ edited, disabled, change, onDays }: Part & { onDays(): void }) {
  const chosen = week.filter(({ number }) => edited.workingDays.includes(number));
  return (
    <>
      <Heading message="Orari disponibilità" />
      <Text message="Imposta solo i giorni scelti nella sezione Giorni." style={prose} />
      {chosen.length === 0 ? (
        <Button kind="quiet" message="Prima scegli almeno un giorno" onPress={onDays} />
      ) : null}
      {chosen.map(({ key, name }) => (
        <DayHours
          disabled={disabled}
          hours={edited.availabilityHours[key]}
          key={key}
          name={name}
          onChange={(hours) => change({ availabilityHours: { ...edited.availabilityHours, [key]: hours } })}
        />
      ))}
    </>
  );
}

type Hours = DriverPreferences['availabilityHours']['Monday'];
type HoursProps = { name: string; hours: Hours; disabled: boolean; onChange(hours: Hours): void };

function DayHours({ name, hours, disabled, onChange }: HoursProps) {
  const { t } = useAppPreferences();
  const time = (end: 'start' | 'end', said: string) => (
    <View style={styles.whole}>
      <Field
        accessibilityLabel={`${t(name)} ${t(said)}`}
        editable={!disabled && hours.enabled}
        maxLength={5}
        onChangeText={(typed) => onChange({ ...hours, [end]: typed })}
        placeholderMessage="HH:MM"
        value={hours[end]}
      />
    </View>
  );
  return (
    <View style={styles.day}>
      <SwitchRow
        disabled={disabled}
        label={name}
        on={hours.enabled}
        onPress={() => onChange({ ...hours, enabled: !hours.enabled })}
        spoken={`${t('Abilita')} ${t(name)}`}
      />
      <View style={styles.times}>
        {time('start', 'inizio')}
        {time('end', 'fine')}
      </View>
    </View>
  );
}

type Distances = Part & {
  least: string;
  most: string;
  onLeast(typed: string): void;
  onMost(typed: string): void;
};

export function DistancesTab({ edited, disabled, change, least, most, onLeast, onMost }: Distances) {
  return (
    <>
      <Heading message="Preferenze consegne" />
      <Text
        message="Definisci il raggio entro cui vuoi lavorare (km, da 0 a 100). Il filtro non è operativo."
        style={prose}
      />
      <Distance disabled={disabled} message="Distanza minima km" onChange={onLeast} value={least} />
      <Distance disabled={disabled} message="Distanza massima km" onChange={onMost} value={most} />
      <Preference
        disabled={disabled}
        message="Accettazione automatica (solo preferenza salvata)"
        on={edited.autoAcceptDeliveries}
        onChange={(autoAcceptDeliveries) => change({ autoAcceptDeliveries })}
      />
    </>
  );
}

type DistanceProps = { message: string; value: string; disabled: boolean; onChange(typed: string): void };

function Distance({ message, value, disabled, onChange }: DistanceProps): ReactNode {
  return (
    <View style={styles.day}>
      <Text message={message} style={styles.label} />
      <Field
        accessibilityMessage={message}
        editable={!disabled}
        keyboardType="decimal-pad"
        onChangeText={onChange}
        value={value}
      />
    </View>
  );
}

export function AlertsTab({ edited, disabled, change }: Part) {
  return (
    <>
      <Preference
        disabled={disabled}
        message="Notifiche push (solo preferenza salvata)"
        on={edited.pushNotificationsEnabled}
        onChange={(pushNotificationsEnabled) => change({ pushNotificationsEnabled })}
      />
      <Preference
        disabled={disabled}
        message="Suono notifiche (solo preferenza salvata)"
        on={edited.notificationSoundEnabled}
        onChange={(notificationSoundEnabled) => change({ notificationSoundEnabled })}
      />
    </>
  );
}

type PreferenceProps = { message: string; on: boolean; disabled: boolean; onChange(on: boolean): void };

function Preference({ message, on, disabled, onChange }: PreferenceProps) {
  const { t } = useAppPreferences();
  return (
    <SwitchRow
      disabled={disabled}
      label={message}
      on={on}
      onPress={() => onChange(!on)}
      spoken={t(message)}
    />
  );
}

const styles = StyleSheet.create({
  days: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  warning: { color: colours.warning, fontSize: font.body, lineHeight: 22 },
  day: { gap: space.s },
  times: { flexDirection: 'row', gap: space.s },
  whole: { flex: 1 },
  label: { color: colours.text, fontSize: font.body, fontWeight: '600' },
});
