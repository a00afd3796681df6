import { isConfigured, settings } from '#/core/settings';
import { Button } from '#/ui/Button';
import { Card } from '#/ui/Card';
import { StyleSheet, Text } from '#/ui/kit';
import { Notice } from '#/ui/Notice';
import { Spinner } from '#/ui/Spinner';
import { prose } from '#/ui/theme';

type Props = {
  signedIn: boolean;
  loading: boolean;
  error?: string;
  /** Nobody is signed in any more, but the browser isn't done with them. */
  canLeaveAgain?: boolean;
  /** The code of an invitation that waits for the sign-in. */
  invite?: string;
  onLogin?(): void;
  onLogout?(): void;
};

const configured = isConfigured(settings);

const member = {
  title: 'Il tuo account',
  text: 'Un unico accesso per punti, rete e attività abilitate.',
};
const visitor = {
  title: 'Accedi a ZEFO',
  text: 'Accedi per vedere i tuoi punti e le funzioni disponibili per il tuo ruolo.',
};

export function SignInCard(props: Props) {
  const { signedIn, loading, error, canLeaveAgain, invite, onLogin, onLogout } = props;
  // While it isn't known who is there, nobody is asked to sign in: without a network that may take long.
  const words = signedIn ? member : loading ? undefined : visitor;
  return (
    <Card title={words?.title}>
      {words ? <Text message={words.text} style={styles.text} /> : null}
      {loading ? <Spinner accessibilityMessage="Accesso in corso" /> : null}
      {loading || signedIn ? null : (
        <Button
          disabled={!configured}
          message={configured ? 'Accedi' : 'Accesso in preparazione'}
          onPress={onLogin}
        />
      )}
      {!loading && (signedIn || canLeaveAgain) ? (
        <Button kind="quiet" message="Esci (dall’account)" onPress={onLogout} />
      ) : null}
      {invite ? (
        <Text
          message="Invito ricevuto: {invite}. Verrà conservato durante l’accesso."
          style={styles.text}
          values={{ invite }}
        />
      ) : null}
      {error ? <Notice message={error} /> : null}
    </Card>
  );
}

const styles = StyleSheet.create({
  text: prose,
});
