/*
 * Drives the enrolment panel through the texts a person sees, against a simulated circuit that can
 * be told to refuse, lose or delay an answer. Before each test the circuit is made anew and the
 * callbacks are cleared. A test mounts the panel, looks at the profile, then walks through
 * documents, phone and joining with the shared helpers; that order matters, because the ticks and
 * the join button stay disabled until the earlier steps are done. Results are checked on the
 * screen, in the two callbacks and in the circuit's own record of the person.
 */
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { Share } from 'react-native';
import { openLink } from '#/platform/links';
import type { Circuit } from '#dev/circuit/machine/call';
import { createCircuit } from '#dev/circuit/machine/circuit';
import { signedIn } from '#dev/circuit/machine/signedIn';
import { press, write } from '#dev/testing/screen';
import { NetworkEnrollmentPanel } from './NetworkEnrollmentPanel';
import type { EnrollmentProps } from './useEnrollment';

jest.mock('#/platform/links');

const newcomer = 'Davide Conti';
const onEnrolled = jest.fn();
const onReferralConsumed = jest.fn(async (_code: string) => {});
let circuit: Circuit;

// Clearing mocks forgets their calls but keeps their implementations, so `onReferralConsumed` gets
// its resolving one back here. Without that, the rejection planted by one test would reach those
// after it.
beforeEach(() => {
  jest.clearAllMocks();
  onReferralConsumed.mockImplementation(async () => {});
  circuit = createCircuit();
});

/**
 * The given props are spread last, so a test can replace parts of the account, such as `getToken`,
 * as well as add a referral code.
 */
function show(name = newcomer, props: Partial<EnrollmentProps> = {}) {
  const { origin, getToken } = signedIn(circuit, name);
  const { subject } = circuit.person(name);
  const account = { origin, getToken, subject, onEnrolled, onReferralConsumed };
  render(<NetworkEnrollmentPanel {...account} {...props} />);
}

/** Somebody who has a profile at the service, and no place in the circuit yet. */
function showLinked(props?: Partial<EnrollmentProps>) {
  // Set before the panel is rendered, so that the first look already finds a profile and skips the
  // name fields.
  circuit.person(newcomer).linked = true;
  show(newcomer, props);
}

/** What the service answers passes through `change` first. */
async function changingReplies(change: (body: Record<string, unknown>) => object) {
  // The replacement is assigned before the async function returns, so it is in force even for
  // callers that don't await it. A response body can be read only once, hence the new Response; it
  // keeps the status but not the headers.
  globalThis.fetch = async (...call) => {
    const reply = await circuit.fetch(...call);
    return new Response(JSON.stringify(change(await reply.json())), { status: reply.status });
  };
}

const button = (name: string | RegExp) => screen.getByRole('button', { name });
const tick = (name: string) => screen.getByRole('checkbox', { name });
const sees = (text: string | RegExp) => screen.findByText(text);

/**
 * Plays the scroll events of a reader who reaches the end: a window 460 high at offset 3540 ends
 * at 460 + 3540 = 4000, exactly the height of the content. The three parents lead from the
 * paragraph starting with "1. " towards the scrolling element, so a change in the document's
 * nesting may have to be followed here.
 */
async function readToTheEnd(name: RegExp) {
  await press(name);
  const text = screen.getByText(/^1\. /).parent?.parent?.parent;
  if (!text) throw new Error('no text to scroll');
  fireEvent(text, 'layout', { nativeEvent: { layout: { height: 460 } } });
  fireEvent(text, 'contentSizeChange', 350, 4000);
  fireEvent.scroll(text, { nativeEvent: { contentOffset: { y: 3540 } } });
  await press('Ho letto e compreso');
}

/**
 * Both documents are read before anything is ticked, since the tick of a document carried by the
 * app stays disabled until it has been read. The patterns match only the start of each button's
 * name, because the version follows it.
 */
async function acceptDocuments() {
  await readToTheEnd(/^Leggi privacy/);
  await readToTheEnd(/^Leggi termini/);
  await press('Accetto la privacy indicata');
  await press('Accetto i termini indicati');
}

/**
 * The circuit takes 123456 as the right code. The default number is typed in its national form and
 * ends up in the profile as +32470998877, which several tests check.
 */
