import { useAppPreferences } from '#/ui/AppPreferences';
import { MemberAvatar } from '#/ui/avatars/MemberAvatar';
import { IconButton } from '#/ui/IconButton';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { LongList } from '#/ui/LongList';
import { SearchField } from '#/ui/SearchField';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours, font, prose, quietGround, radius, smallPrint, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import type { EmployeeProfile } from '../../lifecycle/employeeRecords';
import { contactOf, isFormer } from '../people/peopleOrder';
import { lastActivityLabel } from './personStats';

/** What shows of somebody, whether they come from the register or from the store's day. */
export type TeamPerson = Pick<
  EmployeeProfile,
  | 'profileId'
  | 'userId'
  | 'displayName'
  | 'email'
  | 'phone'
  | 'status'
  | 'present'
  | 'lastActivityAt'
  | 'rateMinor'
>;

type Props<Person extends TeamPerson> = {
  /** Those whom the search finds, in their order. */
  people: Person[];
  search: string;
  onSearch(search: string): void;
  /** Whether those who have left show. */
  former: boolean;
  onFormer(): void;
  onOpen(person: Person): void;
  onNew(): void;
  onQr(): void;
  newDisabled: boolean;
  hideActions?: boolean;
  locale: string;
  /** The people have been read. */
  loaded: boolean;
};

/** A store's people, and below them those who have left. */
export function PersoneListNb<Person extends TeamPerson>(props: Props<Person>) {
  const { people, search, onSearch, onOpen, locale, loaded, hideActions = false } = props;
  const current = people.filter((person) => !isFormer(person));
  const left = people.filter(isFormer);
  const rows = (shown: Person[]) => (
    <LongList items={shown.map((person) => ({ id: person.profileId, person }))} rowHeight={86}>
      {({ id, person }) => <Row key={id} locale={locale} onOpen={onOpen} p={person} />}
    </LongList>
  );
  return (
    <View style={styles.list}>
      <View style={styles.line}>
        <View style={styles.grow}>
          <Text accessibilityRole="header" message="Persone" style={styles.title} />
          <Text message="Prima chi è in servizio, poi le attività più recenti" style={smallPrint} />
        </View>
        {hideActions ? null : <Actions {...props} />}
      </View>
      <SearchField
        label="Cerca per nome, email o telefono"
        maxLength={200}
        onChange={onSearch}
        text={search}
      />
      {rows(current)}
      {loaded && current.length === 0 ? <Text message="Nessuna persona trovata" style={prose} /> : null}
      {left.length > 0 ? <FormerHead {...props} count={left.length} /> : null}
      {props.former ? rows(left) : null}
    </View>
  );
}

type ActionProps = { onNew(): void; onQr(): void; newDisabled: boolean };

function Actions({ onNew, onQr, newDisabled }: ActionProps) {
  return (
    <>
      <IconButton icon="QR" message="Attiva con QR" onPress={onQr} style={styles.code} />
      <Pressable
        accessibilityMessage="Aggiungi persona"
        accessibilityRole="button"
        accessibilityState={{ disabled: newDisabled }}
        disabled={newDisabled}
        onPress={onNew}
        style={({ pressed }) => [styles.add, pressed && styles.pressed, newDisabled && styles.off]}
      >
        <Text message="+ Nuovo" style={styles.addText} />
      </Pressable>
    </>
  );
}

function FormerHead({ count, former, onFormer }: { count: number; former: boolean; onFormer(): void }) {
  const { t } = useAppPreferences();
  return (
    <Pressable
      accessibilityMessage="Non più nel team"
      accessibilityRole="button"
      accessibilityState={{ expanded: former }}
      onPress={onFormer}
      style={styles.former}
    >
      <Text style={[styles.name, styles.grow]}>{`${t('Non più nel team')} (${count})`}</Text>
      <ShellIcon color={colours.muted} name={former ? 'ChevronDown' : 'ChevronRight'} />
    </Pressable>
  );
}

type RowProps<Person> = { p: Person; locale: string; onOpen(person: Person): void };

export function Row<Person extends TeamPerson>({ p, locale, onOpen }: RowProps<Person>) {
  const { t } = useAppPreferences();
  const { displayName, userId, present, lastActivityAt } = p;
  const seen = lastActivityLabel(lastActivityAt, locale, '');
  return (
    <Pressable
      accessibilityLabel={`${t('Apri persona')} ${displayName}`}
      accessibilityRole="button"
      accessibilityValue={{ text: t(present ? 'Presente' : isFormer(p) ? 'Non attivo' : '') }}
      onPress={() => onOpen(p)}
      style={({ pressed }) => [styles.row, pressed && styles.pressed, isFormer(p) && styles.left]}
    >
      <View>
        <MemberAvatar
          color={present ? '#10b981' : 'rgba(230,30,75,.12)'}
          id={userId}
          name={displayName}
          size={44}
          textStyle={{ color: present ? '#ffffff' : colours.accentText }}
        />
        {present ? <View style={styles.dot} /> : null}
      </View>
      <View style={styles.grow}>
        <View style={styles.line}>
          <Written numberOfLines={1} style={styles.name}>
            {displayName}
          </Written>
          {present ? <Text message="Presente" style={[styles.badge, styles.here]} /> : null}
          {isFormer(p) ? <Text message="Non attivo" style={styles.badge} /> : null}
        </View>
        <Text numberOfLines={1} style={smallPrint}>
          {contactOf(p)}
        </Text>
        <Text style={smallPrint}>{seen ? `${t('Ultima attività')} ${seen}` : t('Mai in turno')}</Text>
      </View>
      <ShellIcon color={colours.muted} name="ChevronRight" size={18} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  list: { gap: space.m },
  line: { alignItems: 'center', flexDirection: 'row', gap: space.s },
  grow: { flex: 1, gap: 2 },
  title: { color: colours.text, fontSize: font.title, fontWeight: '800' },
  code: { ...quietGround, borderRadius: radius.medium },
  add: {
    backgroundColor: colours.accent,
    borderRadius: radius.medium,
    justifyContent: 'center',
    minHeight: 44,
    paddingHorizontal: space.l,
  },
  addText: { color: '#ffffff', fontSize: font.body, fontWeight: '700' },
  pressed: { opacity: 0.8 },
  off: { opacity: 0.45 },
  former: { alignItems: 'center', flexDirection: 'row', minHeight: 44 },
  row: {
    alignItems: 'center',
    backgroundColor: colours.card,
    borderRadius: radius.large,
    flexDirection: 'row',
    gap: space.m,
    marginBottom: space.s,
    padding: space.m,
  },
  left: { opacity: 0.6 },
  dot: {
    backgroundColor: '#10b981',
    borderColor: colours.card,
    borderRadius: 7,
    borderWidth: 2,
    bottom: 0,
    height: 14,
    position: 'absolute',
    right: 0,
    width: 14,
  },
  name: { color: colours.text, flexShrink: 1, fontSize: font.body, fontWeight: '700' },
  badge: {
    backgroundColor: colours.raised,
    borderRadius: radius.round,
    color: colours.text,
    fontSize: font.tiny,
    fontWeight: '700',
    overflow: 'hidden',
    paddingHorizontal: space.s,
    paddingVertical: 2,
  },
  here: { backgroundColor: '#047857', color: '#ffffff' },
});
