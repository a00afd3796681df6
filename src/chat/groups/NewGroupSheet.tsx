import { useState } from 'react';
import type { GetToken } from '#/core/requests/exchange';
import { useOneAction } from '#/core/screen/useOneAction';
import { toggleChoice } from '#/core/toggleChoice';
import { newRequestKey } from '#/member/chatClient';
import { askForCamera, cameraPermission } from '#/platform/camera';
import { useAppPreferences } from '#/ui/AppPreferences';
import { TextLink } from '#/ui/TextLink';
import { tellElsewhere } from '#/ui/tellElsewhere';
import { colours } from '#/ui/theme';
import { cleanGroupTitle, inviteCode, validGroupTitle } from '../groupRules';
import { ChatSheet } from '../sheets/ChatSheet';
import { SheetTile } from '../sheets/SheetTile';
import { CreateStep } from './CreateStep';
import { type GroupFields, sendGroup } from './groupClient';
import { afterAsking, groupFailure } from './groupFailure';
import { JoinStep, ScanStep } from './JoinSteps';

type Props = {
  origin: string;
  getToken: GetToken;
  onClose(): void;
  /** The conversation of the group that was made or joined. */
  onOpen(conversationId: string): void;
};

const complaint = afterAsking(groupFailure, 'Esito non ricevuto. Riprova.');

const titles = {
  home: 'Nuovo gruppo',
  create: 'Crea un gruppo',
  join: 'Entra in un gruppo',
  scan: 'Entra in un gruppo',
};
type Step = keyof typeof titles;

/** Makes a group, or enters one with its code. */
export function NewGroupSheet({ origin, getToken, onClose, onOpen }: Props) {
  const { t } = useAppPreferences();
  const [step, setStep] = useState<Step>('home');
  const [title, setTitle] = useState('');
  const [isTitleMissing, setIsTitleMissing] = useState(false);
  const [chosen, setChosen] = useState<string[]>([]);
  const [code, setCode] = useState('');
  const [notice, setNotice] = useState('');
  // The same group, asked for again after a failure, is made once.
  const [createKey, setCreateKey] = useState(newRequestKey);
  const { busy, run } = useOneAction();

  function go(next: Step, word = '') {
    setNotice(word);
    setStep(next);
  }

  const send = (fields: GroupFields, requestKey?: string) =>
    run(async (leaving) => {
      setNotice('');
      // It goes on when the sheet is closed: the group is there then.
      const { signal } = new AbortController();
      try {
        onOpen((await sendGroup(origin, getToken, fields, signal, requestKey)).conversationId);
      } catch (failure) {
        const text = complaint(failure);
        setNotice(text);
        if (leaving.aborted) tellElsewhere(getToken, t, 'Nuovo gruppo', text);
      }
    });

  function create() {
    if (!validGroupTitle(title)) {
      setIsTitleMissing(true);
      return setNotice('Scrivi prima il nome del gruppo, qui sopra.');
    }
    if (chosen.length === 0) return setNotice('Scegli almeno una persona.');
    void send({ op: 'create', title: cleanGroupTitle(title), memberIds: chosen }, createKey);
  }

  function join(written: string) {
    const found = inviteCode(written);
    if (!found) return setNotice('Il codice ha 8 caratteri. Controlla e riprova.');
    void send({ op: 'join', code: found });
  }

  async function openCamera() {
    setNotice('');
    const isAllowed = (await cameraPermission()).granted || (await askForCamera()).granted;
    if (isAllowed) go('scan');
    else setNotice('Per leggere il QR serve il permesso della fotocamera. Puoi anche scrivere il codice.');
  }

  return (
    <ChatSheet onClose={onClose} tall={step !== 'home'} title={titles[step]}>
      {step === 'home' ? (
        <>
          <SheetTile
            color={colours.violet}
            hint="Scegli un nome e le persone tra i tuoi contatti"
            icon="Users"
            label="Crea un gruppo"
            onPress={() => go('create')}
          />
          <SheetTile
            color="#22d3ee"
            hint="Scrivi il codice ricevuto o inquadra il QR del gruppo"
            icon="QR"
            label="Entra con un codice"
            onPress={() => go('join')}
          />
        </>
      ) : (
        <TextLink
          accessibilityMessage="Torna alle scelte"
          message="‹ Indietro"
          onPress={() => go(step === 'scan' ? 'join' : 'home')}
        />
      )}
      {step === 'create' ? (
        <CreateStep
          busy={busy}
          chosen={chosen}
          getToken={getToken}
          isTitleMissing={isTitleMissing}
          notice={notice}
          onCreate={create}
          onTitle={(text) => {
            setTitle(text);
            setIsTitleMissing(false);
            setNotice('');
            setCreateKey(newRequestKey());
          }}
          onToggle={(memberId) => {
            setChosen(toggleChoice(chosen, memberId));
            setCreateKey(newRequestKey());
          }}
          origin={origin}
          title={title}
        />
      ) : null}
      {step === 'join' ? (
        <JoinStep
          busy={busy}
          code={code}
          notice={notice}
          onCode={setCode}
          onJoin={() => join(code)}
          onScan={() => openCamera().catch(() => setNotice('Fotocamera non disponibile. Scrivi il codice.'))}
        />
      ) : null}
      {step === 'scan' ? (
        <ScanStep
          onCode={(found) => {
            setCode(found);
            go('join');
            join(found);
          }}
          onFailure={() => go('join', 'Fotocamera non disponibile. Scrivi il codice.')}
        />
      ) : null}
    </ChatSheet>
  );
}