async function verifyPhone(phone = '0470 99 88 77') {
  await write('Telefono', phone);
  await press('Verifica il numero');
  await sees(/^Ti abbiamo inviato un SMS/);
  await write('Codice SMS', '123456');
  await press('Conferma il codice');
  await sees('Numero verificato.');
}

// Runs the whole way once. `onEnrolled` is called at both milestones, so its count is 1 after the
// profile is made and 2 after joining, while the referral code is consumed once. The slot's digit
// is left open; what counts is that the place is a spillover and the sponsor is still named.
test('a new sign-in gets a profile, then a place below the sponsor whose invitation it opened', async () => {
  show(newcomer, { referralCode: 'GIULIA' });
  await press('Verifica il tuo profilo');
  await sees('Verifica il tuo accesso e aggiorna questa sezione.');
  await write('Nome', 'Davide');
  await write('Cognome', 'Conti');
  await press('Crea il mio profilo ZEFO');
  await sees(/^Profilo creato\./);
  expect(onEnrolled).toHaveBeenCalledTimes(1);

  await sees('Giulia Ferrari (@giulia.ferrari)');
  expect(tick('Accetto la privacy indicata')).toBeDisabled();
  await acceptDocuments();
  expect(button('Entra nel circuito ZEFO')).toBeDisabled();
  await verifyPhone();
  await press('Entra nel circuito ZEFO');

  await sees('Registrazione confermata. Nessun bonus per la sola iscrizione.');
  await sees('Sponsor personale: Giulia Ferrari (@giulia.ferrari)');
  await sees(/^Posizione: \d · Spillover$/);
  expect(onReferralConsumed.mock.calls).toEqual([['GIULIA']]);
  expect(onEnrolled).toHaveBeenCalledTimes(2);
  expect(circuit.person(newcomer).phone).toBe('+32470998877');
});

// NESSUNO is well formed but unknown, whereas the space in "due parole" already breaks the format.
// The unknown code is typed again so that the enrolment itself is refused later on, after phone
// and consents are in order.
test('each refusal shows its own text and keeps what was typed', async () => {
  showLinked();
  await press('Verifica il tuo profilo');
  await screen.findByLabelText('Codice invito facoltativo');

  await write('Codice invito facoltativo', 'NESSUNO');
  await sees('Codice non trovato. Chiedi un nuovo invito; lo sponsor non viene sostituito.');
  await write('Codice invito facoltativo', 'due parole');
  await sees('Formato del codice non valido. Chiedi un nuovo invito.');
  await write('Codice invito facoltativo', 'NESSUNO');

  // A number that another member already has is refused when the check is requested, before any
  // code is sent.
  await write('Telefono', circuit.person('Giulia Ferrari').phone as string);
  await press('Verifica il numero');
  await sees(/^Questo numero è già collegato a un’altra posizione ZEFO/);

  // Nobody can tell its country.
  await write('Telefono', '320 123 4567');
  // This text appears on typing alone; the verify button is not pressed.
  await sees(/^Numero non valido\. Usa il formato internazionale/);
  await write('Telefono', '0470 99 88 77');
  await press('Verifica il numero');
  await sees(/^Ti abbiamo inviato un SMS/);
  await write('Codice SMS', '000000');
  await press('Conferma il codice');
  await sees(/^Codice non corretto o scaduto/);
  expect(screen.getByLabelText('Codice SMS')).toHaveDisplayValue('000000');
  await write('Codice SMS', '123456');
  await press('Conferma il codice');
  await sees('Numero verificato.');

  await acceptDocuments();
  await press('Entra nel circuito ZEFO');
  await sees('Controlla il codice invito e i consensi. Nessuna iscrizione eseguita.');
  expect(screen.getByLabelText('Codice invito facoltativo')).toHaveDisplayValue('NESSUNO');
  expect(screen.getByLabelText('Telefono')).toHaveDisplayValue('0470 99 88 77');
  expect(tick('Accetto i termini indicati')).toBeChecked();

  // One digit fewer makes it another number, so the verification no longer holds and joining is
  // disabled again.
  await write('Telefono', '0470 99 88 7');
  expect(screen.queryByText('Numero verificato.')).toBeNull();
  expect(button('Entra nel circuito ZEFO')).toBeDisabled();
});

