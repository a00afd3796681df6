import { type ComponentProps, useRef, useState } from 'react';
import { ageOf } from '#/core/ageOf';
import { keyKeeper } from '#/core/requests/requestKey';
import { emitEndedElsewhere } from '#/core/screen/endedElsewhere';
import { useOneAction } from '#/core/screen/useOneAction';
import { counted, type Translate } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Button } from '#/ui/Button';
import { Chip } from '#/ui/Chip';
import { Field } from '#/ui/Field';
import { Fold } from '#/ui/Fold';
import { StyleSheet, View } from '#/ui/kit';
import { Text } from '#/ui/maps/FixedText';
import { backLevel } from '#/ui/NativeBack';
import type { Notice } from '#/ui/Notice';
import { tellElsewhere } from '#/ui/tellElsewhere';
import { colours, font, space } from '#/ui/theme';
import { useUnsaved } from '#/ui/useUnsaved';
import { chatBroadcast, chatError } from '../chat/driverChat';
import type { DriverLocationScope } from '../driverPositions';

const priorities = [
  ['low', 'Bassa'],
  ['normal', 'Normale'],
  ['high', 'Alta'],
  ['urgent', 'Urgente'],
] as const;

const hourNotices = [
  ['Apertura', 'Il punto vendita è aperto: puoi iniziare le consegne.'],
  ['Chiusura vicina', 'Il punto vendita chiude a breve: completa le consegne in corso.'],
  ['Chiuso', 'Il punto vendita è chiuso: nessuna nuova consegna.'],
  ['Pausa', 'Pausa temporanea: riprendiamo a breve.'],
] as const;

/** Repeated within this time, what got no answer is the same message; later it is another. */
const sameMessageMs = 5 * 60_000;

type Props = {
  scope: DriverLocationScope;
  merchantId: string;
  /** What came of the last message. */
  onNote(note: ComponentProps<typeof Notice>): void;
};

/** One message to all the store's drivers, or a notice about its hours. */
export function BroadcastForm({ scope, merchantId, onNote }: Props) {
  const { t } = useAppPreferences();
  const { busy, run } = useOneAction();
  const [text, setText] = useState('');
  const [priority, setPriority] = useState<(typeof priorities)[number][0]>('normal');
  const [keys] = useState(keyKeeper);
  const failedAt = useRef(0);
  useUnsaved(text.trim(), backLevel.page, !busy);

  const broadcast = (written: string, kind: 'message' | 'pv_hours') =>
    run(async (leaving) => {
      const body = written.trim();
      if (!body) return;
      onNote({ message: '' });
      if (ageOf(failedAt.current) > sameMessageMs) keys.done();
      const requestKey = keys.keyFor(`${kind}|${priority}|${body}`);
      try {
        const { sent } = await chatBroadcast(scope, merchantId, body, kind, priority, requestKey);
        keys.done();
        // A notice about the hours leaves what somebody was writing.
        setText((now) => (now === written ? '' : now));
        onNote({ kind: 'info', message: sentText(sent, t) });
      } catch (failure) {
        failedAt.current = Date.now();
        onNote({ message: chatError(failure) });
        if (leaving.aborted) tellElsewhere(scope.getToken, t, 'Messaggio non confermato', chatError(failure));
      }
      // The conversation that is open beside it shows what has arrived.
      emitEndedElsewhere();
    });

  return (
    <Fold message="Messaggio a tutti">
      <Field
        accessibilityMessage="Messaggio per tutti i driver"
        editable={!busy}
        maxLength={1000}
        multiline
        onChangeText={setText}
        value={text}
      />
      <View style={styles.chips}>
        {priorities.map(([key, name]) => (
          <Chip key={key} message={name} onPress={() => setPriority(key)} selected={priority === key} />
        ))}
      </View>
      <Button
        busy={busy}
        disabled={text.trim() === ''}
        message="Invia a tutti"
        onPress={() => void broadcast(text, 'message')}
      />
      <Text message="Avvisi orari" style={styles.title} />
      <View style={styles.chips}>
        {hourNotices.map(([name, notice]) => (
          <Chip
            disabled={busy}
            key={name}
            message={name}
            onPress={() => void broadcast(notice, 'pv_hours')}
            selected={false}
          />
        ))}
      </View>
    </Fold>
  );
}

function sentText(sent: number, t: Translate): string {
  return sent ? counted(t, 'Inviato a {count} driver.', sent) : 'Nessun driver approvato a cui inviare.';
}

const styles = StyleSheet.create({
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  title: { color: colours.text, fontSize: font.body, fontWeight: '700' },
});
