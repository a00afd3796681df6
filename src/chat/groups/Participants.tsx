/*
 * Lists a group's people and lets an administrator change a person's role or remove them. The list
 * remembers which single row is open, and the row and its actions work only from what they are
 * given. Each change leaves through onStep with the sentence to show once it is done; the list
 * itself changes only when new participants come in with the props.
 */
import { useState } from 'react';
import { filled } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { MemberAvatar } from '#/ui/avatars/MemberAvatar';
import { Alert, Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours, font, radius, smallPrint, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import type { GroupInfo, GroupParticipant } from '../groupRules';
import { participantsLabel } from '../threadRules';
import { ActionButton } from './ActionButton';
import type { RunStep } from './useGroupCard';

type Props = { group: GroupInfo; busy: boolean; onStep: RunStep };

/** Who is in the group; an administrator opens a row to change what its person may do. */
export function Participants({ group: { participants, myRole }, busy, onStep }: Props) {
  const { t } = useAppPreferences();
  // The member's id, not the place in the list, so the right row stays open when the order
  // changes. One value means that opening a row closes the one before.
  const [opened, setOpened] = useState<string | null>(null);
  return (
    <View style={styles.list}>
      <Text style={smallPrint}>{participantsLabel(participants.length, t)}</Text>
      {participants.map((person) => {
        const isOpen = opened === person.memberId;
        // Nobody opens their own row: the administrator of a group of three gets two rows to
        // press. It is asked again before the actions are shown, so they vanish when the role is
        // lost, even if the row was open.
        const canOpen = myRole === 'admin' && !person.me;
        return (
          <View key={person.memberId}>
            <Person
              isOpen={isOpen}
              onPress={canOpen ? () => setOpened(isOpen ? null : person.memberId) : undefined}
              person={person}
            />
            {isOpen && canOpen ? <PersonActions busy={busy} onStep={onStep} person={person} /> : null}
          </View>
        );
      })}
    </View>
  );
}

type PersonProps = { person: GroupParticipant; isOpen: boolean; onPress?(): void };

/**
 * Whether onPress is given decides the form: without it the row is one plain accessible element,
 * with it a button that tells whether it is expanded.
 */
function Person({ person: { memberId, name, role, me }, isOpen, onPress }: PersonProps) {
  const { t } = useAppPreferences();
  const isAdmin = role === 'admin';
  // Read aloud in place of the row's content, so it has to say in words what the crown and badge
  // show.
  const label = isAdmin ? filled(t('{name}, amministra il gruppo'), { name }) : name;
  // Shared by both forms of the row, so they cannot come to differ.
  const about = (
    <>
      <MemberAvatar id={memberId} name={name} self={me} size={38} />
      <Written numberOfLines={1} style={styles.name}>
        {me ? `${name} ${t('(tu)')}` : name}
      </Written>
      {isAdmin ? (
        <View style={styles.badge}>
          <ShellIcon color={colours.gold} name="Crown" size={14} />
          <Text message="Admin" style={styles.admin} />
        </View>
      ) : null}
    </>
  );
  if (!onPress) {
    return (
      <View accessibilityLabel={label} accessible style={styles.person}>
        {about}
      </View>
    );
  }
  return (
    <Pressable
      accessibilityHint={t('Tocca per le azioni')}
      accessibilityLabel={label}
      accessibilityRole="button"
      accessibilityState={{ expanded: isOpen }}
      onPress={onPress}
      style={styles.person}
    >
      {about}
      <ShellIcon color={colours.muted} name={isOpen ? 'ChevronUp' : 'ChevronDown'} size={18} />
    </Pressable>
  );
}

type ActionsProps = { person: GroupParticipant; busy: boolean; onStep: RunStep };

/**
 * Shown under an open row. Both actions rest while busy is true, so a second step does not start
 * from here during the first.
 */
function PersonActions({ person: { memberId, name, role }, busy, onStep }: ActionsProps) {
  const { t } = useAppPreferences();
  const isAdmin = role === 'admin';

  function changeRole() {
    // The role is still the one from before the change, so the sentence tells the opposite: for an
    // administrator the command asks for member, and the words say that they no longer administer.
    const done = isAdmin ? '{name} non amministra più il gruppo.' : '{name} ora amministra il gruppo.';
    void onStep({ op: 'role', memberId, role: isAdmin ? 'member' : 'admin' }, filled(t(done), { name }));
  }
  // A role is changed at the first press, while a removal waits for a second one in the alert.
  function askToRemove() {
    const done = filled(t('{name} rimosso dal gruppo.'), { name });
    Alert.alert(
      filled(t('Rimuovere {name}?'), { name }),
      t('Non potrà più leggere né scrivere in questo gruppo.'),
      [
        { text: t('Annulla'), style: 'cancel' },
        {
          text: t('Rimuovi'),
          style: 'destructive',
          // Sent only from this button; Annulla has no handler and leaves everything as it was.
          onPress: () => void onStep({ op: 'remove', memberId }, done),
        },
      ],
    );
  }

  return (
    <View style={styles.actions}>
      <View style={styles.action}>
        <ActionButton
          disabled={busy}
          icon={isAdmin ? 'ShieldOff' : 'Crown'}
          kind="quiet"
          label={isAdmin ? 'Togli admin' : 'Rendi admin'}
          onPress={changeRole}
        />
      </View>
      <View style={styles.action}>
        <ActionButton disabled={busy} icon="Trash" kind="danger" label="Rimuovi" onPress={askToRemove} />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  list: { gap: space.xs },
  person: { alignItems: 'center', flexDirection: 'row', gap: space.m, minHeight: 52 },
  name: { color: colours.text, flex: 1, fontSize: font.strong },
  badge: {
    alignItems: 'center',
    backgroundColor: colours.raised,
    borderRadius: radius.round,
    flexDirection: 'row',
    gap: space.xs,
    paddingHorizontal: space.s,
    paddingVertical: 3,
  },
  admin: { color: colours.gold, fontSize: font.small, fontWeight: '700' },
  actions: { flexDirection: 'row', gap: space.s, paddingBottom: space.s },
  action: { flex: 1 },
});
