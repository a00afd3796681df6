/*
 * Leads through making a group or entering one with a code, in a sheet whose steps are values of
 * one state. The fields live here and not in the steps, so they survive moving back and forth.
 * Both ways end in enter, which runs the request and then either opens the conversation or turns
 * the failure into a notice. Making a group also passes through make, which remembers a request
 * key for each title and choice of people and looks for a group left by an earlier attempt whose
 * answer was lost.
 */
import { useRef, useState } from 'react';
import type { GetToken } from '#/core/requests/exchange';
import { arrivedBefore, oneCreation } from '#/core/requests/oneCreation';
import { useOneAction } from '#/core/screen/useOneAction';
import { toggleChoice } from '#/core/toggleChoice';
import { newRequestKey } from '#/member/chatClient';
import type { ChatConversation } from '#/member/sectionRecords';
import { readNetworkSection } from '#/member/sections';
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
  /** The conversations there are without the new group. */
  listed: ChatConversation[];
  onClose(): void;
  /** The conversation of the group that was made or joined. */
  onOpen(conversationId: string): void;
};

/**
 * Where the request may have been carried out in spite of the failure, the text says only that no
 * outcome arrived; otherwise groupFailure finds the words.
 */
const complaint = afterAsking(groupFailure, 'Esito non ricevuto. Riprova.');

/**
 * The keys are also the Step type, so a new step needs its title here. Scanning is a part of
 * joining and shares its title.
 */
const titles = {
  home: 'Nuovo gruppo',
  create: 'Crea un gruppo',
  join: 'Entra in un gruppo',
  scan: 'Entra in un gruppo',
};
type Step = keyof typeof titles;

/** Makes a group, or enters one with its code. */
export function NewGroupSheet({ origin, getToken, listed, onClose, onOpen }: Props) {
  const { t } = useAppPreferences();
  const [step, setStep] = useState<Step>('home');
  const [title, setTitle] = useState('');
  const [isTitleMissing, setIsTitleMissing] = useState(false);
  const [chosen, setChosen] = useState<string[]>([]);
  const [code, setCode] = useState('');
  const [notice, setNotice] = useState('');
  // By what was asked for: the same group, asked for again after a failure, is made once.
  const keys = useRef(new Map<string, string>());
  // React calls oneCreation once, as the initial value, and the function it gives stays the same
  // through all renders. What it remembers of earlier attempts therefore lasts as long as the
  // sheet is mounted.
  const [createOnce] = useState(oneCreation);
  // The way out for the conversation's id: the callbacks given to createOnce write it here, and
  // make reads it when they are done.
  const created = useRef('');
  const { busy, run } = useOneAction();

  // Without a word the notice of the step being left is cleared; with one, the next step opens
  // with it, as when the camera fails and the written code is offered instead.
  function go(next: Step, word = '') {
    setNotice(word);
    setStep(next);
  }

  /** It goes on when the sheet is closed: the group is there then. */
  async function send(fields: GroupFields, requestKey?: string) {
    // Nothing holds on to this controller, so nothing can abort the request.
    const { signal } = new AbortController();
    return (await sendGroup(origin, getToken, fields, signal, requestKey)).conversationId;
  }

  /** Gives the group that was asked for before, if that is there in spite of a lost answer. */
  async function make(title: string, memberIds: string[]) {
    // Title and people together name the attempt. Briscola changed to Briscol and back gives the
    // first text again, finds the first key, and the repeated command is known as the same one.
    const form = JSON.stringify([title, memberIds]);
    const key = keys.current.get(form) ?? newRequestKey();
    // Kept before sending, so that a failed attempt leaves its key behind for the next press.
    keys.current.set(form, key);
    const isAsWritten = await createOnce({
      form,
      async send() {
        created.current = await send({ op: 'create', title, memberIds }, key);
      },
      // Looks in the member's conversations for a group with this title that was not listed when
      // the sheet was given its list. Without that last condition an older group of the same name
      // would pass for the new one.
      async isThere() {
        const { signal } = new AbortController();
        const { items } = await readNetworkSection(origin, getToken, 'chat', signal);
        const isNew = (id: string) => !listed.some((chat) => chat.id === id);
        const group = items.find((chat) => chat.kind === 'group' && chat.title === title && isNew(chat.id));
        // Empty when nothing was found, so an id from an earlier look does not linger.
        created.current = group?.id ?? '';
        return group !== undefined;
      },
    });
    // The group that opens is then the one from an earlier attempt, perhaps under another name
    // than the one now written, and the person is told so.
    if (!isAsWritten) tellElsewhere(getToken, t, 'Nuovo gruppo', arrivedBefore);
    return created.current;
  }

  // Takes a function and not a promise, so the request starts inside run, after the old notice is
  // cleared.
  const enter = (group: () => Promise<string>) =>
    run(async (leaving) => {
      setNotice('');
      try {
        onOpen(await group());
      } catch (failure) {
        const text = complaint(failure);
        setNotice(text);
        // Once the action's signal is aborted the notice above may have no sheet to show it, so
        // the same text is told outside as well.
        if (leaving.aborted) tellElsewhere(getToken, t, 'Nuovo gruppo', text);
      }
    });

  // The name is checked before the people, so with both missing only the name is complained about.
  function create() {
    if (!validGroupTitle(title)) {
      setIsTitleMissing(true);
      return setNotice('Scrivi prima il nome del gruppo, qui sopra.');
    }
    if (chosen.length === 0) return setNotice('Scegli almeno una persona.');
    // The cleaned title is used for the key, for the command and for the comparison with listed
    // groups, so all three speak of the same text.
    void enter(() => make(cleanGroupTitle(title), chosen));
  }

  // Gets the text as an argument and not from the state: after a scan, setCode has not yet changed
  // the code this render sees.
  function join(written: string) {
    const found = inviteCode(written);
    if (!found) return setNotice('Il codice ha 8 caratteri. Controlla e riprova.');
    void enter(() => send({ op: 'join', code: found }));
  }

  async function openCamera() {
    setNotice('');
    // The person is asked only if the permission is not there already.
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
            // Writing anything takes back the complaint about the name; it is checked again at the
            // next press.
            setIsTitleMissing(false);
            setNotice('');
          }}
          onToggle={(memberId) => {
            setChosen(toggleChoice(chosen, memberId));
            // The notice about a missing name stays, since choosing a person does not answer it.
            // The one about missing people goes.
            if (!isTitleMissing) setNotice('');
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
            // The order matters: the field gets the code, go clears the notice, and only then may
            // join set a new one. If join came first, go would wipe out its complaint.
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
