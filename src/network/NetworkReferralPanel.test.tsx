import { screen } from '@testing-library/react-native';
import { copyText } from '#/platform/clipboard';
import { openLink } from '#/platform/links';
import { showToast } from '#/platform/toast';
import { canPress, open, press, write } from '#dev/testing/screen';
import { NetworkReferralPanel } from './NetworkReferralPanel';

jest.mock('#/member/inviteLink', () => ({
  INVITE_ORIGIN: 'https://invito.zefo.test',
  LEGACY_INVITE_ORIGINS: [],
}));
jest.mock('#/platform/clipboard', () => ({ copyText: jest.fn(async () => {}) }));
jest.mock('#/platform/links', () => ({ openLink: jest.fn(async () => {}) }));
jest.mock('#/platform/toast', () => ({ showToast: jest.fn() }));

const memberId = '3ae7c94d-0f18-4b62-9d75-81bc6f20a507';

function show(props: Partial<Parameters<typeof NetworkReferralPanel>[0]> = {}) {
  return open(({ origin }) => (
    <NetworkReferralPanel
      code="GIULIA"
      memberId={memberId}
      onRetryCode={() => {}}
      origin={origin}
      {...props}
    />
  ));
}

test('a link is made, kept, copied and sent, and what fails is told', async () => {
  show();
  await write('Source', ' fb ');
  await press('Genera Link Tracciato');
  await screen.findByText(/ref=GIULIA&source=fb$/);
  expect(showToast).toHaveBeenLastCalledWith('Link generato con successo!');
  screen.getByText('fb');

  await press('Copia Link');
  expect(copyText).toHaveBeenLastCalledWith(expect.stringMatching(/source=fb$/));
  await press('Instagram');
  expect(showToast).toHaveBeenLastCalledWith(expect.stringMatching(/^Link copiato! Incollalo/), 'long');
  expect(openLink).not.toHaveBeenCalled();

  jest.mocked(openLink).mockRejectedValueOnce(new Error('no such app'));
  await press('WhatsApp');
  screen.getByText('Condivisione non disponibile. Riprova.');
  jest.mocked(copyText).mockRejectedValueOnce(new Error('full'));
  await press('Copia Link');
  screen.getByText('Copia non disponibile. Riprova.');
  screen.unmount();

  show();
  await screen.findByText(/ref=GIULIA&source=fb$/);
});

test('without a code nothing can be sent, and without a whole profile nobody is invited', async () => {
  const onRetryCode = jest.fn();
  show({ code: null, codeState: 'error', onRetryCode });
  expect(['WhatsApp', 'Email', 'Genera Link Tracciato'].some(canPress)).toBe(false);
  await press('Riprova');
  expect(onRetryCode).toHaveBeenCalled();
  screen.unmount();
  show({ profileComplete: false });
  screen.getByText('Invita amici');
  expect(screen.queryByText('Condividi Rapida')).toBeNull();
});
