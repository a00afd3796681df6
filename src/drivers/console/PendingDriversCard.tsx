/*
 * Shows a store's manager the drivers who wait for approval and approves them one at a time. The
 * roster is read every minute and filtered down to the applicants; a press sends a command built
 * from that row, and the command can have the roster read again. The buttons depend on the state
 * of the command and on whether the list has just moved. With no applicants the card draws
 * nothing, unless a command without a confirmed outcome still has something to say.
 */
import { useState } from 'react';
import type { GetToken } from '#/core/requests/exchange';
import { useJustChanged } from '#/core/screen/useJustChanged';
import { useReading } from '#/core/screen/useReading';
import { counted, filled } from '#/i18n/filled';
import { showToast } from '#/platform/toast';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Button } from '#/ui/Button';
import { Pressable, ScrollView, StyleSheet, Text, View } from '#/ui/kit';
import { Notice } from '#/ui/Notice';
import { ShellIcon } from '#/ui/ShellIcon';
import { TextLink } from '#/ui/TextLink';
import { colours, font, radius, smallPrint, space } from '#/ui/theme';
import { useLowScreen } from '#/ui/useLowScreen';
import { Written } from '#/ui/Written';
import { readDriverRoster } from '../lifecycle/driverClient';
import { driverMessage } from '../lifecycle/driverMessages';
import type { DriverRoster, DriverView } from '../lifecycle/driverRecords';
import { DRIVER_COMMAND_CONFIRMED, useDriverCommand } from '../useDriverCommand';

type Props = {
  origin: string;
  getToken: GetToken;
  actorId: string;
  merchantId: string;
  /** Opens the store's drivers' department. */
  onOpenDrivers(): void;
};

/**
 * The userId is narrowed to a string, which the command needs as its driverUserId; applicantsOf is
 * where that is checked.
 */
type Applicant = DriverView & { userId: string };

