import type { ComponentType } from 'react';
import { Button } from '#/ui/Button';
import { IconButton } from '#/ui/IconButton';
import { ScrollView, StyleSheet, Text, View } from '#/ui/kit';
import { ModalFrame, ModalWindow } from '#/ui/ModalWindow';
import { backLevel, useLeaving } from '#/ui/NativeBack';
import { Notice } from '#/ui/Notice';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours, font, radius, smallPrint, space } from '#/ui/theme';
import { useUnsaved } from '#/ui/useUnsaved';
import { STEP_LABELS } from '../campaign';
import { AudienceStep } from './AudienceStep';
import { BudgetStep } from './BudgetStep';
import { ContentStep } from './ContentStep';
import { ObjectiveStep } from './ObjectiveStep';
import { StrategyStep } from './StrategyStep';
import {
  type CampaignWizard,
  type StepProps,
  useCampaignWizard,
  type WizardProps,
} from './useCampaignWizard';

const steps: ComponentType<StepProps>[] = [
  ObjectiveStep,
  StrategyStep,
  AudienceStep,
  ContentStep,
  BudgetStep,
];

/** A new advertising campaign in five steps. */
export function AdCampaignWizard(props: WizardProps) {
  const { onClose } = props;
  const wizard = useCampaignWizard(props);
  const { step, draft, change, askAI, toast, blocker, error } = wizard;
  const Step = steps[step - 1] as ComponentType<StepProps>;
  const isLast = step === steps.length;
  return (
    <ModalWindow appears="fade" onClose={onClose} shade={0.8}>
      <ModalFrame>
        {({ top, bottom }) => (
          <View style={[styles.screen, { paddingBottom: bottom + 20, paddingTop: top + 6 }]}>
            <View accessibilityViewIsModal style={styles.card}>
              <Head onClose={onClose} step={step} />
              <View style={styles.body}>
                <ScrollView
                  contentContainerStyle={styles.step}
                  key={step}
                  keyboardShouldPersistTaps="handled"
                >
                  <Step askAI={askAI} change={change} draft={draft} />
                  {isLast && blocker ? <Text message={blocker} style={smallPrint} /> : null}
                </ScrollView>
                <View pointerEvents="none" style={styles.toast}>
                  <Notice message={toast} />
                </View>
              </View>
              {isLast && error ? (
                <View style={styles.failure}>
                  <Notice message={error} />
                </View>
              ) : null}
              <Foot wizard={wizard} />
            </View>
          </View>
        )}
      </ModalFrame>
    </ModalWindow>
  );
}

function Head({ step, onClose }: { step: number; onClose(): void }) {
  const leaving = useLeaving();
  return (
    <View style={styles.head}>
      <View style={styles.line}>
        <ShellIcon color={colours.gold} name="Sparkles" />
        <View style={styles.names}>
          <Text accessibilityRole="header" message="Crea Campagna Pubblicitaria" style={styles.title} />
          <Text message="Step {step} di 5" style={smallPrint} values={{ step }} />
        </View>
        <IconButton icon="Close" message="Chiudi" onPress={() => leaving(onClose)} />
      </View>
      <View style={styles.bars}>
        {STEP_LABELS.map((label, place) => (
          <View key={label} style={styles.part}>
            <View style={[styles.bar, place < step && styles.lit]} />
            <Text message={label} numberOfLines={1} style={[styles.label, place < step && styles.litLabel]} />
          </View>
        ))}
      </View>
    </View>
  );
}

function Foot({ wizard }: { wizard: CampaignWizard }) {
  const { step, draft, creating, back, next } = wizard;
  useUnsaved({ ...draft, objective: '' }, backLevel.page, !creating);
  return (
    <View style={styles.foot}>
      <View style={styles.way}>
        <Button disabled={step === 1 || creating} kind="quiet" message="← Indietro" onPress={back} />
      </View>
      <View style={styles.way}>
        {step < steps.length ? (
          <Button key={step} message="Avanti →" onPress={next} />
        ) : (
          <CreateButton wizard={wizard} />
        )}
      </View>
    </View>
  );
}

function CreateButton({ wizard: { creating, blocker, create } }: { wizard: CampaignWizard }) {
  return (
    <Button
      disabled={creating || blocker !== null}
      message={creating ? 'Creazione...' : '✓ Crea Campagna'}
      onPress={create}
    />
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, paddingHorizontal: space.s },
  card: {
    alignSelf: 'center',
    backgroundColor: colours.card,
    borderRadius: radius.large,
    flex: 1,
    maxWidth: 560,
    overflow: 'hidden',
    width: '100%',
  },
  head: { borderBottomColor: colours.line, borderBottomWidth: 1, gap: space.m, padding: space.m },
  line: { alignItems: 'center', flexDirection: 'row', gap: space.s },
  names: { flex: 1 },
  title: { color: colours.text, fontSize: font.strong, fontWeight: '800' },
  bars: { flexDirection: 'row', gap: 6 },
  part: { flexGrow: 1, flexShrink: 1, gap: space.xs },
  bar: { backgroundColor: colours.groove, borderRadius: radius.round, height: 4 },
  lit: { backgroundColor: colours.accent },
  label: { color: colours.muted, fontSize: font.tiny, textAlign: 'center' },
  litLabel: { color: colours.text, fontWeight: '700' },
  body: { flex: 1 },
  step: { gap: space.l, padding: space.m },
  failure: { paddingBottom: space.s, paddingHorizontal: space.m },
  toast: { left: space.m, position: 'absolute', right: space.m, top: space.s },
  foot: {
    borderTopColor: colours.line,
    borderTopWidth: 1,
    flexDirection: 'row',
    gap: space.s,
    padding: space.m,
  },
  way: { flexGrow: 1, flexShrink: 1 },
});
