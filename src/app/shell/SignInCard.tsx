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
  /** The code of an invitation that waits for the sign-in. */
  invite?: string;
  onLogin?(): void;
  onLogout?(): void;
};

const configured = isConfigured(settings);

export function SignInCard({ signedIn, loading, error, invite, onLogin, onLogout }: Props) {
  return (
    <Card title={signedIn ? 'Il tuo account' : 'Accedi a ZEFO'}>
      <Text
        message={
          signedIn
            ? 'Un unico accesso per punti, rete e attività abilitate.'
            : 'Accedi per vedere i tuoi punti e le funzioni disponibili per il tuo ruolo.'
        }
        style={styles.text}
      />
      {loading ? (
        <Spinner accessibilityMessage="Accesso in corso" />
      ) : signedIn ? (
        <Button kind="quiet" message="Esci (dall’account)" onPress={onLogout} />
      ) : (
        <Button
          disabled={!configured}
          message={configured ? 'Accedi' : 'Accesso in preparazione'}
          onPress={onLogin}
        />
      )}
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
