import { useState } from 'react';
import type { GetToken } from '#/core/requests/exchange';
import { toggleChoice } from '#/core/toggleChoice';
import { filled } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Field } from '#/ui/Field';
import { colours } from '#/ui/theme';
import {
  cleanGroupTitle,
  type GroupInfo,
  groupMaxPeople,
  groupTitleMax,
  validGroupTitle,
} from '../groupRules';
import { SheetTile } from '../sheets/SheetTile';
import { ActionButton } from './ActionButton';
import { ContactPicker } from './ContactPicker';
import type { GroupInvite } from './groupClient';
import { InvitePanel } from './InvitePanel';
import type { RunStep } from './useGroupCard';

type Props = {
  origin: string;
  getToken: GetToken;
  group: GroupInfo;
  busy: boolean;
  onPhoto(): void;
  onStep: RunStep;
};

/** What the administrators of a group change: one panel is open at a time. */
export function AdminTools({ group, busy, onPhoto, onStep, ...account }: Props) {
  const { t } = useAppPreferences();
  const [open, setOpen] = useState<'rename' | 'add' | 'invite' | null>(null);
  const [invite, setInvite] = useState<GroupInvite | null>(null);
  const shownInvite = open === 'invite' ? invite : null;
  const people = group.participants.length;
  const close = () => setOpen(null);
  const toggle = (panel: 'rename' | 'add') => setOpen(open === panel ? null : panel);

  function showInvite() {
    if (shownInvite) return close();
    void onStep({ op: 'invite', rotate: false }, '', (answer) => {
      setInvite(answer);
      setOpen('invite');
    });
  }

  return (
    <>
      <SheetTile
        color="#22d3ee"
        disabled={busy}
        hint="Scegli dalla galleria: la vedono tutti i partecipanti"
        icon="Camera"
        label="Foto del gruppo"
        onPress={onPhoto}
      />
      <SheetTile
        active={open === 'rename'}
        color="#60a5fa"
        disabled={busy}
        icon="Edit"
        label="Rinomina gruppo"
        onPress={() => toggle('rename')}
      />
      {open === 'rename' ? <Rename busy={busy} onDone={close} onStep={onStep} title={group.title} /> : null}
      <SheetTile
        active={open === 'add'}
        color="#22c55e"
        disabled={busy || people >= groupMaxPeople}
        hint={filled(t('{count} su {most}'), { count: people, most: groupMaxPeople })}
        icon="UserPlus"
        label="Aggiungi persone"
        onPress={() => toggle('add')}
      />
      {open === 'add' ? (
        <AddPeople {...account} busy={busy} group={group} onDone={close} onStep={onStep} />
      ) : null}
      <SheetTile
        active={shownInvite !== null}
        color={colours.violet}
        disabled={busy}
        hint="Codice e QR da mostrare o condividere"
        icon="QR"
        label="Invita con codice"
        onPress={showInvite}
      />
      {shownInvite ? (
        <InvitePanel
          busy={busy}
          invite={shownInvite}
          onInvite={setInvite}
          onStep={onStep}
          title={group.title}
        />
      ) : null}
    </>
  );
}

type PanelProps = { busy: boolean; onStep: RunStep; onDone(): void };

function Rename({ title, busy, onStep, onDone }: PanelProps & { title: string }) {
  const [text, setText] = useState(title);
  const wanted = cleanGroupTitle(text);
  return (
    <>
      <Field
        accessibilityMessage="Nuovo nome del gruppo"
        autoFocus
        editable={!busy}
        maxLength={groupTitleMax}
        onChangeText={setText}
        placeholderMessage="Nome del gruppo"
        value={text}
      />
      <ActionButton
        busy={busy}
        disabled={!validGroupTitle(text) || wanted === title}
        icon="Save"
        label="Salva nome"
        onPress={() => void onStep({ op: 'rename', title: wanted }, 'Nome del gruppo aggiornato.', onDone)}
      />
    </>
  );
}

type AddProps = PanelProps & { origin: string; getToken: GetToken; group: GroupInfo };

function AddPeople({ group, busy, onStep, onDone, ...account }: AddProps) {
  const { t } = useAppPreferences();
  const [ticked, setTicked] = useState<string[]>([]);
  const inGroup = group.participants.map(({ memberId }) => memberId);
  const chosen = ticked.filter((memberId) => !inGroup.includes(memberId));
  const { length } = chosen;
  const done = length === 1 ? 'Persona aggiunta.' : 'Persone aggiunte.';
  return (
    <>
      <ContactPicker
        {...account}
        exclude={inGroup}
        limit={groupMaxPeople - inGroup.length}
        onToggle={(memberId) => setTicked(toggleChoice(chosen, memberId))}
        selected={chosen}
      />
      <ActionButton
        busy={busy}
        disabled={length === 0}
        icon="UserPlus"
        label={filled(t(addLabel(length)), { count: length })}
        onPress={() => void onStep({ op: 'add', memberIds: chosen }, done, onDone)}
      />
    </>
  );
}

function addLabel(people: number): string {
  if (people === 0) return 'Aggiungi';
  return people === 1 ? 'Aggiungi {count} persona' : 'Aggiungi {count} persone';
}
