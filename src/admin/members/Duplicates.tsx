import { counted, filled } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Button } from '#/ui/Button';
import { Card } from '#/ui/Card';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { LongList } from '#/ui/LongList';
import { Failure } from '#/ui/Notice';
import { colours, font, prose, quietGround, radius, smallPrint, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { fullDay } from '../network/activity';
import { isReason, ReasonField } from '../ReasonField';
import { type DuplicateGroup, type DuplicateMember, duplicatesMessage } from './bulk';
import type { Bulk } from './useBulk';

type Props = {
  bulk: Bulk;
  reason: string;
  onReason(reason: string): void;
  selected: readonly DuplicateMember[];
  onSelect(members: DuplicateMember[]): void;
};

/** Members who seem to have signed up more than once: an administrator ticks whom to suspend. */
export function Duplicates({ bulk, reason, onReason, selected, onSelect }: Props) {
  const { t } = useAppPreferences();
  const { duplicates, busy, suspend, isSuspending } = bulk;
  const { value: groups, failure, read } = duplicates;
  const isSelected = ({ memberId }: DuplicateMember) => selected.some((one) => one.memberId === memberId);
  // Since the list was read again, somebody may be no duplicate any more.
  const chosen = (groups ?? []).flatMap(({ members }) => members.filter(isSelected));

  function toggle(member: DuplicateMember) {
    const others = selected.filter(({ memberId }) => memberId !== member.memberId);
    onSelect(isSelected(member) ? others : [...others, member]);
  }

  function suspended() {
    onSelect([]);
    onReason('');
    void read();
  }

  return (
    <>
      <Failure message={failure ? duplicatesMessage(failure) : ''} onRetry={read} />
      {groups?.length === 0 ? <Text message="Nessun duplicato rilevato." style={prose} /> : null}
      <LongList items={groups ?? []} rowHeight={220}>
        {(group) => (
          <Group busy={busy} group={group} isSelected={isSelected} key={group.id} onToggle={toggle} />
        )}
      </LongList>
      {chosen.length > 0 ? (
        <Card>
          <ReasonField busy={busy} label="Motivo" onChange={onReason} reason={reason} />
          <Button
            busy={isSuspending}
            disabled={busy || !isReason(reason)}
            kind="danger"
            message={counted(t, 'Sospendi {count} selezionati', chosen.length)}
            onPress={() => suspend(chosen, reason, suspended)}
          />
        </Card>
      ) : null}
    </>
  );
}

type GroupProps = {
  group: DuplicateGroup;
  busy: boolean;
  isSelected(member: DuplicateMember): boolean;
  onToggle(member: DuplicateMember): void;
};

function Group({ group: { name, members }, busy, isSelected, onToggle }: GroupProps) {
  const title = `${name} (${members.length})`;
  return (
    <View style={styles.entry}>
      <Card>
        <Written accessibilityRole="header" style={styles.name}>
          {title}
        </Written>
        {members.map((member) => (
          <Account
            disabled={busy || member.isAdmin}
            isSelected={isSelected(member)}
            key={member.memberId}
            member={member}
            onPress={() => onToggle(member)}
          />
        ))}
      </Card>
    </View>
  );
}

type AccountProps = { member: DuplicateMember; isSelected: boolean; disabled: boolean; onPress(): void };

function Account({ member, isSelected, disabled, onPress }: AccountProps) {
  const { t } = useAppPreferences();
  const { email, createdOn, balance, children, isAdmin, managedPv } = member;
  const choice = `${isSelected ? '☑' : '☐'} ${email}`;
  const facts = [
    fullDay(createdOn),
    `${balance} NB`,
    counted(t, '{count} diretti', children),
    isAdmin && t('ADMIN (non sospendibile)'),
    managedPv && filled(t('gestisce {count} PV'), { count: managedPv }),
  ];
  return (
    <Pressable
      accessibilityRole="checkbox"
      accessibilityState={{ checked: isSelected, disabled }}
      disabled={disabled}
      onPress={onPress}
      style={[styles.account, member.isAdmin && styles.off]}
    >
      <Written style={styles.email}>{choice}</Written>
      <Written style={smallPrint}>{facts.filter(Boolean).join(' · ')}</Written>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  entry: { paddingBottom: space.m },
  name: { color: colours.text, fontSize: font.strong, fontWeight: '700', textTransform: 'capitalize' },
  account: {
    ...quietGround,
    borderRadius: radius.medium,
    gap: 2,
    justifyContent: 'center',
    minHeight: 52,
    paddingHorizontal: space.m,
    paddingVertical: space.s,
  },
  off: { opacity: 0.5 },
  email: { color: colours.text, fontSize: font.body, fontWeight: '600' },
});
