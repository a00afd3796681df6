/*
 * Drives the whole panel against a simulated service and checks what a person sees, what the
 * service then holds and what stays in the phone's key store. The order of steps matters: failures
 * and outside changes are put in after the form is open and before the press that should meet
 * them. A circuit passed to a second opening carries the same service on, as if the app had been
 * started again. The last test leaves the screen out and checks the validation of readings
 * directly.
 */
import { screen } from '@testing-library/react-native';
import { createCircuit } from '#dev/circuit/machine/circuit';
import { signedIn } from '#dev/circuit/machine/signedIn';
import { staffOf } from '#dev/circuit/town/staff';
import { pizzeria } from '#dev/circuit/town/stores';
import { keystore } from '#dev/testing/keystore';
import { failuresOnMutations } from '#dev/testing/mutations';
import { canPress, open, press } from '#dev/testing/screen';
import { commandOf, draftOf } from './permissionDraft';
import { StaffPermissionsPanel } from './StaffPermissionsPanel';
import { readStaffPermissions, saveStaffPermissions, validStaffPermissions } from './staffPermissions';

/**
 * Both mocks are shared by the whole file. Unless they are cleared between tests, the count of one
 * call near the end also relies on no earlier test having left through onAccessRevoked.
 */
const onClose = jest.fn();
const onAccessRevoked = jest.fn();
/**
 * The same name that commandOf writes into a command, so the failure set with it strikes the
 * saving and not a reading.
 */
const action = 'saveStaffPermissions';

/**
 * The default circuit is made anew for each call, so tests do not share a service unless one is
 * passed on.
 */
const show = (name = 'Marco Esposito', circuit = createCircuit()) =>
  open(
    (account) => (
      <StaffPermissionsPanel
        {...account}
        merchantId={pizzeria.id}
        onAccessRevoked={onAccessRevoked}
        onClose={onClose}
      />
    ),
    name,
    circuit,
  );

/**
 * Finds the service's own record, not what the screen shows. The store is matched as well as the
 * name, and a missing record throws here instead of failing obscurely in a later check. One test
 * also writes to the object returned.
 */
const lucaIn = (circuit: ReturnType<typeof createCircuit>) => {
  const luca = staffOf(circuit).profiles.find(
    ({ displayName, merchantId }) => displayName === 'Luca Moretti' && merchantId === pizzeria.id,
  );
  if (!luca) throw new Error('Luca does not work at the pizzeria.');
  return luca;
};

test('a lost answer blocks every other change until the same command has gone again', async () => {
  const { circuit } = show();
  await press('Modifica permessi Luca Moretti');
  await press('Gestione menu');
  circuit.fail({ action, kind: 'lost' });
  await press('Salva permessi');
  await screen.findByText('Salvataggio non confermato. Riprendi lo stesso invio: il comando è conservato.');
  expect(canPress('Gestione menu')).toBe(false);
  // Unmounting drops what the components remember, so the block after the next opening has to come
  // from the command kept on the phone.
  screen.unmount();

  show('Marco Esposito', circuit);
  await screen.findByText('Permessi del team');
  expect(canPress('Modifica permessi Luca Moretti')).toBe(false);
  await press('Riprendi lo stesso invio');
  await screen.findByText('Permessi staff salvati.');
  // Both rights are checked, to show that resuming sent the original choice and nothing besides.
  expect(lucaIn(circuit).rights).toMatchObject({ canManageMenu: true, canManageStaff: false });
  // A confirmed command must be gone from the phone, or it would go on blocking changes.
  expect(keystore.size).toBe(0);
});

test('that rights were saved is not said of a later reading that fails', async () => {
  const { circuit } = show();
  await press('Modifica permessi Luca Moretti');
  await press('Gestione menu');
  await press('Salva permessi');
  await screen.findByText('Permessi staff salvati.');
  // Set only after the saving was confirmed, so it is the reading asked for next that fails. The
  // text below is matched whole, so the wording that still mentions a confirmed saving would not
  // pass.
  circuit.fail({ action: 'readStaffPermissions', kind: 'unreachable' });
  await press('Aggiorna');
  await screen.findByText('Impossibile aggiornare l’elenco.');
});

