import { useState } from 'react';
import { type GetToken, within } from '#/core/requests/exchange';
import { useLatest } from '#/core/screen/useLatest';
import { useOneAction } from '#/core/screen/useOneAction';
import { useReading } from '#/core/screen/useReading';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Button } from '#/ui/Button';
import { Card } from '#/ui/Card';
import { Field } from '#/ui/Field';
import { ActivityIndicator, Alert, Text } from '#/ui/kit';
import { Notice } from '#/ui/Notice';
import { prose } from '#/ui/theme';
import { ERASURE_WORD, ErasureError, eraseAccount, erasureMessage } from './eraseAccount';
import { areKnown, eraseTraces, findTraces, type Traces } from './phoneTraces';

type Props = {
  origin: string;
  getToken: GetToken;
  /** The account is gone. */
  onDone(): void;
};

/** The end of an account, in two steps: what it means, and a word to type. */
export function DeleteAccountPanel(props: Props) {
  const [confirming, setConfirming] = useState(false);
  const [mayBeErased, setMayBeErased] = useState(false);
  const { origin, getToken } = props;
  /** What was found when the first reading had failed in part. */
  const [found, setFound] = useState<Traces>();
  // Read before the end: an erased account tells nothing any more.
  const { value: traces } = useReading({
    about: [origin, getToken],
    read: async (signal) => findTraces(origin, getToken, signal),
    enabled: confirming,
  });
  if (confirming) {
    return (
      <Confirmation
        {...props}
        mayBeErased={mayBeErased}
        onCancel={() => setConfirming(false)}
        onUnknown={() => setMayBeErased(true)}
        onFound={setFound}
        traces={found ?? traces}
      />
    );
  }
  return (
    <Card title="Elimina account">
      <Text
        message="I tuoi dati personali (nome, contatti, foto, indirizzo, posizione, messaggi, richieste di assistenza, dispositivi e accesso) vengono anonimizzati e non potrai più entrare. Storico contabile, movimenti e ordini restano in forma anonima per obblighi di legge. L’operazione non si annulla."
        style={prose}
      />
      <Text
        message="Non è possibile se hai ancora Nubix sul wallet, ordini aperti, un incontro in corso o un ruolo operativo."
        style={prose}
      />
      <Button kind="quiet" message="Continua" onPress={() => setConfirming(true)} />
    </Card>
  );
}

type ConfirmationProps = Props & {
  /** An earlier attempt ended without a clear answer. */
  mayBeErased: boolean;
  traces?: Traces;
  onFound(traces: Traces): void;
  onUnknown(): void;
  onCancel(): void;
};

function Confirmation(props: ConfirmationProps) {
  const [word, setWord] = useState('');
  const { busy, failure, erase } = useErasure(props, word);
  return (
    <Card title="Conferma finale">
      <Text
        message="Per eliminare definitivamente l’account scrivi {word} qui sotto."
        style={prose}
        values={{ word: ERASURE_WORD }}
      />
      <Field
        accessibilityMessage="Scrivi ELIMINA per confermare"
        autoCapitalize="characters"
        autoCorrect={false}
        onChangeText={setWord}
        placeholder={ERASURE_WORD}
        value={word}
      />
      <Notice message={failure} />
      {busy ? <ActivityIndicator accessibilityMessage="Eliminazione in corso" /> : null}
      <Button disabled={busy} kind="quiet" message="Annulla" onPress={props.onCancel} />
      <Button
        disabled={busy || word !== ERASURE_WORD}
        kind="danger"
        message="Elimina il mio account"
        onPress={erase}
      />
    </Card>
  );
}

/** What is only tidying up keeps nobody from leaving: once it takes longer, it ends by itself. */
const briefly = (ms: number, tidy: (late: AbortSignal) => Promise<void>) =>
  within({ ms, failure: () => new Error('LATE') }, tidy).catch(() => {});

function useErasure(props: ConfirmationProps, word: string) {
  const { origin, getToken, onDone, mayBeErased, onFound, onUnknown } = props;
  const { t } = useAppPreferences();
  const [failure, setFailure] = useState('');
  const { busy, run } = useOneAction();
  const typed = useLatest(word);
  const traces = useLatest(props.traces);

  async function erase(leaving: AbortSignal) {
    setFailure('');
    let known = traces.current;
    // An erased account tells nothing any more.
    await briefly(5_000, async (late) => {
      if ((known && (await areKnown(known))) || late.aborted) return;
      // The line was bad so far.
      known = findTraces(origin, getToken, new AbortController().signal, known);
      onFound(known);
      await areKnown(known);
    });
    try {
      await eraseAccount(origin, getToken, word);
    } catch (error) {
      if (!isRefusedAsErased(error)) return tell(erasureMessage(error), leaving);
    }
    await briefly(2_000, () => eraseTraces(origin, getToken, known));
    if (!getToken.hasLeft?.()) onDone();
  }

  /** An erased account is refused like an expired sign-in: only after an open outcome does it mean the former. */
  function isRefusedAsErased(error: unknown): boolean {
    if (!(error instanceof ErasureError)) return false;
    const { message, retryable } = error;
    if (retryable) onUnknown();
    return message === 'UNAUTHENTICATED' && mayBeErased && typed.current === ERASURE_WORD;
  }

  function tell(text: string, leaving: AbortSignal) {
    if (!leaving.aborted) setFailure(text);
    else if (!getToken.hasLeft?.()) Alert.alert(t('Elimina account'), t(text));
  }

  return { busy, failure, erase: () => run(erase) };
}
