/*
 * Draws the opening screen of the account tab as one column: the person, the operational tools,
 * the quick keys, two tiles and the preferences. HubHome passes its whole props on to Header and
 * Operations, and each picks out what it needs. Nothing is fetched or navigated here: a press goes
 * up through a callback, and for sections of the hub that is onOpen with the name of the section.
 * The one piece of state is whether the quick keys are unfolded, and it lives in QuickKeys.
 */
import { type ReactNode, useState } from 'react';
import type { MemberView } from '#/member/memberFormat';
import { useAppPreferences } from '#/ui/AppPreferences';
import { MemberAvatar } from '#/ui/avatars/MemberAvatar';
import { CountBadge } from '#/ui/CountBadge';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours, font, radius, smallPrint, space } from '#/ui/theme';
import { unspoken } from '#/ui/unspoken';
import { Written } from '#/ui/Written';
import type { AccountHubPanelProps, HubSection } from './AccountHubPanel';
import { AppearancePreferences } from './AppearancePreferences';
import { hubEntries } from './hubEntries';
import { MenuGroup, MenuRow } from './MenuRow';
import { serviceAvailable } from './service/serviceTools';

/**
 * The value and the loading flag of me are independent: a member already known can be there while
 * a newer reading is under way, and both can be absent after a reading that gave nothing.
 */
type Props = AccountHubPanelProps & {
  me: { value?: MemberView; loading: boolean };
  isAdmin: boolean;
  onOpen(section: HubSection): void;
  onGuide(): void;
  isServing: boolean;
  onStartService(): void;
};

/** What the account tab opens with: who the person is, what they work with, and how they like the app. */
export function HubHome(props: Props) {
  const { me, onOpen, onOrders, onGuide } = props;
  // The three conditions on me exclude one another, so exactly one of them draws. A known member
  // gets the header even during another reading, which keeps it from flickering back to the
  // placeholder. Loading without a value gives the placeholder. With neither, a plain row still
  // leads to the profile, so that it stays within reach when the member could not be read.
  return (
    <>
      {me.value ? <Header {...props} member={me.value} /> : null}
      {me.loading && !me.value ? <HeaderToCome /> : null}
      {me.value || me.loading ? null : (
        <MenuGroup>
          <MenuRow
            icon="User"
            onPress={() => onOpen('profile')}
            subtitle="Dati personali, preferenze e sicurezza"
            title="Profilo"
          />
        </MenuGroup>
      )}
      <Operations {...props} />
      <QuickKeys count={props.quickCount} settings={props.quickSettings} />
      <View style={styles.tiles}>
        <Tile
          icon="Bag"
          onPress={onOrders}
          subtitle="Stato, storico e ricevute email"
          title="I miei ordini"
        />
        <Tile
          icon="History"
          onPress={() => onOpen('transactions')}
          subtitle="Storico completo dei movimenti Nubix"
          title="Transazioni"
        />
      </View>
      <View style={styles.block}>
        <Text accessibilityRole="header" message="PREFERENZE" style={styles.heading} />
        <MenuGroup>
          <AppearancePreferences />
          <MenuRow icon="Book" onPress={onGuide} subtitle="Guida a Nubix" title="Come funziona" />
        </MenuGroup>
      </View>
    </>
  );
}

/**
 * Takes the member as a prop of its own because HubHome has already checked that it is there;
 * me.value would still be optional here.
 */
function Header(props: Props & { member: MemberView }) {
  const { member, origin, getToken, unread, onOpen, onNotifications } = props;
  const { t } = useAppPreferences();
  const { displayName, memberId } = member;
  // The person and the bell are siblings, not one inside the other, so each is a button of its own
  // for touch and for screen readers. The spoken label of the bell carries the number only when
  // there is one: 3 unread gives “Notifiche 3”, 0 gives just “Notifiche”. An empty display name
  // still leaves the avatar a “?” to work with.
  return (
    <View style={styles.header}>
      <Pressable
        accessibilityLabel={displayName}
        accessibilityRole="button"
        onPress={() => onOpen('profile')}
        style={({ pressed }) => [styles.person, pressed && styles.pressed]}
      >
        <MemberAvatar
          getToken={getToken}
          id={memberId}
          name={displayName || '?'}
          origin={origin}
          self
          size={48}
        />
        <View style={styles.words}>
          <Written numberOfLines={1} style={styles.name}>
            {displayName}
          </Written>
          <Text
            message="Profilo, attività e preferenze personali"
            numberOfLines={2}
            style={styles.subtitle}
          />
        </View>
        <ShellIcon color={colours.muted} name="ChevronRight" size={18} />
      </Pressable>
      <Pressable
        accessibilityLabel={unread > 0 ? `${t('Notifiche')} ${unread}` : t('Notifiche')}
        accessibilityRole="button"
        onPress={onNotifications}
        style={({ pressed }) => [styles.bell, pressed && styles.pressed]}
      >
        <ShellIcon color={colours.text} name="Bell" />
        <CountBadge count={unread} />
      </Pressable>
    </View>
  );
}

