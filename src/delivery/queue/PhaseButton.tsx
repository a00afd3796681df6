import { useJustChanged } from '#/core/screen/useJustChanged';
import { type Delivery, type DeliveryPhase, euros } from '#/drivers/runs/deliveries';
import { filled } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Button, type ButtonLook } from '#/ui/Button';
import { Alert, Text, View } from '#/ui/kit';
import { colours, font, radius, smallPrint, space } from '#/ui/theme';
import type { QueueHandlers } from './DriverDeliveryQueue';

type Props = { run: Delivery; phase: DeliveryPhase; busy: boolean; on: QueueHandlers };

const buttons = {
  claim: { message: 'Prendi questo ticket' },
  start: { message: 'Inizia navigazione' },
  pos: {
    message: 'Incassa con QR',
    hint: 'Dopo la conferma del pagamento si attiva Consegnato',
  },
  cash: {
    message: 'Ho incassato i contanti',
    hint: 'Registra l’incasso prima di chiudere la corsa',
  },
  complete: { message: 'CONSEGNATO' },
} satisfies Record<Exclude<DeliveryPhase, 'none'>, { message: string; hint?: string }>;

/** The one step that takes a run on. */
export function PhaseButton({ run, phase, busy, on }: Props) {
  const { t } = useAppPreferences();
  // The next step comes with an answer, while an impatient finger may still be tapping.
  const isNew = useJustChanged(phase);
  if (phase === 'none') return null;
  const { message, hint }: { message: string; hint?: string } = buttons[phase];

  function press() {
    if (phase === 'pos') on.pay(run);
    else if (phase === 'cash') askForCash();
    else if (phase !== 'none') on.run(phase, run.id);
  }

  function askForCash() {
    const question = filled(t('Hai ricevuto {amount}?'), { amount: euros(run.amount_minor) });
    Alert.alert(t('Conferma incasso'), question, [
      { text: t('Non ancora'), style: 'cancel' },
      { text: t('Sì, ricevuti'), onPress: () => on.run('cash', run.id) },
    ]);
  }

  return (
    <View style={{ gap: space.xs }}>
      <Button disabled={busy || isNew} kind={phase} look={look} message={message} onPress={press} />
      {hint ? <Text message={hint} style={[smallPrint, { textAlign: 'center' }]} /> : null}
    </View>
  );
}

const ground = (backgroundColor: string) => ({ button: { backgroundColor } });

const look = {
  button: {
    alignItems: 'center',
    borderRadius: radius.medium,
    justifyContent: 'center',
    minHeight: 56,
    paddingHorizontal: space.l,
  },
  text: { color: '#fff', fontSize: font.strong, fontWeight: '900', textAlign: 'center' },
  kinds: {
    claim: ground(colours.brand),
    start: ground(colours.brand),
    pos: ground('#2563eb'),
    cash: ground('#b45309'),
    complete: ground('#15803d'),
  },
  pressed: 0.8,
  off: 0.5,
} satisfies ButtonLook<Exclude<DeliveryPhase, 'none'>>;
