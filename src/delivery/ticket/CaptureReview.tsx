import { Button } from '#/ui/Button';
import { Image, StyleSheet, Text } from '#/ui/kit';
import { prose, radius, smallPrint } from '#/ui/theme';
import type { TicketUse } from './TicketCapture';
import { TicketInput } from './TicketInput';
import type { TicketScan } from './ticketPhotos';
import type { Capture, CapturedFields } from './useTicketCapture';

type Props = { capture: Capture; scan: TicketScan; delivery: boolean; onUse(ticket: TicketUse): void };

const whereabouts = {
  local: 'Foto conservata sul dispositivo.',
  saving: 'Salvataggio foto sul server…',
  saved: 'Foto salvata sul server. Sarà condivisa con il driver dopo la registrazione.',
  failed: 'Foto conservata sul dispositivo. Salvataggio sul server non riuscito: puoi riprovare.',
};

/** The photo with what was read on it, to be put right by hand. */
export function CaptureReview({ capture, scan, delivery, onUse }: Props) {
  const { busy, fields, saving } = capture;
  const field = (name: keyof CapturedFields) => ({
    value: fields[name],
    onChangeText: (text: string) => capture.change({ [name]: text }),
    editable: !busy,
  });
  return (
    <>
      <Image
        accessibilityIgnoresInvertColors
        resizeMode="contain"
        source={{ uri: scan.uri }}
        style={styles.photo}
      />
      {capture.readOnServer ? (
        <Button
          disabled={busy || saving !== 'saved'}
          kind="quiet"
          message="Leggi ticket con AI"
          onPress={capture.readOnServer}
        />
      ) : null}
      <TicketInput
        {...field('amount')}
        keyboardType="decimal-pad"
        name="Totale letto dal ticket"
        title="Totale (€)"
      />
      <TicketInput {...field('name')} name="Nome cliente letto dal ticket" title="Nome cliente da cercare" />
      {delivery ? (
        <>
          <TicketInput
            {...field('phone')}
            keyboardType="phone-pad"
            maxLength={40}
            name="Telefono cliente letto dal ticket"
            title="Telefono cliente"
          />
          <TicketInput
            {...field('address')}
            maxLength={400}
            multiline
            name="Indirizzo letto dal ticket"
            title="Indirizzo di consegna"
          />
        </>
      ) : null}
      {fields.notes ? (
        <Text message="Note lette: {notes}" style={prose} values={{ notes: fields.notes }} />
      ) : null}
      <Button
        disabled={busy || (!delivery && fields.amount === '')}
        message={delivery ? 'Usa ticket per consegna' : 'Usa ticket in cassa'}
        onPress={() => onUse({ ...fields, fingerprint: scan.fingerprint })}
      />
      {saving === 'failed' ? (
        <Button kind="quiet" message="Riprova salvataggio foto" onPress={capture.saveAgain} />
      ) : null}
      <Button disabled={busy} kind="quiet" message="Nuova foto" onPress={capture.takeAnother} />
      <Text
        message={
          delivery
            ? whereabouts[saving]
            : 'Foto conservata solo su questo dispositivo. La lettura non registra un incasso.'
        }
        style={smallPrint}
      />
    </>
  );
}

const styles = StyleSheet.create({
  photo: { backgroundColor: '#000', borderRadius: radius.medium, height: 260, width: '100%' },
});
