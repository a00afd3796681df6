import { useEffect, useEffectEvent, useState } from 'react';
import { Button } from '#/ui/Button';
import { ActivityIndicator, Image, Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { Notice } from '#/ui/Notice';
import { ShellIcon } from '#/ui/ShellIcon';
import { TextLink } from '#/ui/TextLink';
import { colours, font, radius, smallPrint, space } from '#/ui/theme';
import { DriverChoice, PayChoice, type TicketDriver } from './TicketChoices';
import { TicketInput } from './TicketInput';
import { TicketPhotoCamera } from './TicketPhotoCamera';
import { type ScanProps, useTicketScan } from './useTicketScan';

type Props = ScanProps & {
  /** The ticket that the form shows. */
  image: string;
  /** A driver's own trip: nobody else is to be chosen or told. */
  locked?: boolean;
  drivers: TicketDriver[];
  busy: boolean;
  /** A draft waits to be sent: it can go out as it is, or be let go. */
  frozen: boolean;
  submitLabel: string;
  canSubmit: boolean;
  /** True for the button that tells WhatsApp too. */
  onSubmit(isShared: boolean): void;
  onDiscard?(): void;
  /** Asks for the camera at once. */
  autoOpen: boolean;
  onAutoOpened(): void;
};

/** A ticket from outside becomes a run: photographed, read, completed and sent. */
export function TicketScanForm(props: Props) {
  const { form, onForm, image, locked = false, busy, frozen } = props;
  const [isCameraOpen, setCameraOpen] = useState(false);
  const scan = useTicketScan(props);
  const blocked = busy || frozen || scan.reading;

  const openAtOnce = useEffectEvent(() => {
    setCameraOpen(true);
    props.onAutoOpened();
  });
  const opens = props.autoOpen && !frozen;
  useEffect(() => {
    if (opens) openAtOnce();
  }, [opens]);

  const field = (name: 'address' | 'name' | 'phone' | 'email' | 'amount' | 'eta' | 'notes') => ({
    value: form[name],
    onChangeText: (text: string) => onForm({ [name]: text }),
    editable: !blocked,
  });
  const isPaid = form.pay === 'already_paid';

  return (
    <View style={styles.form}>
      <PhotoButton blocked={blocked} onPress={() => setCameraOpen(true)} reading={scan.reading} />
      <TextLink
        disabled={blocked}
        message="Oppure carica una foto/PDF già esistente"
        onPress={() => void scan.pick()}
      />
      <Notice message={scan.message} style={[styles.message, scan.isGood && styles.good]} />
      {scan.saveAgain ? (
        <Button kind="quiet" message="Riprova salvataggio foto" onPress={scan.saveAgain} />
      ) : null}
      {image ? (
        <Image
          accessibilityIgnoresInvertColors
          resizeMode="contain"
          source={{ uri: image }}
          style={styles.image}
        />
      ) : null}

      <TicketInput
        {...field('address')}
        maxLength={400}
        multiline
        placeholder="Rue Saint-Gilles 24, 4000 Liège"
        title="Indirizzo di consegna"
      />
      <View style={styles.pair}>
        <TicketInput {...field('name')} share={1} maxLength={100} title="Cliente" />
        <TicketInput
          {...field('phone')}
          share={1.5}
          keyboardType="phone-pad"
          maxLength={40}
          title="Telefono"
        />
      </View>
      <TicketInput
        {...field('email')}
        autoCapitalize="none"
        keyboardType="email-address"
        maxLength={120}
        name="Email cliente"
        placeholder="cliente@esempio.it"
        title="Email cliente (per i punti)"
      />
      <View style={styles.pair}>
        <TicketInput
          {...field('amount')}
          share={1}
          keyboardType="decimal-pad"
          maxLength={8}
          placeholderMessage={isPaid ? 'Facoltativo' : '18.50'}
          title={isPaid ? 'Totale € (facoltativo)' : 'Totale €'}
        />
        <TicketInput
          {...field('eta')}
          share={1}
          keyboardType="number-pad"
          maxLength={3}
          title="Pronto tra (min)"
        />
      </View>
      <TicketInput
        {...field('notes')}
        maxLength={1000}
        multiline
        placeholderMessage="Citofono, piano, indicazioni..."
        title="Note per il driver"
      />
      <PayChoice disabled={blocked} onPick={(pay) => onForm({ pay })} pay={form.pay} />
      {locked ? null : (
        <DriverChoice
          chosen={form.driver}
          disabled={blocked}
          drivers={props.drivers}
          onPick={(driver) => onForm({ driver })}
        />
      )}
      <Sending {...props} locked={locked} reading={scan.reading} />

      {isCameraOpen ? (
        <TicketPhotoCamera
          onClose={() => setCameraOpen(false)}
          onDraft={(taken) => {
            setCameraOpen(false);
            void scan.take(taken);
          }}
          scope={props.scope}
        />
      ) : null}
    </View>
  );
}

function PhotoButton({ reading, blocked, onPress }: { reading: boolean; blocked: boolean; onPress(): void }) {
  const title = reading ? 'Lettura ticket...' : 'SCATTA FOTO TICKET';
  return (
    <Pressable
      accessibilityMessage={title}
      accessibilityRole="button"
      accessibilityState={{ busy: reading, disabled: blocked }}
      disabled={blocked}
      onPress={onPress}
      style={[styles.photo, blocked && !reading && styles.off]}
    >
      {reading ? (
        <ActivityIndicator color="#ffffff" />
      ) : (
        <ShellIcon color="#ffffff" name="Camera" size={30} />
      )}
      <View style={styles.photoWords}>
        <Text message={title} style={styles.photoTitle} />
        <Text
          message={reading ? 'AI in elaborazione' : 'Nome, telefono, indirizzo, totale e player automatici'}
          style={styles.photoHint}
        />
      </View>
    </Pressable>
  );
}

type SendingProps = Props & { locked: boolean; reading: boolean };

function Sending({
  busy,
  reading,
  frozen,
  locked,
  submitLabel,
  canSubmit,
  onSubmit,
  onDiscard,
}: SendingProps) {
  const isOff = busy || reading || !canSubmit;
  return (
    <>
      <Button disabled={isOff} icon="Send" message={submitLabel} onPress={() => onSubmit(false)} />
      {locked ? null : (
        <View style={styles.group}>
          <Button
            disabled={isOff}
            icon="MessageCircle"
            kind="quiet"
            message="Crea corsa + WhatsApp"
            onPress={() => onSubmit(true)}
          />
          <Text
            message="Anche il tasto WhatsApp crea e assegna prima la corsa nell’app."
            style={smallPrint}
          />
        </View>
      )}
      {frozen && onDiscard ? (
        <View style={styles.group}>
          <Button
            disabled={busy || reading}
            icon="Close"
            kind="quiet"
            message="Annulla bozza e ricomincia"
            onPress={onDiscard}
          />
          <Text message="Se la consegna è già in coda non viene reinviata." style={smallPrint} />
        </View>
      ) : null}
    </>
  );
}

const styles = StyleSheet.create({
  form: { gap: space.m },
  group: { gap: space.xs },
  pair: { flexDirection: 'row', gap: space.m },
  photo: {
    alignItems: 'center',
    backgroundColor: colours.accent,
    borderRadius: radius.large,
    flexDirection: 'row',
    gap: space.l,
    minHeight: 84,
    padding: space.l,
  },
  photoWords: { flex: 1, gap: 2 },
  photoTitle: { color: '#ffffff', fontSize: font.strong, fontWeight: '900' },
  photoHint: { color: '#ffe4ea', fontSize: font.small, lineHeight: 18 },
  off: { opacity: 0.5 },
  message: { color: colours.gold, fontSize: font.body, lineHeight: 21 },
  good: { color: colours.good },
  image: { backgroundColor: '#000', borderRadius: radius.medium, height: 220, width: '100%' },
});
