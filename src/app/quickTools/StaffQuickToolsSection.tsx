/*
 * Draws one card per staff member of a store, with a switch for each tool that can be assigned.
 * The hook holds the roster, the error and the switch in progress, while the cards keep no state
 * of their own. A press goes from the card's onChange to the hook's change, and the card moves its
 * switch only when the hook hands back a roster that differs.
 */
import { filled } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Heading } from '#/ui/Card';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { Notice } from '#/ui/Notice';
import { Spinner } from '#/ui/Spinner';
import { colours, font, radius, smallPrint, space } from '#/ui/theme';
import { type StaffMember, type StaffTool, staffTools } from './staffTools';
import { type StoreStaff, useStaffTools } from './useStaffTools';

/** Where a store's owner decides which shortcuts the staff see. It grants nothing. */
export function StaffQuickToolsSection(store: StoreStaff) {
  // Without a roster, neither the two hints about the service and the staff nor the cards are
  // drawn, only the spinner or the error. A roster with enabled false shows the first hint and no
  // cards, even if it lists staff.
  const { roster, loading, error, changing, change } = useStaffTools(store);
  return (
    <View style={styles.section}>
      <Heading message="Tasti per il tuo staff" />
      <Text
        message="Scegli quali scorciatoie vedono i collaboratori. Cambia solo cosa compare nella loro barra: l'accesso a cassa e consegne resta quello già assegnato."
        style={styles.hint}
      />
      {loading ? <Spinner accessibilityMessage="Caricamento" /> : null}
      <Notice message={error} />
      {roster && !roster.enabled ? (
        <Text message="Funzione non ancora attiva sul servizio." style={styles.hint} />
      ) : null}
      {roster?.enabled && roster.staff.length === 0 ? (
        <Text message="Nessun collaboratore con account staff attivo." style={styles.hint} />
      ) : null}
      {roster?.enabled
        ? roster.staff.map((member) => (
            <MemberCard
              changing={changing?.profileId === member.profileId ? changing.tool : undefined}
              disabled={changing !== null}
              key={member.profileId}
              member={member}
              onChange={(tool, on) => change(member.profileId, tool, on)}
            />
          ))
        : null}
    </View>
  );
}

type MemberCardProps = {
  member: StaffMember;
  /** The tool of this member that is being switched. */
  changing?: StaffTool;
  /**
   * True on all cards while one switch of one member is being changed, so a second change can't be
   * started meanwhile.
   */
  disabled: boolean;
  /**
   * The second argument is the wanted position, not the present one.
   */
  onChange(tool: StaffTool, on: boolean): void;
};

/**
 * Every switch is drawn from the member's tools, so a failed change needs no undoing here.
 */
function MemberCard({ member, changing, disabled, onChange }: MemberCardProps) {
  const { t } = useAppPreferences();
  const { name, accountName, tools } = member;
  // The roster's check doesn't cover accountName, hence its unknown type and the test for a
  // string. An account name equal to the name gives an empty text, and the second line is left out
  // instead of repeating the first.
  const account = typeof accountName === 'string' && accountName !== name ? accountName : '';
  return (
    <View style={styles.member}>
      <Text style={styles.name}>{name}</Text>
      {account ? <Text style={styles.hint}>{account}</Text> : null}
      <View style={styles.switches}>
        {staffTools.map(({ key, label }) => {
          // With tools ['cash'], the switch for cash is on and a press asks for false; the one for
          // delivery is off and a press asks for true. While a change runs, the dots replace the
          // state text of that switch alone.
          const on = tools.includes(key);
          const state = on ? '✓ Attivo' : 'Spento';
          return (
            <Pressable
              accessibilityLabel={filled(t('{tool} per {name}'), { tool: t(label), name })}
              accessibilityRole="switch"
              accessibilityState={{ busy: changing === key, checked: on, disabled }}
              disabled={disabled}
              key={key}
              onPress={() => onChange(key, !on)}
              style={[styles.switch, on && styles.on, disabled && styles.dimmed]}
            >
              <Text message={label} style={styles.tool} />
              <Text message={changing === key ? '…' : state} style={[styles.state, on && styles.onState]} />
            </Pressable>
          );
        })}
      </View>
    </View>
  );
}

/**
 * Later styles in a list win, so "on" must follow "switch" for its border colour to show.
 */
const styles = StyleSheet.create({
  section: { borderTopColor: colours.line, borderTopWidth: 1, gap: space.m, paddingTop: space.l },
  hint: smallPrint,
  member: { backgroundColor: colours.raised, borderRadius: radius.medium, gap: space.xs, padding: space.m },
  name: { color: colours.text, fontSize: font.body, fontWeight: '700' },
  switches: { flexDirection: 'row', gap: space.s, marginTop: space.s },
  switch: {
    borderColor: colours.line,
    borderRadius: radius.small,
    borderWidth: 1,
    flex: 1,
    gap: 2,
    minHeight: 52,
    paddingHorizontal: space.m,
    paddingVertical: space.s,
  },
  on: { borderColor: colours.good },
  dimmed: { opacity: 0.6 },
  tool: { color: colours.text, fontSize: font.small, fontWeight: '600' },
  state: { color: colours.muted, fontSize: font.small, fontWeight: '700' },
  onState: { color: colours.good },
});