/**
 * Borrows the header and person styles and a circle as wide as the 48 point avatar, so that the
 * blocks below hardly move when the real header takes its place.
 */
function HeaderToCome() {
  return (
    <View {...unspoken} style={[styles.header, styles.person]}>
      <View style={styles.photoToCome} />
      <View style={styles.words}>
        <View style={styles.nameToCome} />
        <View style={styles.lineToCome} />
      </View>
    </View>
  );
}

function Operations(props: Props) {
  const { pvAccess, isDriver, isAdmin, standing, allowedQuickKeys, onOpen } = props;
  // Who sees which row is decided in hubEntries, from the facts handed over here. A new rule about
  // access belongs there, while this component only maps each flag to its row.
  const entries = hubEntries({
    pv: pvAccess,
    driver: isDriver,
    employee: standing.employee,
    admin: isAdmin,
    known: standing.known,
  });
  const service = serviceAvailable(allowedQuickKeys, isDriver);
  // The comparison is strict: an entry has to be exactly true to keep the block on screen. With no
  // service and no true entry the whole block goes, since otherwise a heading would stand above an
  // empty card.
  if (!service && !Object.values(entries).includes(true)) return null;

  // Two rows choose their target when pressed. The driver row uses onDriverArea if the parent gave
  // one and otherwise falls back to onManagement with 'driver'. The shifts row opens 'attendance'
  // while rulesPending is set, and 'work' after that. The three onboarding rows hang on a single
  // flag, so they come and go together.
  return (
    <View style={styles.block}>
      <Text accessibilityRole="header" message="GESTIONE OPERATIVA" style={styles.heading} />
      <Text message="Apri direttamente lo strumento che ti serve" style={styles.subtitle} />
      <MenuGroup>
        {service ? <ServiceRow {...props} /> : null}
        {entries.pv ? (
          <MenuRow
            icon="Store"
            onPress={() => props.onManagement('pvWorkspace')}
            subtitle="Ordini, sala, consegne, menu e dati"
            title="Punto vendita"
          />
        ) : null}
        {entries.driver ? (
          <MenuRow
            icon="Bike"
            onPress={props.onDriverArea ?? (() => props.onManagement('driver'))}
            subtitle="Consegne, navigazione, chilometri e guadagni"
            title="Driver"
          />
        ) : null}
        {entries.work ? (
          <MenuRow
            icon="Clock"
            onPress={() => onOpen(standing.rulesPending ? 'attendance' : 'work')}
            status={shiftStatus(standing)}
            subtitle="Disponibilità, entrata e uscita"
            title="Turni"
          />
        ) : null}
        {entries.onboarding ? (
          <>
            <MenuRow icon="Clock" onPress={() => onOpen('employeeApply')} title="Lavora in un locale" />
            <MenuRow icon="Bike" onPress={() => onOpen('driverApply')} title="Diventa driver" />
            <MenuRow icon="Building2" onPress={() => onOpen('storeApply')} title="Aggiungi negozio" />
          </>
        ) : null}
        {entries.admin ? (
          <MenuRow
            icon="Shield"
            onPress={() => onOpen('admin')}
            subtitle="Controllo della piattaforma"
            title="Amministrazione"
          />
        ) : null}
      </MenuGroup>
    </View>
  );
}

