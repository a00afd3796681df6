import { useState } from 'react';
import { useAppPreferences } from '#/ui/AppPreferences';
import { IconButton } from '#/ui/IconButton';
import { StyleSheet, Text, View } from '#/ui/kit';
import { backLevel, useLeaving } from '#/ui/NativeBack';
import { usePageTop } from '#/ui/pageTop';
import { TextLink } from '#/ui/TextLink';
import { colours, font, radius, smallPrint, space } from '#/ui/theme';
import { useUnsaved } from '#/ui/useUnsaved';
import { InformationStep, TemplateStep } from './OfferContentSteps';
import { OfferSummary } from './OfferSummary';
import { DaysStep, TimesStep } from './OfferTimeSteps';
import { type OfferTemplate, offerCommands, offerPlaces, offerRateMinor, offerSteps } from './offers';
import { shiftStyles } from './ShiftParts';
import { schedulingMessage } from './scheduling';
import type { OpenShiftOffer, SchedulingCommand } from './schedulingCommands';

/** An offer as it is being written. */
export type OfferDraft = Pick<OpenShiftOffer, 'role' | 'urgency' | 'description' | 'start' | 'end'> & {
  template?: OfferTemplate;
  /** In euros, as typed. */
  rate: string;
  places: string;
  days: string[];
  /** A day of the month that its calendar shows; today's at first. */
  month?: string;
  isChecked: boolean;
  isAgreed: boolean;
};

export type StepProps = {
  offer: OfferDraft;
  change(part: Partial<OfferDraft>): void;
  onContinue(): void;
};

type Props = {
  merchantId: string;
  today: string;
  disabled: boolean;
  newKey(): string;
  onCancel(): void;
  onPublish(commands: SchedulingCommand[], label: string): void;
};

const firstOffer: OfferDraft = {
  role: 'altro',
  rate: '12',
  places: '1',
  description: '',
  urgency: 'normal',
  days: [],
  start: '18:00',
  end: '21:00',
  isChecked: false,
  isAgreed: false,
};

/** Writes an offer of places for one or several days, in five steps. */
export function OfferWizardNb({ merchantId, today, disabled, newKey, onCancel, onPublish }: Props) {
  const { t } = useAppPreferences();
  const [step, setStep] = useState(0);
  const [offer, setOffer] = useState(firstOffer);
  const [problem, setProblem] = useState('');
  const top = usePageTop(step);
  const { template, rate, places, days, description, role, urgency, start, end } = offer;
  // What a template has filled in is there again with one tap.
  useUnsaved([days, description === template?.description ? '' : description], backLevel.step);
  const leaving = useLeaving();

  function publish() {
    const rateMinor = offerRateMinor(rate);
    if (!template || rateMinor === undefined) return;
    const capacity = offerPlaces(places);
    const shared = { role, urgency, start, end, capacity, description: description.trim() };
    try {
      const commands = offerCommands({ ...shared, merchantId, dates: days, rateMinor, newKey });
      onPublish(commands, `Pubblica offerta · ${template.title} · ${commands.length} turni`);
    } catch (failure) {
      setProblem(schedulingMessage(failure));
    }
  }

  const shared: StepProps = {
    offer,
    change(part) {
      setOffer((now) => ({ ...now, ...part }));
      setProblem('');
    },
    onContinue: () => setStep(step + 1),
  };

  return (
    <View ref={top} style={shiftStyles.card}>
      <View style={styles.head}>
        <IconButton
          icon="ChevronLeft"
          message="Indietro"
          onPress={() => (step === 0 ? leaving(onCancel) : setStep(step - 1))}
        />
        <View style={shiftStyles.grow}>
          <Text style={smallPrint}>{`${t('Passo')} ${step + 1} / ${offerSteps.length}`}</Text>
          <Text
            accessibilityRole="header"
            message={step === 0 ? 'Nuova offerta di turni' : offerSteps[step]}
            style={styles.title}
          />
        </View>
        <TextLink accessibilityMessage="Annulla" message="Annulla" onPress={onCancel} />
      </View>
      <View style={styles.bar}>
        <View style={[styles.done, { width: `${((step + 1) / offerSteps.length) * 100}%` }]} />
      </View>
      {step === 0 ? <TemplateStep {...shared} /> : null}
      {step === 1 ? <InformationStep {...shared} /> : null}
      {step === 2 ? <DaysStep {...shared} today={today} /> : null}
      {step === 3 ? <TimesStep {...shared} /> : null}
      {step === 4 ? (
        <OfferSummary {...shared} disabled={disabled} onPublish={publish} problem={problem} />
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  head: { alignItems: 'center', flexDirection: 'row', gap: space.s },
  title: { color: colours.text, fontSize: font.title, fontWeight: '800' },
  bar: { backgroundColor: colours.groove, borderRadius: radius.round, height: 6, overflow: 'hidden' },
  done: { backgroundColor: colours.accent, height: 6 },
});
