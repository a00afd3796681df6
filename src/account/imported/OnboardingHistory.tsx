/*
 * Draws the member's job section: a button to their shifts, three buttons that open application
 * forms, and the imported applications. It holds no state and hands each press to its parent
 * through onWork and onForm.
 */
import { Button } from '#/ui/Button';
import { Heading } from '#/ui/Card';
import { Text } from '#/ui/kit';
import { prose } from '#/ui/theme';
import { ImportedRecord } from './ImportedRecord';
import { type PersonalServicesView, recordsOf } from './importedServices';

type Props = {
  view?: PersonalServicesView;
  onWork(): void;
  onForm(form: 'employee' | 'driver' | 'store'): void;
};

export function OnboardingHistory({ view, onWork, onForm }: Props) {
  // Without a view the list is empty, but the sentence about an empty history waits for state
  // 'ready', so a history still loading isn't taken for one without applications.
  const applications = recordsOf(view?.records ?? [], 'application');
  return (
    <>
      <Button message="I miei turni e servizio" onPress={onWork} />
      {view ? (
        <>
          <Button kind="quiet" message="Lavora in un locale" onPress={() => onForm('employee')} />
          <Button kind="quiet" message="Diventa driver" onPress={() => onForm('driver')} />
          <Button kind="quiet" message="Aggiungi negozio" onPress={() => onForm('store')} />
        </>
      ) : null}
      <Heading message="Le mie candidature" />
      {applications.map((application) => (
        <ImportedRecord key={application.id} record={application} />
      ))}
      {view?.state === 'ready' && applications.length === 0 ? (
        <Text message="Nessuna candidatura nello storico importato." style={prose} />
      ) : null}
    </>
  );
}
