import { type ComponentProps, useState } from 'react';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Button } from '#/ui/Button';
import { Heading } from '#/ui/Card';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { Failure } from '#/ui/Notice';
import { ShellIcon } from '#/ui/ShellIcon';
import { Tabs } from '#/ui/Tabs';
import { colours, font, radius, smallPrint, space } from '#/ui/theme';
import { type QuickTool, quickToolGroups, selectedQuickTools, toggleQuickTool } from './catalogue';
import { StaffQuickToolsSection } from './StaffQuickToolsSection';
import type { QuickToolsState } from './useQuickTools';

type Props = {
  preferences: QuickToolsState;
  /** Given to a store's owner, who assigns tools to the staff. */
  staff?: ComponentProps<typeof StaffQuickToolsSection>;
  /** The tools that an owner assigned to this person. */
  assigned?: string[];
  /** The screen around it has its own title. */
  embedded?: boolean;
};

/** Where a person chooses what stands in their bar of quick tools. */
export function QuickToolsSettings({ preferences, staff, assigned = [], embedded = false }: Props) {
  const { saved, ready, busy, error, allowed, save, retry } = preferences;
  const [chosenGroup, chooseGroup] = useState<QuickTool['group']>('service');
  const groups = quickToolGroups.filter(({ key }) => allowed.some((tool) => tool.group === key));
  const group = groups.find(({ key }) => key === chosenGroup) ?? groups[0];
  const selected = selectedQuickTools(saved, allowed).map(({ key }) => key);
  const fixed = !ready || busy;

  return (
    <View style={styles.settings}>
      {embedded ? null : (
        <View style={styles.intro}>
          <Heading message="Tasti veloci" />
          <Text
            message="Scegli le funzioni da mostrare nella barra Tasti veloci. La selezione vale per questo account su questo dispositivo."
            style={styles.hint}
          />
        </View>
      )}
      <Failure message={error} onRetry={retry} retryMessage="Rileggi preferenze" />
      {groups.length > 1 ? <Tabs chosen={group?.key} onChoose={chooseGroup} tabs={groups} /> : null}
      <View style={styles.tools}>
        {allowed
          .filter((tool) => tool.group === group?.key)
          .map((tool) => (
            <ToolRow
              disabled={fixed}
              key={tool.key}
              onPress={() => save(toggleQuickTool(saved, tool.key))}
              selected={selected.includes(tool.key)}
              tool={tool}
            />
          ))}
      </View>
      <Button disabled={fixed} kind="quiet" message="Ripristina predefiniti" onPress={() => save(null)} />
      {assigned.length > 0 ? (
        <AssignedTools tools={allowed.filter(({ key }) => assigned.includes(key))} />
      ) : null}
      {staff ? <StaffQuickToolsSection key={`${staff.actorId} ${staff.merchantId}`} {...staff} /> : null}
      <Status busy={busy} count={selected.length} ready={ready} />
    </View>
  );
}

type ToolRowProps = { tool: QuickTool; selected: boolean; disabled: boolean; onPress(): void };

function ToolRow({ tool, selected, disabled, onPress }: ToolRowProps) {
  return (
    <Pressable
      accessibilityMessage={tool.label}
      accessibilityRole="checkbox"
      accessibilityState={{ checked: selected, disabled }}
      disabled={disabled}
      onPress={onPress}
      style={[styles.tool, selected && styles.selectedTool]}
    >
      <ShellIcon color={tool.color} name={tool.icon} />
      <Text message={tool.label} style={styles.toolLabel} />
      <Text style={[styles.mark, selected && styles.selectedMark]}>{selected ? '✓' : '+'}</Text>
    </Pressable>
  );
}

function AssignedTools({ tools }: { tools: QuickTool[] }) {
  const { t } = useAppPreferences();
  const labels = tools.map(({ label }) => t(label)).join(', ');
  return <Text style={styles.hint}>{`${t('Assegnati dal titolare')}: ${labels || '—'}`}</Text>;
}

function Status({ busy, ready, count }: { busy: boolean; ready: boolean; count: number }) {
  let status = 'Caricamento preferenze…';
  if (busy) status = 'Salvataggio sul dispositivo…';
  else if (ready && count > 0) status = '{count} funzioni selezionate';
  else if (ready) status = 'Nessun tasto selezionato. Puoi riattivarli da questa pagina.';
  return <Text accessibilityLiveRegion="polite" message={status} style={styles.hint} values={{ count }} />;
}

const styles = StyleSheet.create({
  settings: { gap: space.m },
  intro: { gap: space.s },
  hint: smallPrint,
  tools: { gap: space.s },
  tool: {
    alignItems: 'center',
    backgroundColor: colours.raised,
    borderColor: 'transparent',
    borderRadius: radius.medium,
    borderWidth: 1,
    flexDirection: 'row',
    gap: space.m,
    minHeight: 52,
    paddingHorizontal: space.m,
  },
  selectedTool: { borderColor: colours.good },
  toolLabel: { color: colours.text, flex: 1, fontSize: font.body, fontWeight: '600' },
  mark: { color: colours.muted, fontSize: font.title, fontWeight: '700', textAlign: 'center', width: 24 },
  selectedMark: { color: colours.good },
});
