/*
 * Lets somebody read their own shifts, plans and running session at a store, choosing between
 * profiles if they have more than one. Each render derives the work from the operations data, and
 * the state holds just ids and the chosen tab. Three layers lie over one another: the supervision
 * of a target, an opened shift, and the tab below. Back peels them off in that order until the
 * clock tab is left, and from then on this page no longer takes the back press.
 */
import { useState } from 'react';
import { storeMoment } from '#/core/formats/storeTime';
import type { GetToken } from '#/core/requests/exchange';
import { useNow } from '#/core/screen/useNow';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Card } from '#/ui/Card';
import { Chip } from '#/ui/Chip';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { backLevel, useNativeBack, useStepBack } from '#/ui/NativeBack';
import { QrPlate } from '#/ui/qr/QrPlate';
import { SectionHead } from '#/ui/SectionHead';
import { Tabs } from '#/ui/Tabs';
import { TextLink } from '#/ui/TextLink';
import { colours, font, prose, radius, smallPrint, space } from '#/ui/theme';
import { EmployeeSupervisionPanel } from '../supervision/EmployeeSupervisionPanel';
import type { OperationsProfile, OperationsView } from './operationsView';
import { type PersonalWork, personalWork, shiftClock, type WorkShift } from './personalWork';
import { ShiftDetailNb } from './ShiftDetailNb';
import { useShiftMissions } from './useShiftMissions';

type Props = {
  data: OperationsView;
  actorId: string;
  origin: string;
  getToken: GetToken;
  merchantId: string;
  /**
   * Left out when there is nowhere to clock from, and the link to it is then not drawn.
   */
  onAttendance?(): void;
  onClose(): void;
};

/**
 * Apart from clock, each key is also the name of a list in PersonalWork, because the panel reads
 * work[tab]. Renaming a key means renaming that field too.
 */
const tabs = [
  { key: 'clock', label: 'Timbro' },
  { key: 'shifts', label: 'Turni' },
  { key: 'plans', label: 'Programmazione' },
] as const;

type Tab = (typeof tabs)[number]['key'];

/** Somebody's own missions at a store, or that of one shift. */
type Target = { profileId: string; registerId?: string };

/** What somebody works at one store, to be read: clocking is left to the time clock. */
export function PersonalShiftsPanel(props: Props) {
  // What remains in place is origin, getToken and merchantId, which the missions hook and the
  // supervision panel both receive.
  const { data, actorId, onAttendance, onClose, ...place } = props;
  const { t } = useAppPreferences();
  // Undefined until somebody picks a profile. What is shown follows work.profile, the profile that
  // personalWork settles on, and not this id.
  const [chosen, pick] = useState<string>();
  const [tab, setTab] = useState<Tab>('clock');
  const [openedId, open] = useState<string>();
  const [target, setTarget] = useState<Target>();
  const now = shiftClock(data.attendance, useNow(30_000));
  const work = personalWork(data, actorId, chosen, now);
  const { profile, profiles } = work;
  // The clock tab has no list to search. On the others the id is sought in that tab's own list, so
  // an id that is not there simply shows the list.
  const opened = tab === 'clock' ? undefined : work[tab].find(({ id }) => id === openedId);
  const missionOf = useShiftMissions({ ...place, actorId, profileId: profile?.id }, target !== undefined);

  // Must test the layers from the top down. With a shift open on the shifts tab, the first press
  // closes the shift and the second returns to the clock tab.
  function back() {
    if (target) setTarget(undefined);
    else if (opened) open(undefined);
    else setTab('clock');
  }
  // Active only while there is a layer to close. It stands above the early return below, as React
  // needs the same hooks in the same order at every render.
  useNativeBack(target !== undefined || opened !== undefined || tab !== 'clock', back, backLevel.page);
  const stepBack = useStepBack(onClose);

  // Closes the opened shift as well, so that coming back to a tab starts at its list.
  function choose(next: Tab) {
    setTab(next);
    open(undefined);
  }

  // The supervision replaces the whole page, but only while its target belongs to the profile in
  // view. If the data settles on another profile, the page is drawn instead of a stranger's
  // missions.
  if (target && target.profileId === profile?.id) {
    return (
      <EmployeeSupervisionPanel
        {...place}
        {...target}
        actorId={actorId}
        key={target.profileId}
        mode="self"
        onClose={() => setTarget(undefined)}
      />
    );
  }
  return (
    <View style={styles.page}>
      <SectionHead onBack={stepBack} title="I miei turni" />
      {profiles.length > 1 ? (
        <Profiles
          chosen={profile}
          onPick={(id) => {
            // The opened id belongs to the former profile's lists, so it is dropped along with the
            // change. The tab stays as it was.
            pick(id);
            open(undefined);
          }}
          profiles={profiles}
        />
      ) : null}
      {profile ? (
        <>
          <Text accessibilityRole="header" style={styles.name}>
            {`${profile.display_name} · ${t(profile.status)}`}
          </Text>
          <Tabs chosen={tab} onChoose={choose} tabs={tabs} />
          {opened ? (
            <ShiftDetailNb onClose={() => open(undefined)} shift={opened} />
          ) : tab === 'clock' ? (
            <Now
              missionOf={missionOf}
              onAttendance={onAttendance}
              onMission={(registerId) => setTarget({ profileId: profile.id, registerId })}
              work={work}
            />
          ) : (
            <Shifts onOpen={({ id }) => open(id)} shifts={work[tab]} />
          )}
        </>
      ) : (
        <Text
          message="Questo account non è collegato a un profilo dipendente in questo punto vendita."
          style={prose}
        />
      )}
    </View>
  );
}

