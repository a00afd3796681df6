import { useState } from 'react';
import { Button } from '#/ui/Button';
import { Card, Heading } from '#/ui/Card';
import { Outcome } from '#/ui/InSight';
import { Text } from '#/ui/kit';
import { backLevel } from '#/ui/NativeBack';
import { Spinner } from '#/ui/Spinner';
import { prose } from '#/ui/theme';
import { useUnsaved } from '#/ui/useUnsaved';
import type { Account } from '../useToolReading';
import type { DuplicateMember } from './bulk';
import { ChipTabs } from './ChipTabs';
import { Duplicates } from './Duplicates';
import { EmailList } from './EmailList';
import { type Absence, NotOffered } from './NotOffered';
import { useBulk } from './useBulk';

const tabs = [
  { key: 'dup', label: 'Duplicati' },
  { key: 'suspend', label: 'Sospensione multipla' },
  { key: 'export', label: 'Export CSV' },
  { key: 'credit', label: 'Accredito NB' },
  { key: 'notify', label: 'Notifiche' },
  { key: 'codes', label: 'Codici referral' },
] as const;
type Tab = (typeof tabs)[number]['key'];

/** Suspends several members at once, and gives away the list of all. */
export function BulkAdmin({ onNavigate, ...account }: Account & { onNavigate(id: string): void }) {
  const bulk = useBulk(account);
  const [tab, setTab] = useState<Tab>('dup');
  // What is typed and ticked in one part stays while another is open; both suspensions share their reason.
  const [selected, setSelected] = useState<DuplicateMember[]>([]);
  const [emails, setEmails] = useState('');
  const [confirmation, setConfirmation] = useState('');
  const [reason, setReason] = useState('');
  const given = { bulk, reason, onReason: setReason };
  useUnsaved(emails, backLevel.panel, !bulk.isSuspending);

  function choose(next: Tab) {
    const { value, loading, read } = bulk.duplicates;
    bulk.clearOutcome();
    setTab(next);
    if (next === 'dup' && !value && !loading) void read();
  }

  return (
    <>
      <Heading message="Operazioni multiple" />
      <Text
        message="Azioni su più Player. Ogni sospensione richiede un motivo e resta nel registro azioni."
        style={prose}
      />
      <ChipTabs chosen={tab} inOneLine onChoose={choose} tabs={tabs} />
      <Outcome {...bulk.outcome} />
      {bulk.busy ? <Spinner accessibilityMessage="Caricamento" /> : null}
      {tab === 'dup' ? <Duplicates {...given} onSelect={setSelected} selected={selected} /> : null}
      {tab === 'suspend' ? (
        <EmailList
          {...given}
          confirmation={confirmation}
          emails={emails}
          onConfirmation={setConfirmation}
          onEmails={setEmails}
        />
      ) : null}
      {tab === 'export' ? (
        <Card>
          <Text message={exported} style={prose} />
          <Button disabled={bulk.busy} message="Condividi CSV completo" onPress={bulk.exportMembers} />
        </Card>
      ) : null}
      {isAbsent(tab) ? <NotOffered {...absences[tab]} hasCapitals onNavigate={onNavigate} /> : null}
    </>
  );
}

const exported =
  'CSV con email, nome, saldo NB, totale accreditato, sponsor e stato attivo dei Player. Contiene dati personali: condividilo solo con chi ne ha titolo.';

const absences = {
  credit: {
    title: 'Accredito NB massivo',
    texts: [
      "Non offerto. Nell'originale accreditava NB a più indirizzi scrivendo direttamente i saldi. In ZEFO ogni variazione è una scrittura del registro a doppia scrittura con controparte e provenienza dei punti: serve un progetto contabile e un'autorizzazione esplicita.",
    ],
    instead: { message: 'Apri Integrità Nubix', id: 'sys_integrity' },
  },
  notify: {
    title: 'Notifiche massive',
    texts: [
      "Non offerte. L'invio di messaggi liberi a elenchi di email non ha in ZEFO un canale autorizzato (preferenze e consenso dei Player). I messaggi operativi passano da Supporto clienti e dai Problemi consegna.",
    ],
    instead: { message: 'Apri Supporto clienti', id: 'st_support' },
  },
  codes: {
    title: 'Codici referral',
    texts: [
      'Nulla da generare in blocco: in ZEFO il codice invito di ogni Player viene creato automaticamente alla prima richiesta e i codici storici sono importati come alias, quindi non esistono Player senza codice.',
    ],
  },
} satisfies Partial<Record<Tab, Absence>>;

const isAbsent = (tab: Tab): tab is keyof typeof absences => Object.hasOwn(absences, tab);
