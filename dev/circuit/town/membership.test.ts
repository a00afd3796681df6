/*
 * Drives the client functions of the app against a simulated circuit. One test reads the views of
 * each linked person, in a circuit of that person's own. The other takes an unlinked sign-in
 * through linking, referral, phone verification and enrollment within a single circuit, so each
 * step builds on what the earlier ones left there. Its order matters: a refusal is expected before
 * the step that lifts it.
 */
import { exportDatasets } from '#/core/checks/personalChecks';
import { readPersonalExportPage, readPersonalPrivacy, readPersonalProfile } from '#/member/accountViews';
import { readMember } from '#/member/memberViews';
import {
  enrollmentContextData,
  enrollmentReferrerInfo,
  enrollmentRequest,
  enrollmentResult,
  ensureInviteCode,
  identityEnrollmentRequest,
} from '#/onboarding/enrollment';
import { sendPersonalProfile } from '#/onboarding/personalProfile';
import { phoneVerificationRequest } from '#/onboarding/phoneVerification';
import { createCircuit } from '../machine/circuit';
import { signedIn } from '../machine/signedIn';

const { signal } = new AbortController();

// The circuit made here only lends its names while the cases are collected; each case then builds
// a fresh one. Newcomers are filtered out because they are refused until their sign-in is linked.
test.each(
  createCircuit()
    .people.filter(({ linked }) => linked)
    .map(({ name }) => name),
)('%s can read every view of their own', async (name) => {
  const { origin, getToken } = signedIn(createCircuit(), name);
  const me = await readMember(origin, 'me', getToken, signal);
  const wallet = await readMember(origin, 'wallet', getToken, signal);
  expect(wallet.balancePoints).toBe(me.balancePoints);
  const network = await readMember(
    origin,
    'network-dashboard',
    getToken,
    signal,
    null,
    undefined,
    undefined,
    true,
  );
  expect(network.state).toBe('ready');
  expect((await readPersonalProfile(origin, getToken, signal)).details?.fullName).toBe(name);
  const { collectedAt } = await readPersonalPrivacy(origin, getToken, signal);
  // One linked person without items in one dataset is enough to fail, so a new dataset or a new
  // person needs something to export.
  for (const dataset of exportDatasets) {
    const page = await readPersonalExportPage(origin, getToken, signal, dataset, collectedAt);
    expect(page.items.length).toBeGreaterThan(0);
  }
});

test('a new sign-in becomes a member, refused wherever something is missing', async () => {
  const circuit = createCircuit();
  const { origin, getToken, actorId } = signedIn(circuit, 'Davide Conti');
  const { subject } = circuit.person('Davide Conti');
  // Only enrolling passes the actor; the context is asked for without one.
  const act = (action: 'context' | 'enroll', fields?: Record<string, unknown>) =>
    enrollmentRequest(origin, getToken, action, action === 'enroll' ? actorId : undefined, fields);

  await expect(act('context')).rejects.toThrow('IDENTITY_NOT_LINKED');
  await identityEnrollmentRequest(origin, getToken, 'Davide Conti', subject);
  const context = enrollmentContextData(await act('context'));
  if (!context.enabled) throw new Error('closed');
  const { privacyVersion, termsVersion } = context;
  // The versions accepted are the ones the context has just offered.
  const consents = { privacyAccepted: true, termsAccepted: true, privacyVersion, termsVersion };

  await expect(enrollmentReferrerInfo(origin, getToken, 'NESSUNO')).resolves.toEqual({ found: false });
  await expect(enrollmentReferrerInfo(origin, getToken, 'GIULIA')).resolves.toMatchObject({
    name: 'Giulia Ferrari',
  });
  // Davide has no phone yet either, so this shows that the referral is refused first; the phone is
  // missed only once the code is a known one.
  await expect(act('enroll', { referralCode: 'NESSUNO', ...consents })).rejects.toThrow('INVALID_REFERRAL');
  await expect(act('enroll', { referralCode: 'GIULIA', ...consents })).rejects.toThrow('PHONE_REQUIRED');

  const phone = '+32470998877';
  const verify = (command: Parameters<typeof phoneVerificationRequest>[2]) =>
    phoneVerificationRequest(origin, getToken, command);
  const taken = circuit.person('Giulia Ferrari').phone as string;
  await expect(verify({ action: 'start', phone: taken })).rejects.toThrow('PHONE_ALREADY_USED');
  await expect(verify({ action: 'start', phone })).resolves.toMatchObject({ codeSent: true });
  await expect(verify({ action: 'check', phone, code: '000000' })).rejects.toThrow('INVALID_CODE');
  // Starting the verification turns PHONE_REQUIRED into PHONE_NOT_VERIFIED, and the wrong code has
  // not changed that.
  await expect(act('enroll', { referralCode: 'GIULIA', ...consents })).rejects.toThrow('PHONE_NOT_VERIFIED');
  await expect(verify({ action: 'check', phone, code: '123456' })).resolves.toMatchObject({ verified: true });

  const placed = enrollmentResult(await act('enroll', { referralCode: 'GIULIA', ...consents }));
  // Giulia is the sponsor, but the first free place may lie deeper in her branch.
  expect(placed).toMatchObject({ state: 'pending', spillover: true });
  // A profile without a phone starts at revision 0, so the first change expects 0 and leaves 1.
  const command = { requestKey: crypto.randomUUID(), expectedRevision: 0, changes: { phone } };
  await expect(sendPersonalProfile(origin, getToken, command)).resolves.toBe(1);
  await expect(ensureInviteCode(origin, getToken, placed.memberId)).resolves.toHaveLength(24);

  const giulia = signedIn(circuit, 'Giulia Ferrari');
  const network = await readMember(origin, 'network-dashboard', giulia.getToken, signal);
  expect(network.personal[0]).toMatchObject({ id: placed.memberId, name: 'Davide Conti', status: 'pending' });
});
