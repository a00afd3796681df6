import { useState } from 'react';
import { counted } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { useLeaving } from '#/ui/NativeBack';
import { SectionBoundary } from '#/ui/SectionBoundary';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours, font, quietGround, radius, space } from '#/ui/theme';
import { TeamHubBody } from './TeamHubBody';
import { isTabOpen, type TeamAccess, type TeamSection, teamTabSection, teamTabs } from './teamSections';
import type { TeamStore } from './useTeamView';

export type TeamHubProps = TeamStore &
  TeamAccess & {
    /** A right that was there when the department opened is gone. */
    onAccessRevoked?(): void;
    onClose(): void;
  };

/** The Team department of one store: everything that its people need, for whoever runs them. */
export function TeamHubPanel(props: TeamHubProps) {
  const { operationalAccess, peopleAccess } = props;
  const [section, show] = useState<TeamSection>('home');
  const [present, setPresent] = useState<number>();
  const [newcomers, setNewcomers] = useState(0);
  const leaving = useLeaving();

  /** What is being written in one section goes with it. */
  function setSection(next: TeamSection) {
    if (next !== section) leaving(() => show(next));
  }

  function addPerson() {
    setSection(peopleAccess ? 'newPerson' : 'people');
    setNewcomers(newcomers + 1);
  }
  return (
    <View style={styles.hub}>
      <View style={styles.head}>
        <View style={styles.name}>
          <Text message="GESTIONE OPERATIVA" style={styles.eyebrow} />
          <View style={styles.line}>
            <Text accessibilityRole="header" message="Team" style={styles.title} />
            {operationalAccess && present !== undefined ? (
              <Present count={present} onPress={() => setSection('home')} />
            ) : null}
          </View>
        </View>
        {peopleAccess || operationalAccess ? (
          <>
            <Pressable
              accessibilityMessage="Persona"
              accessibilityRole="button"
              onPress={addPerson}
              style={({ pressed }) => [styles.person, pressed && styles.pressed]}
            >
              <ShellIcon color="#ffffff" name="Plus" size={18} />
              <Text message="Persona" style={styles.personText} />
            </Pressable>
            <Pressable
              accessibilityMessage="Attiva con QR"
              accessibilityRole="button"
              onPress={() => setSection('activation')}
              style={({ pressed }) => [styles.code, pressed && styles.pressed]}
            >
              <ShellIcon color={colours.text} name="QR" size={20} />
            </Pressable>
          </>
        ) : null}
      </View>
      <TeamTabs access={props} onChoose={setSection} section={section} />
      <SectionBoundary key={section} label="Team" onClose={() => setSection('home')}>
        <TeamHubBody
          {...props}
          newcomers={newcomers}
          onPresent={setPresent}
          section={section}
          setSection={setSection}
        />
      </SectionBoundary>
    </View>
  );
}

function Present({ count, onPress }: { count: number; onPress(): void }) {
  const { t } = useAppPreferences();
  const text = counted(t, '{count} presenti', count);
  return (
    <Pressable
      accessibilityMessage="Apri presenze di oggi"
      accessibilityRole="button"
      accessibilityValue={{ text }}
      hitSlop={8}
      onPress={onPress}
      style={[styles.present, count > 0 && styles.somebody]}
    >
      <Text style={styles.presentText}>{text}</Text>
    </Pressable>
  );
}

type TabsProps = { access: TeamAccess; section: TeamSection; onChoose(section: TeamSection): void };

function TeamTabs({ access, section, onChoose }: TabsProps) {
  return (
    <View accessibilityRole="tablist" style={styles.tabs}>
      {teamTabs.map((tab) => {
        const selected = tab.holds.includes(section);
        const disabled = !isTabOpen(tab, access);
        return (
          <Pressable
            accessibilityMessage={tab.label}
            accessibilityRole="tab"
            accessibilityState={{ disabled, selected }}
            disabled={disabled}
            key={tab.key}
            onPress={() => onChoose(teamTabSection(tab.key))}
            style={[styles.tab, selected && styles.chosen, disabled && styles.closed]}
          >
            <ShellIcon color={selected ? colours.brand : '#9aa3b2'} name={tab.icon} size={20} />
            <Text
              message={tab.label}
              numberOfLines={1}
              style={[styles.tabText, selected && styles.chosenText]}
            />
          </Pressable>
        );
      })}
    </View>
  );
}

const styles = StyleSheet.create({
  hub: { gap: space.m },
  head: {
    alignItems: 'center',
    backgroundColor: colours.card,
    borderRadius: radius.large,
    flexDirection: 'row',
    gap: space.s,
    padding: space.l,
  },
  name: { flex: 1, gap: 2 },
  eyebrow: { color: colours.accentText, fontSize: 10, fontWeight: '800' },
  line: { alignItems: 'center', columnGap: space.s, flexDirection: 'row', flexWrap: 'wrap' },
  title: { color: colours.text, fontSize: 24, fontWeight: '800' },
  present: {
    backgroundColor: '#4b5563',
    borderRadius: radius.round,
    justifyContent: 'center',
    minHeight: 28,
    paddingHorizontal: space.m,
  },
  somebody: { backgroundColor: '#047857' },
  presentText: { color: '#ffffff', fontSize: 12, fontWeight: '700' },
  person: {
    alignItems: 'center',
    backgroundColor: colours.accent,
    borderRadius: radius.medium,
    flexDirection: 'row',
    gap: space.xs,
    minHeight: 44,
    paddingHorizontal: space.m,
  },
  personText: { color: '#ffffff', fontSize: 14, fontWeight: '700' },
  code: {
    alignItems: 'center',
    ...quietGround,
    borderRadius: radius.round,
    height: 44,
    justifyContent: 'center',
    width: 44,
  },
  pressed: { opacity: 0.8 },
  tabs: {
    backgroundColor: colours.card,
    borderRadius: radius.medium,
    flexDirection: 'row',
    padding: space.xs,
  },
  tab: {
    alignItems: 'center',
    borderRadius: radius.small,
    // By their names: in French one is twice as long as another.
    flexGrow: 1,
    gap: 2,
    justifyContent: 'center',
    minHeight: 54,
    paddingHorizontal: 2,
  },
  chosen: { backgroundColor: colours.accentGround },
  closed: { opacity: 0.4 },
  tabText: { color: colours.muted, fontSize: font.tiny, fontWeight: '700' },
  chosenText: { color: colours.text },
});
