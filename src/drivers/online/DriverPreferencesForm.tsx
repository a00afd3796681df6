/*
 * Lets a driver edit working days, hours, distances and alerts under four tabs, and hands the
 * result to onSave once it passes the check. The chosen tab lives in the outer component and the
 * edits in the inner one, so a new edition discards the edits but stays on the same tab. The tabs
 * change one shared set of preferences, except for the two distances, which stay text until
 * saving.
 */
import { type ReactNode, useState } from 'react';
import { toggleChoice } from '#/core/toggleChoice';
import { Button } from '#/ui/Button';
import { FullPage } from '#/ui/FullPage';
import { ScrollView, StyleSheet, Text, View } from '#/ui/kit';
import { backLevel } from '#/ui/NativeBack';
import { Notice } from '#/ui/Notice';
import { Tabs } from '#/ui/Tabs';
import { colours, font, smallPrint, space } from '#/ui/theme';
import { useUnsaved } from '#/ui/useUnsaved';
import type { DriverPreferences } from '../lifecycle/driverCommands';
import { AlertsTab, DaysTab, DistancesTab, HoursTab } from './PreferencesTabs';
import { editedPreferences, PREFERENCES_INVALID } from './preferencesForm';

type Props = {
  /** What the form begins with. Changes of it don't count while the form is open. */
  initial: DriverPreferences;
  disabled: boolean;
  onSave(preferences: DriverPreferences): void;
  onClose(): void;
  /** With another one the form begins anew, in the same place. */
  edition?: number;
  /** What there is to say about the last saving. */
  children?: ReactNode;
};

/**
 * The literal keys give the type Tab below. A new entry also needs its own branch in Editor, or
 * its tab would show nothing but the foot.
 */
const tabs = [
  { key: 'days', label: 'Giorni', icon: 'Calendar' },
  { key: 'hours', label: 'Orari', icon: 'Clock' },
  { key: 'distances', label: 'Consegne', icon: 'MapPin' },
  { key: 'alerts', label: 'Avvisi', icon: 'Bell' },
] as const;

type Tab = (typeof tabs)[number]['key'];

/** When and how far a driver wants to work. It hands on what can be saved, and saves nothing itself. */
export function DriverPreferencesForm({ edition, ...form }: Props) {
  // Kept above the keyed Editor on purpose: inside it, each new edition would send the driver back
  // to the first tab.
  const [tab, setTab] = useState<Tab>('days');
  return (
    <FullPage onClose={form.onClose}>
      {/* All of it scrolls: beside a keyboard a small phone has no room for a part that stays. */}
      <ScrollView contentContainerStyle={styles.page} keyboardShouldPersistTaps="handled">
        <Text accessibilityRole="header" message="Disponibilità e preferenze" style={styles.title} />
        <Text
          message="Impostazioni salvate. Non attivano assegnazioni automatiche, GPS, notifiche push o avvisi al titolare."
          style={smallPrint}
        />
        <Tabs chosen={tab} onChoose={setTab} tabs={tabs} />
        <Editor key={edition} {...form} onTab={setTab} tab={tab} />
      </ScrollView>
    </FullPage>
  );
}

type EditorProps = Omit<Props, 'edition'> & { tab: Tab; onTab(tab: Tab): void };

function Editor({ initial, disabled, onSave, onClose, children, tab, onTab }: EditorProps) {
  const [edited, setEdited] = useState(initial);
  // Both distances are held as typed. Turned into a number at each key, a half-written "1." would
  // become 1 and the point would vanish under the driver's fingers.
  const [least, setLeast] = useState(String(initial.minDeliveryDistanceKm));
  const [most, setMost] = useState(String(initial.maxDeliveryDistanceKm));
  const [isWrong, setWrong] = useState(false);
  const times = Object.values(edited.availabilityHours).map(({ start, end }) => [start, end]);
  useUnsaved([times, least, most], backLevel.form, !disabled);
  // Merges into the newest state, so two quick changes to different fields both survive. The merge
  // is shallow: a nested field such as availabilityHours must be handed over whole.
  const change = (changes: Partial<DriverPreferences>) => setEdited((now) => ({ ...now, ...changes }));
  const part = { edited, disabled, change };

  // editedPreferences joins the edits with the two distance texts and gives nothing back when they
  // can't be saved. Then the warning appears and onSave isn't called. The warning stays through
  // further editing and goes with the next save that passes.
  function save() {
    const preferences = editedPreferences(edited, least, most);
    setWrong(!preferences);
    if (preferences) onSave(preferences);
  }

  // While the warning stands, children are hidden, so word of an earlier saving doesn't contradict
  // it.
  return (
    <>
      {tab === 'days' ? (
        <DaysTab
          {...part}
          onToggle={(day) => change({ workingDays: toggleChoice(edited.workingDays, day) })}
        />
      ) : null}
      {tab === 'hours' ? <HoursTab {...part} onDays={() => onTab('days')} /> : null}
      {tab === 'distances' ? (
        <DistancesTab {...part} least={least} most={most} onLeast={setLeast} onMost={setMost} />
      ) : null}
      {tab === 'alerts' ? <AlertsTab {...part} /> : null}
      <View style={styles.foot}>
        {isWrong ? null : children}
        <Notice message={isWrong ? PREFERENCES_INVALID : ''} />
        <Button disabled={disabled} icon="Save" message="Salva disponibilità" onPress={save} />
        <Button disabled={disabled} kind="quiet" message="Annulla modifiche" onPress={onClose} />
      </View>
    </>
  );
}

/**
 * flexGrow lets the page fill the screen even under a short tab. That gives the 'auto' margin of
 * foot some room to push the buttons to the bottom.
 */
const styles = StyleSheet.create({
  page: { flexGrow: 1, gap: space.m, padding: space.l },
  title: { color: colours.text, fontSize: font.title, fontWeight: '800' },
  foot: { gap: space.s, marginTop: 'auto' },
});