test('rights for an account that has changed are granted only after it was looked at', async () => {
  const { circuit } = show();
  await press('Modifica permessi Luca Moretti');
  await press('Gestione menu');
  // The account changes at the service while the form is open, so the draft still carries the
  // binding of the earlier one.
  lucaIn(circuit).userId = circuit.person('Giulia Ferrari').userId;
  await press('Salva permessi');
  await screen.findByText(/^Account attuale: Giulia Ferrari/);
  // Unlike a lost answer, a clear refusal leaves no command to resume; the draft lives on in the
  // form only.
  expect(keystore.size).toBe(0);
  expect(canPress('Salva permessi')).toBe(false);
  await press('Ho verificato il nuovo account');
  await press('Salva permessi');
  await screen.findByText('Permessi staff salvati.');
  expect(lucaIn(circuit).rights).toMatchObject({ canManageMenu: true });
});

test('a change that another phone of the same account was quicker than goes again on what holds now', async () => {
  const { circuit, account } = show();
  await press('Modifica permessi Luca Moretti');
  await press('Gestione menu');
  const scope = { ...account, merchantId: pizzeria.id };
  const read = await readStaffPermissions(scope, account.getToken);
  // The colleague's rights are sent back as they were read. The saving alone is enough to overtake
  // the open draft, whatever it contains.
  const [colleague] = read.profiles.map((profile) => commandOf(draftOf(profile, read), pizzeria.id));
  if (colleague) await saveStaffPermissions(scope, account.getToken, colleague);
  await press('Salva permessi');
  // A changed revision and a conflict of request keys have the same text, so either refusal
  // satisfies this.
  await screen.findByText(/^I permessi sono cambiati/);
  expect(keystore.size).toBe(0);
  await press('Mantieni bozza sulla nuova revisione');
  await press('Salva permessi');
  await screen.findByText('Permessi staff salvati.');
  expect(lucaIn(circuit).rights).toMatchObject({ canManageMenu: true, canManageStaff: false });
});

test('who takes the right from themselves sees their colleagues’ no more', async () => {
  const circuit = createCircuit();
  show('Marco Esposito', circuit);
  await press('Modifica permessi Luca Moretti');
  await press('Gestione permessi staff');
  await press('Salva permessi');
  await screen.findByText('Permessi staff salvati.');
  screen.unmount();

  show('Luca Moretti', circuit);
  await press('Modifica permessi Luca Moretti');
  await press('Revoca entrambi i permessi');
  // Counted just before saving, so that the check below proves that one request went out and no
  // reading of the colleagues' rights followed it.
  const before = circuit.requests.length;
  await press('Salva permessi');
  await screen.findByText(/^Permesso di gestione revocato/);
  expect(circuit.requests).toHaveLength(before + 1);
  expect(screen.queryByText('Permessi del team')).toBeNull();
  await press('Torna alla gestione');
  expect(onAccessRevoked).toHaveBeenCalledTimes(1);
});

test('rights that contradict each other are refused whole', async () => {
  const { origin, actorId, getToken } = signedIn(createCircuit(), 'Marco Esposito');
  const scope = { origin, actorId, merchantId: pizzeria.id };
  const read = await readStaffPermissions(scope, getToken);
  const valid = (value: unknown) => validStaffPermissions(value, scope);
  expect(failuresOnMutations(read, valid)).toEqual([]);

  const [first, ...others] = read.profiles;
  // Alters the first profile only and keeps the rest as read, so a refusal must come from the
  // changes given.
  const withFirst = (changes: object) => ({ ...read, profiles: [{ ...first, ...changes }, ...others] });
  // Each entry departs from the valid reading in one respect or one contradictory pair: a profile
  // listed twice, a blank name, a person grantable while inactive, a right held on a mismatched
  // binding.
  const wrong = [
    { ...read, managementEnabled: false },
    { ...read, reason: 'STAFF_PERMISSIONS_NOT_READY' },
    { ...read, profiles: [first, first] },
    withFirst({ name: ' ' }),
    withFirst({ grantable: true, status: 'inactive' }),
    withFirst({ canManageMenu: true, bindingStatus: 'mismatch' }),
    withFirst({ targetBinding: 'A'.repeat(64) }),
  ];
  for (const value of wrong) expect(valid(value)).toBe(false);
});
