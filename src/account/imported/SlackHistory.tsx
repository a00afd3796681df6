/*
 * Shows whether Slack was linked when the history was exported, one card for each imported record.
 * The closing text is drawn even without a view or records, because it limits what the cards may
 * be taken to mean: the past state only.
 */
import { Card } from '#/ui/Card';
import { Text } from '#/ui/kit';
import { prose, smallPrint } from '#/ui/theme';
import { type PersonalServicesView, recordsOf } from './importedServices';

export function SlackHistory({ view }: { view?: PersonalServicesView }) {
  return (
    <>
      {recordsOf(view?.records ?? [], 'slack').map(({ id, connected }) => (
        <Card key={id} title="Collegamento originale">
          <Text
            message={
              connected
                ? 'Slack risultava collegato alla data indicata.'
                : 'Slack risultava scollegato alla data indicata.'
            }
            style={prose}
          />
        </Card>
      ))}
      <Text
        message="Questo stato non conferma l’accesso Slack attuale o la consegna delle notifiche. Collegamento, disconnessione e invio avvisi devono ancora essere migrati."
        style={smallPrint}
      />
    </>
  );
}