/** The people who want to drive for the store and wait for its word; nothing while nobody does. */
export function PendingDriversCard({ origin, getToken, actorId, merchantId, onOpenDrivers }: Props) {
  const { t } = useAppPreferences();
  // The reading and the command share this scope, so what is approved belongs to the same store
  // and account as what is listed.
  const scope = { origin, actorId, merchantId, manager: true };
  const roster = useReading({
    about: [origin, actorId, merchantId],
    read: () => readDriverRoster(scope, getToken),
    every: 60_000,
  });
  const command = useDriverCommand(scope, getToken, roster.refresh);
  // Worked out from the roster at each render and not kept in state, so an approved driver leaves
  // as soon as the roster says so. The ids are then joined into one string, so that a new array
  // with the same people does not count as a change: 'a,b' turning into 'b' holds the buttons back
  // for 500 ms, 'a,b' read again does not.
  const applicants = applicantsOf(roster.value);
  // Who was approved goes, and the next one comes up under the finger.
  const hasMoved = useJustChanged(applicants.map(({ userId }) => userId).join(), 500);
  // On a low screen one line tells of them, and the store's tools stay in sight.
  const isLow = useLowScreen();
  // The height of the screen decides how the card starts; after that the fold belongs to whoever
  // presses the head.
  const [isOpen, setOpen] = useState(!isLow);
  const { busy, ready, pending } = command;
  // After the app was closed, nothing else says why nobody can be approved.
  const message = command.message || (pending && !busy ? driverMessage(undefined) : '');
  // Keeps the card up without applicants while a command is still pending and there is a message
  // about it. Otherwise the applicant could vanish from the list and take the warning along.
  const isLeftOpen = pending !== null && message !== '';
  // Has to come after all the hooks above, because React needs them called in the same order at
  // each render.
  if (applicants.length === 0 && !isLeftOpen) return null;

  // The binding, the revision and the request key go out as they were read with the row, so the
  // command refers to the state the manager had in view. A second press on the same unchanged row
  // sends the same request key.
  async function approve({ userId, expectedBinding, revision, requestKey }: Applicant) {
    const isDone = await command.send({
      action: 'driverLifecycle',
      merchantId,
      driverUserId: userId,
      decision: 'approve',
      expectedBinding,
      expectedRevision: revision,
      requestKey,
    });
    // The applicants here are those of the render in which the button was pressed, so the one just
    // approved still counts. With two at the press the card stays and shows the outcome itself;
    // with one it goes on to the toast.
    if (!isDone || applicants.length > 1) return;
    // With the last one the card goes, and what it says: whoever applies next brings it back.
    command.hush();
    // hasLeft is optional: a getToken without it gives undefined, and the toast is shown. Once it
    // reports true, nothing is said.
    if (!getToken.hasLeft?.()) showToast(t(DRIVER_COMMAND_CONFIRMED));
  }
  // The case of 0 is reached just when an unconfirmed command keeps the card open. One applicant
  // has a sentence without a number, and three give '3 driver da approvare'.
  const title =
    applicants.length === 0
      ? t('Operazione conservata')
      : applicants.length === 1
        ? t('Nuovo driver da approvare')
        : counted(t, '{count} driver da approvare', applicants.length);
  // The commands share one busy and one pending state, so while one is on its way or unconfirmed
  // the buttons of all rows are off. The accessible label carries the name, since a row of buttons
  // that all read 'Approva' could not be told apart by ear. The notice stands outside the
  // scrolling rows, so it stays visible however many there are.
  return (
    <View style={styles.card}>
      <Pressable
        accessibilityRole="button"
        accessibilityState={{ expanded: isOpen }}
        onPress={() => setOpen(!isOpen)}
        style={styles.head}
      >
        <ShellIcon color={colours.accentText} name="Bike" />
        <Text message={title} style={styles.title} />
        <ShellIcon color={colours.muted} name={isOpen ? 'ChevronUp' : 'ChevronDown'} size={20} />
      </Pressable>
      {isOpen ? (
        <View style={styles.content}>
          {applicants.length > 0 ? (
            <Text message="Controlla la richiesta prima di renderlo operativo" style={smallPrint} />
          ) : null}
          <ScrollView
            contentContainerStyle={styles.applicantRows}
            nestedScrollEnabled
            style={styles.applicants}
          >
            {applicants.map((applicant) => (
              <View key={applicant.userId} style={styles.applicant}>
                <Written numberOfLines={1} style={styles.name}>
                  {applicant.name}
                </Written>
                <Button
                  accessibilityLabel={filled(t('Approva {name}'), { name: applicant.name })}
                  disabled={busy || !ready || pending !== null || hasMoved}
                  message={busy ? 'Attendi' : 'Approva'}
                  onPress={() => void approve(applicant)}
                />
              </View>
            ))}
          </ScrollView>
          <Notice kind={command.outcome === 'done' ? 'good' : 'error'} message={message} />
          <TextLink message="Apri gestione Driver ›" onPress={onOpenDrivers} />
        </View>
      ) : null}
    </View>
  );
}

/**
 * A roster not read yet and one that is not enabled both give an empty list, which the card treats
 * like having no applicants.
 */
function applicantsOf(roster?: DriverRoster): Applicant[] {
  if (!roster?.enabled) return [];
  // Being pending is not enough: the record must have an account to approve, and the roster itself
  // must allow the action. A pending driver without 'approve' among the allowed actions is left
  // out rather than shown with a dead button.
  return roster.drivers.filter(
    (driver): driver is Applicant =>
      driver.status === 'pending' && driver.userId !== null && driver.allowedActions.includes('approve'),
  );
}

/**
 * Title and name take the free width, which keeps the chevron and the buttons at the right edge
 * and lets a long name be cut to its one line instead of pushing the button out.
 */
const styles = StyleSheet.create({
  card: { backgroundColor: colours.card, borderRadius: radius.large, paddingHorizontal: space.m },
  head: { alignItems: 'center', flexDirection: 'row', gap: space.m, minHeight: 48 },
  title: { color: colours.text, flex: 1, fontSize: font.body, fontWeight: '800' },
  content: { gap: space.xs, paddingBottom: space.xs },
  /** A store that many apply to keeps its tools in sight. */
  applicants: { flexGrow: 0, maxHeight: 116 },
  applicantRows: { gap: space.s, paddingTop: space.xs },
  applicant: { alignItems: 'center', flexDirection: 'row', gap: space.m },
  name: { color: colours.text, flex: 1, fontSize: font.body, fontWeight: '600' },
});