// The panel holds the number for verified while the service, by the planted refusal, does not.
// Asking again then gives "Numero verificato." with no second code typed, and the request for the
// code has to disappear with it.
test('a number that still has to be verified is asked for until it is', async () => {
  showLinked();
  await press('Verifica il tuo profilo');
  await sees(/^Leggi privacy/);
  await acceptDocuments();
  await verifyPhone();
  circuit.fail({ action: 'enroll', kind: 'refused', code: 'PHONE_NOT_VERIFIED' });
  await press('Entra nel circuito ZEFO');
  const wanted = 'Conferma il codice ricevuto via SMS prima di entrare nel circuito.';
  await sees(wanted);
  await press('Verifica il numero');
  await sees('Numero verificato.');
  expect(screen.queryByText(wanted)).toBeNull();
});

// A lost answer differs from a refusal: the circuit has carried out the enrolment, and only the
// reply is missing. The panel must therefore not report success yet; `onEnrolled` stays uncalled
// until the second look finds the membership, and is then called once.
test('an enrolment whose answer got lost is confirmed by the next look at the profile', async () => {
  showLinked({ referralCode: 'GIULIA' });
  await press('Verifica il tuo profilo');
  await sees('Giulia Ferrari (@giulia.ferrari)');
  await acceptDocuments();
  await verifyPhone();
  circuit.fail({ action: 'enroll', kind: 'lost' });
  await press('Entra nel circuito ZEFO');
  await sees(/^Esito da verificare\./);
  expect(onEnrolled).not.toHaveBeenCalled();

  await press('Verifica il tuo profilo');
  await sees('Registrazione confermata. Nessun bonus per la sola iscrizione.');
  expect(onEnrolled).toHaveBeenCalledTimes(1);
  expect(onReferralConsumed).toHaveBeenCalledWith('GIULIA');
  expect(circuit.person(newcomer).phone).toBe('+32470998877');
});

// Both mounts receive the same `getToken`, so the second one stands for the same sign-in coming
// back. The answer takes 50 milliseconds, which lets the unmount fall while the enrolment is under
// way. The new panel shows the join button straight away, disabled because that work still runs,
// and later learns that the person has become a member.
test('whoever leaves while they are being enrolled becomes a member all the same, once', async () => {
  const { getToken } = signedIn(circuit, newcomer);
  showLinked({ getToken, referralCode: 'GIULIA' });
  await press('Verifica il tuo profilo');
  await sees('Giulia Ferrari (@giulia.ferrari)');
  await acceptDocuments();
  await verifyPhone();
  circuit.fail({ action: 'enroll', kind: 'late', milliseconds: 50 });
  await press('Entra nel circuito ZEFO');
  screen.unmount();
  show(newcomer, { getToken, referralCode: 'GIULIA' });
  expect(button('Entra nel circuito ZEFO')).toBeDisabled();
  await waitFor(() => expect(circuit.person(newcomer).phone).toBe('+32470998877'));
  await sees('Sei già nel circuito. La tua posizione è conservata.');
  expect(onReferralConsumed).toHaveBeenCalledWith('GIULIA');
});

// After the first remount nobody presses the profile button: the sponsor, the consents and the
// verified number are back, so joining is possible at once. After joining, the second remount has
// to look at the profile again before it shows anything about the membership.
test('what was typed and done is there again after another tab, until the person has joined', async () => {
  const { getToken } = signedIn(circuit, newcomer);
  showLinked({ getToken });
  await press('Verifica il tuo profilo');
  await write('Codice invito facoltativo', 'GIULIA');
  await acceptDocuments();
  await verifyPhone();
  screen.unmount();
  show(newcomer, { getToken });
  await sees('Giulia Ferrari (@giulia.ferrari)');
  await press('Entra nel circuito ZEFO');
  await sees('Sponsor personale: Giulia Ferrari (@giulia.ferrari)');
  screen.unmount();
  show(newcomer, { getToken });
  await press('Verifica il tuo profilo');
  await sees('Sei già nel circuito. La tua posizione è conservata.');
});

