/*
 * Turns a chosen action on a store into the command that is sent for it. ReasonSheet asks for the
 * reason and calls `confirm` once that is long enough; this sheet adds the name field for a
 * renaming and puts the command together. Sending, the busy state and refusals belong to the
 * parent, which also decides when the sheet closes.
 */
import { useState } from 'react';
import type { AdminCommand } from '#/core/requests/adminApi';
import { Field } from '#/ui/Field';
import { Text } from '#/ui/kit';
import { smallPrint } from '#/ui/theme';
import { ReasonSheet } from './ReasonSheet';
import type { PvAdminItem } from './storeManagement';

export type StoreAction = { kind: 'rename' | 'block' | 'unblock'; store: PvAdminItem };

const titles = {
  rename: 'Modifica punto vendita',
  block: 'Blocca punto vendita',
  unblock: 'Riattiva punto vendita',
};

type Props = {
  action: StoreAction;
  busy: boolean;
  refusal: string;
  onClose(): void;
  onSend(command: AdminCommand): void;
};

/** Blocks a store, takes it back in or gives it another name, each for a reason. */
export function StoreActionSheet({ action, onSend, refusal, ...sheet }: Props) {
  const { kind, store } = action;
  // Filled from the store when the sheet mounts. A later change of the store's name doesn't reach
  // the field, so typed text isn't overwritten.
  const [name, setName] = useState(store.name);
  const [isNameless, setNameless] = useState(false);

  // Blocking and unblocking return early with id and reason. A renaming also needs a name: ' Bar
  // Uno ' is sent as 'Bar Uno', while three spaces send nothing and show the message about the
  // missing name in place of the parent's refusal.
  function confirm(reason: string) {
    const target = { action: kind, merchantId: store.id };
    if (kind !== 'rename') return onSend({ ...target, reason });
    // Set at each confirmation, so a good name also clears the earlier message. The new state
    // arrives with the next render, which is why the line below tests the name again and not the
    // flag.
    setNameless(!name.trim());
    if (name.trim()) onSend({ ...target, name: name.trim(), reason });
  }

  return (
    <ReasonSheet
      {...sheet}
      label="Motivo dell’intervento"
      onConfirm={confirm}
      placeholder="Scrivi una motivazione chiara per il registro amministrativo…"
      registered
      refusal={isNameless ? 'Il nome del punto vendita è obbligatorio.' : refusal}
      severe={kind === 'block'}
      subject={store.name}
      title={titles[kind]}
    >
      {kind === 'rename' ? (
        <>
          <Text message="Nome del punto vendita" style={smallPrint} />
          <Field
            accessibilityMessage="Nome del punto vendita"
            editable={!sheet.busy}
            maxLength={160}
            onChangeText={setName}
            value={name}
          />
        </>
      ) : null}
    </ReasonSheet>
  );
}