/**
 * The chosen profile may be undefined, and then no chip is marked as selected.
 */
type ProfilesProps = { profiles: OperationsProfile[]; chosen?: OperationsProfile; onPick(id: string): void };

function Profiles({ profiles, chosen, onPick }: ProfilesProps) {
  return (
    <View style={styles.profiles}>
      {profiles.map(({ id, display_name }) => (
        <Chip key={id} name={display_name} onPress={() => onPick(id)} selected={id === chosen?.id} />
      ))}
    </View>
  );
}

type NowProps = {
  work: PersonalWork;
  /**
   * Takes the id of a clocked session and gives the register id of its mission, or undefined if
   * there is none to open.
   */
  missionOf(sessionId: string): string | undefined;
  /**
   * With a register id it opens that one mission; without one it opens the supervision of the
   * profile as a whole.
   */
  onMission(registerId?: string): void;
  onAttendance?(): void;
};

/** The shift that runs, with its mission, and what the worker needs at the store. */
function Now({ work: { current, review, profile }, missionOf, onMission, onAttendance }: NowProps) {
  // More than one session can be current, so they are listed rather than taken as one. Sessions
  // under review are just counted here. A QR value that is null, missing or empty leaves out the
  // whole card, so the plate is not asked to draw nothing.
  return (
    <>
      {current.length > 0 ? (
        <Card title="Turno in corso alla lettura">
          {current.map(({ id, clock_in }) => {
            // Looked up at each render, so the link appears as soon as the hook knows the mission.
            const mission = missionOf(id);
            return (
              <View key={id}>
                <Text style={prose}>{storeMoment(clock_in)}</Text>
                {mission ? (
                  <TextLink message="Apri la missione di questo turno" onPress={() => onMission(mission)} />
                ) : null}
              </View>
            );
          })}
        </Card>
      ) : (
        <Text message="Nessun turno corrente rilevato alla lettura." style={prose} />
      )}
      {review.length > 0 ? (
        <Text
          message="Turni aperti da verificare: {count}. Consulta lo storico."
          style={styles.warning}
          values={{ count: review.length }}
        />
      ) : null}
      {profile?.qr_value ? (
        <Card title="Il mio QR lavoratore">
          <QrPlate
            accessibilityMessage="Il mio QR lavoratore"
            quietZone={12}
            size={180}
            value={profile.qr_value}
          />
        </Card>
      ) : null}
      <TextLink message="Apri la supervisione del profilo" onPress={() => onMission()} />
      <Text message="La consultazione non registra entrate o uscite." style={smallPrint} />
      {onAttendance ? <TextLink message="Apri timbratura personale" onPress={onAttendance} /> : null}
    </>
  );
}

/**
 * Serves both the shifts and the plans tab, which is why the text for an empty list names neither.
 */
function Shifts({ shifts, onOpen }: { shifts: WorkShift[]; onOpen(shift: WorkShift): void }) {
  const { t } = useAppPreferences();
  if (shifts.length === 0) {
    return <Text message="Nessun turno registrato in questo elenco." style={prose} />;
  }
  return shifts.map((shift) => {
    // Null minutes mean that no duration was recorded, while 0 is a real value and reads "0 min".
    // A missing start is put into words in the same way, so the card can still be opened.
    const { id, start, state, minutes } = shift;
    return (
      <Pressable
        accessibilityRole="button"
        key={id}
        onPress={() => onOpen(shift)}
        style={({ pressed }) => [styles.card, pressed && styles.pressed]}
      >
        <Text style={styles.when}>{start ? storeMoment(start) : t('Non registrato')}</Text>
        <Text style={smallPrint}>
          {`${t(state)} · ${minutes === null ? t('Durata non registrata') : `${minutes} min`}`}
        </Text>
        <Text message="Apri dettaglio →" style={styles.open} />
      </Pressable>
    );
  });
}

const styles = StyleSheet.create({
  page: { gap: space.m },
  profiles: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  name: { color: colours.text, fontSize: font.strong, fontWeight: '700' },
  warning: { ...prose, color: colours.gold },
  card: { backgroundColor: colours.card, borderRadius: radius.large, gap: space.xs, padding: space.l },
  pressed: { opacity: 0.8 },
  when: { color: colours.text, fontSize: font.body, fontWeight: '700' },
  open: { color: colours.accentText, fontSize: font.small, fontWeight: '700' },
});
