/*
 * Shows a store's staff as cards with their account, status and two rights, under a heading that
 * counts who holds any. It only reads the state it is given; the one way on is the button of a
 * card, which hands that card's profile to the state's open function. Until a reading exists the
 * heading and the note about an empty team stay away, so that a list not yet read does not look
 * like a store without people.
 */
import { useAppPreferences } from '#/ui/AppPreferences';
import { Button } from '#/ui/Button';
import { Card } from '#/ui/Card';
import { StyleSheet, Text, View } from '#/ui/kit';
import { LongList } from '#/ui/LongList';
import { Notice } from '#/ui/Notice';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours, font, prose, radius, smallPrint, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { initialsOf } from '../attendance/EmployeeClockNb';
import { AccountName, bindingLabels, statusLabel } from './AccountName';
import type { StaffPermissionProfile } from './staffPermissions';
import type { StaffPermissionsState } from './useStaffPermissions';

/**
 * One right is enough. The heading's count and the line at the foot of each card both use this, so
 * they cannot disagree: of three people with menu only, nothing, and both rights, the heading says
 * 2/3.
 */
const holdsAny = ({ canManageMenu, canManageStaff }: StaffPermissionProfile) =>
  canManageMenu || canManageStaff;

/** All of the store's people with the rights that they hold. */
export function PermissionList({ state }: { state: StaffPermissionsState }) {
  // When the reading says that rights are not managed here, the cards still show but cannot be
  // opened; isLocked closes them in the same way.
  const { permissions, isLocked, isManaged, open } = state;
  // The empty list stands both for no reading and for a reading without people. Whatever must tell
  // these apart has to test permissions as well, as the heading and the last note do.
  const profiles = permissions?.profiles ?? [];
  return (
    <>
      <Text
        message="Solo deleghe esplicite per dipendenti del punto vendita. Nessuna configurazione significa entrambi i permessi spenti."
        style={prose}
      />
      {permissions && !isManaged ? (
        <Notice
          kind="hint"
          message="La gestione dei permessi staff non è ancora attiva. Le informazioni disponibili sono in sola lettura."
        />
      ) : null}
      {permissions ? (
        <View style={styles.head}>
          <ShellIcon color={colours.accentText} name="Shield" size={28} />
          <View style={styles.grow}>
            <Text accessibilityRole="header" message="Permessi del team" style={styles.name} />
            <Text message="Funzione reale e tasto Kwikko vengono controllati insieme." style={smallPrint} />
            <Text
              message="{given}/{all} configurati"
              style={styles.count}
              values={{ given: profiles.filter(holdsAny).length, all: profiles.length }}
            />
          </View>
        </View>
      ) : null}
      <LongList items={profiles.map((profile) => ({ id: profile.profileId, profile }))} rowHeight={250}>
        {({ id, profile }) => (
          <View key={id} style={styles.row}>
            <PersonCard disabled={isLocked || !isManaged} onOpen={() => open(profile)} profile={profile} />
          </View>
        )}
      </LongList>
      {permissions && profiles.length === 0 ? (
        <Text message="Nessun profilo staff disponibile." style={prose} />
      ) : null}
    </>
  );
}

/**
 * onOpen takes no argument: the list has already bound it to the profile, so a card cannot open
 * somebody else's.
 */
type CardProps = { profile: StaffPermissionProfile; disabled: boolean; onOpen(): void };

/**
 * Draws one person from the profile alone. The warning, the account line and the two rights are
 * decided separately, so a card can name an account and still say that the link does not hold.
 */
