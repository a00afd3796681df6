import { useState } from 'react';
import { Heading } from '#/ui/Card';
import { Text } from '#/ui/kit';
import { useLeaving } from '#/ui/NativeBack';
import { prose } from '#/ui/theme';
import type { Account } from '../useToolReading';
import { ChipTabs } from './ChipTabs';
import { MemberTransferAdmin } from './MemberTransferAdmin';
import { type Absence, NotOffered } from './NotOffered';

const tabs = [
  { key: 'transfers', label: 'Trasferimenti' },
  { key: 'transactions', label: 'Transazioni NB' },
  { key: 'orders', label: 'Ordini' },
  { key: 'balances', label: 'Saldi' },
] as const;
type Tab = (typeof tabs)[number]['key'];

/** Puts right what went wrong for one member, or tells where that is done. */
export function CorrectionsAdmin({ onNavigate, ...account }: Account & { onNavigate(id: string): void }) {
  const [tab, setTab] = useState<Tab>('transfers');
  const leaving = useLeaving();
  return (
    <>
      <Heading message="Correzioni singole" />
      <Text
        message="Interventi puntuali su un singolo player. Ogni intervento resta nel registro azioni."
        style={prose}
      />
      <ChipTabs chosen={tab} onChoose={(next) => next !== tab && leaving(() => setTab(next))} tabs={tabs} />
      {tab === 'transfers' ? (
        <MemberTransferAdmin {...account} />
      ) : (
        <NotOffered {...absences[tab]} onNavigate={onNavigate} />
      )}
    </>
  );
}

const absences: Record<Exclude<Tab, 'transfers'>, Absence> = {
  transactions: {
    title: 'Storno di una transazione',
    texts: [
      'In Nubix lo storno creava una transazione inversa scrivendo direttamente saldo e stock del PV. In ZEFO il saldo deriva dal registro contabile a doppia scrittura con la provenienza dei punti, quindi uno storno richiede una procedura contabile dedicata che qui non è ancora stata progettata né autorizzata.',
      'Per cercare e controllare i movimenti usa Transazioni.',
    ],
    instead: { message: 'Apri Transazioni', id: 'st_transactions' },
  },
  orders: {
    title: 'Annullamento di un ordine',
    texts: [
      "Nell'originale l'ordine non veniva eliminato ma passava ad annullato, e gli ordini pagati o contabilizzati richiedevano prima lo storno finanziario. Senza lo storno non c'è un annullamento sicuro: per un ordine in corso usa Centro operativo o il PV, per un riscontro usa Commissioni.",
    ],
    instead: { message: 'Apri Commissioni', id: 'st_commissions' },
  },
  balances: {
    title: 'Correzione del saldo NB',
    texts: [
      "Il saldo non si imposta a mano: ogni variazione deve essere una scrittura del registro con la sua controparte, la provenienza dei punti e i controlli di quadratura. L'originale riscriveva il saldo direttamente. Per verificare un saldo apri Integrità Nubix, che segnala le differenze con il registro.",
    ],
    instead: { message: 'Apri Integrità Nubix', id: 'sys_integrity' },
  },
};
