import { counted } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Button } from '#/ui/Button';
import { Text, View } from '#/ui/kit';
import { Notice } from '#/ui/Notice';
import { Check } from './FormParts';
import { dayLabel } from './labels';
import type { StepProps } from './OfferWizardNb';
import { offerHours, offerPlaces, offerRoles, offerUrgencies } from './offers';
import { shiftStyles } from './ShiftParts';

type Props = Omit<StepProps, 'onContinue'> & {
  disabled: boolean;
  /** Why it could not be published, in Italian. */
  problem: string;
  onPublish(): void;
};

/** All that is about to be published. */
export function OfferSummary({ offer, change, disabled, problem, onPublish }: Props) {
  const { t } = useAppPreferences();
  const { template, role, rate, places, urgency, start, end, days, isAgreed } = offer;
  const labelOf = (items: readonly { id: string; label: string }[], id: string) =>
    t(items.find((item) => item.id === id)?.label ?? '');
  const price = `€${rate}/h · ${counted(t, '{count} persone per giorno', offerPlaces(places))}`;
  const ending = `${end}${end < start ? ' (+1)' : ''}`;
  return (
    <>
      <Box title="Offerta">
        <Text style={shiftStyles.name}>{`${t(template?.title ?? '')} · ${labelOf(offerRoles, role)}`}</Text>
        <Text style={shiftStyles.text}>{`${price} · ${labelOf(offerUrgencies, urgency)}`}</Text>
      </Box>
      <Box title="Giorni e orari">
        <Text style={shiftStyles.name}>{`${start} → ${ending} · ${offerHours(start, end)}h`}</Text>
        {[...days].sort().map((day) => (
          <Text key={day} style={shiftStyles.text}>
            {dayLabel(day)}
          </Text>
        ))}
      </Box>
      <Notice
        kind="hint"
        message="Tutti i dipendenti attivi riceveranno una notifica per ogni turno. Le candidature arrivano nel Calendario Turni e le approvi tu."
      />
      <Check
        label="Confermo i dati e accetto le regole dei turni scoperti: paga pubblicata, candidature da approvare, annuncio ritirabile."
        on={isAgreed}
        onPress={() => change({ isAgreed: !isAgreed })}
        required
      />
      <Notice message={problem} />
      <Button
        disabled={disabled || !isAgreed}
        message={`${t('Pubblica al team')} (${days.length})`}
        onPress={onPublish}
      />
    </>
  );
}

function Box({ title, children }: { title: string; children: React.ReactNode }) {
  return (
    <View style={shiftStyles.framed}>
      <Text message={title} style={shiftStyles.text} />
      {children}
    </View>
  );
}