function ServiceRow({ isServing, onStartService, onOpen }: Props) {
  // Before service has started the row is an action and calls onStartService; afterwards the same
  // place in the list becomes a way into the 'service' section, with a status badge.
  if (!isServing) {
    return (
      <MenuRow
        icon="Play"
        onPress={onStartService}
        subtitle="Attiva gli strumenti operativi nel menu"
        title="Avvia servizio"
      />
    );
  }
  return (
    <MenuRow
      icon="BriefcaseBusiness"
      onPress={() => onOpen('service')}
      status="Attivo"
      subtitle="Cassa e strumenti del turno"
      title="Servizio"
    />
  );
}

/**
 * Being in a shift wins over a pending approval when both are set. With neither, undefined lets
 * MenuRow fall back to its empty status, which draws no badge. The texts are returned untranslated
 * because MenuRow translates the status itself.
 */
function shiftStatus({ inShift, pending }: Props['standing']): string | undefined {
  if (inShift) return 'In turno';
  return pending ? 'In attesa di approvazione' : undefined;
}

/**
 * The settings are mounted only while the row is unfolded, so any state kept inside them is lost
 * on folding unless it is held further up.
 */
function QuickKeys({ count, settings }: { count?: number; settings: ReactNode }) {
  const { t } = useAppPreferences();
  const [expanded, setExpanded] = useState(false);

  // Goes to MenuRow as written, not as subtitle, because it is already translated and may hold a
  // number.
  function summary(): string {
    if (expanded) return t('Scegli cosa mostrare e assegna gli accessi');
    // An undefined count means that no number is known, which differs from 0: zero goes on to the
    // next line and is shown as a number.
    if (count === undefined) return t('Scegli le funzioni da aprire dalla barra');
    // Only the words pass through t, so the number never becomes part of a translation key. A
    // count of 1 takes the singular phrase; 0 and 4 both take the plural.
    return `${count} ${t(count === 1 ? 'funzione nel tuo Kwikko' : 'funzioni nel tuo Kwikko')}`;
  }

  return (
    <MenuGroup>
      <MenuRow
        expanded={expanded}
        icon="Zap"
        onPress={() => setExpanded(!expanded)}
        title="Tasti veloci"
        written={summary()}
      />
      {expanded ? <View style={styles.settings}>{settings}</View> : null}
    </MenuGroup>
  );
}

type TileProps = { icon: string; title: string; subtitle: string; onPress(): void };

/**
 * Has no width of its own: flex 1 makes tiles in the same row share it equally, so a third one
 * would narrow the other two.
 */
function Tile({ icon, title, subtitle, onPress }: TileProps) {
  return (
    <Pressable
      accessibilityMessage={title}
      accessibilityRole="button"
      onPress={onPress}
      style={({ pressed }) => [styles.tile, pressed && styles.pressed]}
    >
      <ShellIcon color={colours.accentText} name={icon} size={24} />
      <Text message={title} style={styles.tileTitle} />
      <Text message={subtitle} style={styles.subtitle} />
    </Pressable>
  );
}

/**
 * The placeholder circle has a radius of 24, half of its 48 points, and must change together with
 * the avatar size in Header.
 */
const styles = StyleSheet.create({
  header: { alignItems: 'center', flexDirection: 'row', gap: space.m },
  person: { alignItems: 'center', flex: 1, flexDirection: 'row', gap: space.m, minHeight: 56 },
  pressed: { opacity: 0.7 },
  words: { flex: 1, gap: 2 },
  name: { color: colours.text, fontSize: font.title, fontWeight: '800' },
  subtitle: smallPrint,
  bell: {
    alignItems: 'center',
    backgroundColor: colours.card,
    borderRadius: radius.round,
    height: 48,
    justifyContent: 'center',
    width: 48,
  },
  photoToCome: { backgroundColor: colours.card, borderRadius: 24, height: 48, width: 48 },
  nameToCome: { backgroundColor: colours.card, borderRadius: 6, height: 18, width: '45%' },
  lineToCome: { backgroundColor: colours.card, borderRadius: 6, height: 12, width: '70%' },
  block: { gap: space.s },
  heading: { color: colours.muted, fontSize: font.small, fontWeight: '800', letterSpacing: 0.8 },
  settings: { padding: space.l, paddingTop: space.s },
  tiles: { flexDirection: 'row', gap: space.m },
  tile: {
    backgroundColor: colours.card,
    borderRadius: radius.large,
    flex: 1,
    gap: space.xs,
    padding: space.l,
  },
  tileTitle: { color: colours.text, fontSize: font.strong, fontWeight: '700', marginTop: space.xs },
});