function PersonCard({ profile, disabled, onOpen }: CardProps) {
  const { name, bindingStatus, linkedUserId, canManageMenu, canManageStaff, status } = profile;
  // Only 'linked' counts as good. The four other states share the badge for a missing account, and
  // the line from bindingLabels below then says which of them it is, for instance a revoked role.
  const isLinked = bindingStatus === 'linked';
  return (
    <Card>
      <View style={styles.person}>
        <View style={styles.initials}>
          <Written style={styles.letters}>{initialsOf(name)}</Written>
        </View>
        <View style={styles.grow}>
          <Written style={styles.name}>{name}</Written>
          <View style={styles.badges}>
            <Badge good={isLinked} message={isLinked ? 'Account collegato' : 'Account mancante'} />
            <Badge good={status === 'active'} message={statusLabel(status)} />
          </View>
        </View>
      </View>
      {isLinked ? null : (
        <>
          <Text message={bindingLabels[bindingStatus]} style={styles.warning} />
          <Text
            message="Collega prima l’account: senza collegamento nessun permesso può funzionare."
            style={smallPrint}
          />
        </>
      )}
      {linkedUserId ? <AccountName account={profile} message="Account: {account}" /> : null}
      <View>
        <Right isOn={canManageMenu} name="Gestione menu" />
        <Right isOn={canManageStaff} name="Gestione permessi staff" />
      </View>
      <View style={styles.foot}>
        <Text
          message={holdsAny(profile) ? 'Permessi salvati' : 'Da configurare'}
          style={[smallPrint, styles.grow]}
        />
        <Details disabled={disabled} name={name} onPress={onOpen} />
      </View>
    </Card>
  );
}

/**
 * The visible word is the same on all cards, so the spoken label adds the person's name; the tests
 * find the button by that label too. The name is taken out first, so that only disabled and
 * onPress are spread onto the button.
 */
function Details({ name, ...button }: { name: string; disabled: boolean; onPress(): void }) {
  const { t } = useAppPreferences();
  return (
    <Button
      {...button}
      accessibilityLabel={`${t('Modifica permessi')} ${name}`}
      kind="quiet"
      message="Dettagli"
    />
  );
}

/**
 * When good is false the second style is false as well, which a style array skips, leaving the
 * muted look.
 */
function Badge({ message, good }: { message: string; good: boolean }) {
  return (
    <View style={[styles.badge, good && styles.good]}>
      <Text message={message} style={[styles.badgeText, good && styles.goodText]} />
    </View>
  );
}

/**
 * One line for one right. The name takes the free width, so the words for on and off line up at
 * the right edge.
 */
function Right({ name, isOn }: { name: string; isOn: boolean }) {
  return (
    <View style={styles.right}>
      <Text message={name} style={[styles.text, styles.grow]} />
      <Text message={isOn ? 'attiva' : 'spenta'} style={[styles.text, isOn ? styles.goodText : styles.off]} />
    </View>
  );
}

/**
 * The grow style is shared by the heading, the person, the rights and the foot: changing it moves
 * all of these. The initials are a fixed square with a round radius, so width and height must stay
 * equal for a circle. The badges may wrap where two do not fit side by side.
 */
const styles = StyleSheet.create({
  head: {
    alignItems: 'center',
    backgroundColor: colours.card,
    borderRadius: radius.large,
    flexDirection: 'row',
    gap: space.m,
    padding: space.l,
  },
  grow: { flex: 1 },
  row: { marginBottom: space.m },
  person: { alignItems: 'center', flexDirection: 'row', gap: space.m },
  initials: {
    alignItems: 'center',
    backgroundColor: colours.accent,
    borderRadius: radius.round,
    height: 44,
    justifyContent: 'center',
    width: 44,
  },
  letters: { color: '#ffffff', fontSize: font.body, fontWeight: '800' },
  name: { color: colours.text, fontSize: font.strong, fontWeight: '700' },
  count: { color: colours.text, fontSize: font.small, fontWeight: '700' },
  badges: { flexDirection: 'row', flexWrap: 'wrap', gap: space.xs, paddingTop: space.xs },
  badge: {
    backgroundColor: colours.raised,
    borderRadius: radius.round,
    paddingHorizontal: space.s,
    paddingVertical: 3,
  },
  good: { backgroundColor: colours.goodGround },
  badgeText: { color: colours.muted, fontSize: font.tiny, fontWeight: '700' },
  goodText: { color: colours.good },
  warning: { color: colours.warning, fontSize: font.small, lineHeight: 19 },
  right: { flexDirection: 'row', gap: space.s, paddingVertical: 2 },
  text: { color: colours.text, fontSize: font.body },
  off: { color: colours.muted },
  foot: { alignItems: 'center', flexDirection: 'row', gap: space.s },
});
