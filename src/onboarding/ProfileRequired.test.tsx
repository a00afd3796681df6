/*
 * Presses through the dialog with real consumers inside the provider, checking the words for each
 * reason and which callback follows. The banner is also rendered without a provider, where the
 * context's default applies.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { Button } from '#/ui/Button';
import {
  ProfileBanner,
  ProfileInviteGate,
  ProfileRequiredProvider,
  useProfileRequired,
} from './ProfileRequired';

/**
 * Covers both ways of calling: without an argument, which means "order", and with a reason of its
 * own.
 */
function Order() {
  const { requireProfile } = useProfileRequired();
  return (
    <>
      <Button message="Ordina" onPress={() => requireProfile()} />
      <Button message="Ordina da fuori" onPress={() => requireProfile('join')} />
    </>
  );
}

test('what needs a profile explains itself and leads to the profile', () => {
  const onOpenProfile = jest.fn();
  const onJoin = jest.fn();
  render(
    <ProfileRequiredProvider onJoin={onJoin} onOpenProfile={onOpenProfile}>
      <Order />
      <ProfileInviteGate />
    </ProfileRequiredProvider>,
  );
  fireEvent.press(screen.getByText('Ordina'));
  expect(screen.getByText(/^Per ordinare dal menu online/)).toBeTruthy();
  fireEvent.press(screen.getByText('Più tardi'));
  expect(screen.queryByText('Compila il tuo profilo')).toBeNull();
  // Putting it off only closes the dialog; it must not lead to the profile.
  expect(onOpenProfile).not.toHaveBeenCalled();

  fireEvent.press(screen.getByText('Invita amici'));
  expect(screen.getByText(/^Per invitare amici/)).toBeTruthy();
  fireEvent.press(screen.getByText('Compila ora'));
  // The main button has to close the dialog as well as call back, or it would still cover the
  // profile.
  expect(screen.queryByText('Compila il tuo profilo')).toBeNull();
  expect(onOpenProfile).toHaveBeenCalledTimes(1);

  fireEvent.press(screen.getByText('Ordina da fuori'));
  fireEvent.press(screen.getByText('Vai all’iscrizione'));
  expect(screen.queryByText('Entra nel circuito ZEFO')).toBeNull();
  expect(onJoin).toHaveBeenCalledTimes(1);
});

test('outside the shell nothing happens', () => {
  const onDismiss = jest.fn();
  render(<ProfileBanner onDismiss={onDismiss} />);
  // Presses the default openProfile, which must do nothing and not throw. The single onDismiss
  // call below also shows that pressing the text doesn't dismiss the banner.
  fireEvent.press(screen.getByText('Completa il tuo profilo'));
  fireEvent.press(screen.getByLabelText('Chiudi'));
  expect(onDismiss).toHaveBeenCalledTimes(1);
});