// The first enrolment went through without a code although its answer was lost, and the planted
// failure is used up by that one call. A code typed afterwards can't alter what was done, so the
// second press confirms the enrolment without naming Giulia as sponsor.
test('a repetition names no sponsor that the first try did not have', async () => {
  showLinked();
  await press('Verifica il tuo profilo');
  await acceptDocuments();
  await verifyPhone();
  circuit.fail({ action: 'enroll', kind: 'lost' });
  await press('Entra nel circuito ZEFO');
  await write('Codice invito facoltativo', 'GIULIA');
  await sees('Giulia Ferrari (@giulia.ferrari)');
  await press('Entra nel circuito ZEFO');
  await sees('Registrazione confermata. Nessun bonus per la sola iscrizione.');
  expect(screen.queryByText(/Sponsor personale/)).toBeNull();
});

// Two things go wrong after joining: the callback rejects and the profile can't be reached.
// Neither may hide the success, so the expected string is one notice with the confirmation first
// and both remarks after it, joined by spaces.
test('what fails after the enrolment is told beside its confirmation', async () => {
  showLinked({ referralCode: 'GIULIA' });
  await press('Verifica il tuo profilo');
  await sees('Giulia Ferrari (@giulia.ferrari)');
  await acceptDocuments();
  await verifyPhone();
  onReferralConsumed.mockRejectedValue(new Error('storage'));
  circuit.fail({ path: 'personal-profile', kind: 'unreachable' });
  await press('Entra nel circuito ZEFO');
  await sees(
    'Registrazione confermata. La rimozione dell’invito locale è da verificare. Il telefono non è stato salvato: aggiungilo dal Profilo.',
  );
});

// Somebody who is already a member has no use for a captured invitation, yet it is consumed all
// the same so that it doesn't linger. The first share fails and leaves the code on the screen to
// copy; the second succeeds and must also remove the alert of the first.
test('a member shows and shares the own code', async () => {
  const share = jest.spyOn(Share, 'share').mockRejectedValue(new Error('no share sheet'));
  show('Luca Moretti', { referralCode: 'GIULIA' });
  await press('Verifica il tuo profilo');
  await sees('Sei già nel circuito. La tua posizione è conservata.');
  expect(onReferralConsumed).toHaveBeenCalledWith('GIULIA');
  await press('Mostra il mio codice invito');
  // The shown code is read back from the element's only child, so the link can be compared with
  // exactly what the person sees.
  const code = (await sees(/^[A-Z0-9]{24}$/)).props.children;
  await press('Condividi invito');
  expect(share.mock.calls[0]?.[0]).toEqual({ message: expect.stringContaining(`/accedi?ref=${code}`) });
  await sees('Condivisione non disponibile. Puoi copiare il codice.');
  share.mockResolvedValue({ action: 'sharedAction' });
  await press('Condividi invito');
  expect(screen.queryByRole('alert')).toBeNull();
});

// The changed reply announces a privacy version that isn't bundled, so the button tries the link
// instead of opening the text in the card. The terms keep their bundled version and still have to
// be read, which is why only their tick stays disabled.
test('a document that the app does not carry opens outside, and can be accepted at once', async () => {
  showLinked();
  changingReplies((body) => ({ ...body, privacyVersion: '2.3' }));
  jest.mocked(openLink).mockRejectedValue(new Error('no browser'));
  await press('Verifica il tuo profilo');
  await screen.findByLabelText('Telefono');
  await press('Leggi privacy · 2.3');
  await sees('Documento non disponibile. Riprova prima di accettare.');
  expect(openLink).toHaveBeenCalledWith('https://zefo.test/privacy');
  await waitFor(() => expect(tick('Accetto la privacy indicata')).toBeEnabled());
  expect(tick('Accetto i termini indicati')).toBeDisabled();
});

// The profile was made although no answer came. The second look finds it and reports it as the
// missing answer would have done, with one call of `onEnrolled`.
test('a profile whose making got no answer is told at the next look', async () => {
  show();
  await press('Verifica il tuo profilo');
  await write('Nome', 'Davide');
  await write('Cognome', 'Conti');
  circuit.fail({ path: 'identity-enrollment', kind: 'lost' });
  await press('Crea il mio profilo ZEFO');
  await sees(/^Esito da verificare\./);
  await press('Verifica il tuo profilo');
  await sees(/^Profilo creato\./);
  expect(onEnrolled).toHaveBeenCalledTimes(1);
});

// The refusal makes a member look like somebody without a profile, so the name fields appear. Once
// the second look brings the real context, they must go, and the membership is announced a single
// time.
test('a member whose profile was missing for a moment is told of once', async () => {
  show('Luca Moretti');
  circuit.fail({ action: 'context', kind: 'refused', status: 403, code: 'IDENTITY_NOT_LINKED' });
  await press('Verifica il tuo profilo');
  await screen.findByLabelText('Nome');
  await press('Verifica il tuo profilo');
  await sees(/^Registrazione confermata\./);
  expect(onEnrolled).toHaveBeenCalledTimes(1);
  expect(screen.queryByLabelText('Nome')).toBeNull();
});

// The replies are changed only after the first look, so the name fields can appear normally. From
// then on a reply that names an acting user names Giulia, while others pass unchanged. The panel
// has to refuse such a profile: no callback, and no enrolment form with its phone field.
test('a profile that belongs to somebody else is not taken over', async () => {
  show();
  await press('Verifica il tuo profilo');
  await screen.findByLabelText('Nome');
  await write('Nome', 'Davide');
  await write('Cognome', 'Conti');
  const stranger = circuit.person('Giulia Ferrari').userId;
  changingReplies((body) => (body.actorUserId ? { ...body, actorUserId: stranger } : body));
  await press('Crea il mio profilo ZEFO');
  await sees('Verifica il tuo accesso e aggiorna questa sezione.');
  expect(onEnrolled).not.toHaveBeenCalled();
  expect(screen.queryByLabelText('Telefono')).toBeNull();
});

// This refusal means that no check is on offer, so the verify button disappears without a notice
// and joining opens up. When the enrolment then asks for a verified number, the button must come
// back, or `verifyPhone` at the end could not press it.
test('where the service checks no numbers the person goes on without a code', async () => {
  showLinked();
  await press('Verifica il tuo profilo');
  await screen.findByLabelText('Telefono');
  await write('Telefono', '0470 99 88 77');
  circuit.fail({
    path: 'member-phone',
    kind: 'refused',
    status: 404,
    code: 'PHONE_VERIFICATION_UNAVAILABLE',
  });
  await press('Verifica il numero');
  await waitFor(() => expect(screen.queryByText('Verifica il numero')).toBeNull());
  expect(screen.queryByText(/^La verifica del numero non è/)).toBeNull();

  // The enrolment wants one all the same.
  await acceptDocuments();
  await press('Entra nel circuito ZEFO');
  await sees(/^Prima verifica il tuo numero/);
  await verifyPhone();
});

// A check without an answer doesn't block joining, so the service gets to decide. Once it has
// asked for the code, the join button stays disabled until the number is verified.
test('a check whose answer got lost on the way can be asked for again, or passed over', async () => {
  showLinked();
  await press('Verifica il tuo profilo');
  await sees(/^Leggi privacy/);
  await acceptDocuments();
  await write('Telefono', '0470 99 88 77');
  circuit.fail({ path: 'member-phone', kind: 'timed out' });
  await press('Verifica il numero');
  await sees('Nessuna risposta dal servizio. Riprova.');
  await press('Entra nel circuito ZEFO');
  // The enrolment wants one all the same.
  await sees(/^Conferma il codice ricevuto via SMS/);
  expect(button('Entra nel circuito ZEFO')).toBeDisabled();
  await verifyPhone();
});

// A running action would disable the button, so finding it enabled right after the press shows
// that none was started.
test('nothing starts while the captured invitation can’t be relied on', async () => {
  showLinked({ referralReady: false });
  await sees('Conservazione dell’invito da verificare prima di procedere.');
  await press('Verifica il tuo profilo');
  expect(button('Verifica il tuo profilo')).toBeEnabled();
});

// The token promise never settles, so only the time limit can end the action. The fake clock has
// to be in place before the press, or the limit would be set on the real one and advancing 15
// seconds would not reach it.
test('an action ends after 15 seconds, whatever it waits for', async () => {
  jest.useFakeTimers();
  showLinked({ getToken: () => new Promise(() => {}) });
  fireEvent.press(screen.getByText('Verifica il tuo profilo'));
  await act(() => jest.advanceTimersByTimeAsync(15_000));
  expect(screen.getByText(/^Esito da verificare\./)).toBeTruthy();
  expect(button('Verifica il tuo profilo')).toBeEnabled();
  jest.useRealTimers();
});
