import { useState } from 'react';
import { counted } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Card, Heading } from '#/ui/Card';
import { Outcome } from '#/ui/InSight';
import { StyleSheet, Text, View } from '#/ui/kit';
import { Notice } from '#/ui/Notice';
import { Spinner } from '#/ui/Spinner';
import { TextLink } from '#/ui/TextLink';
import { colours, font, prose, smallPrint, space } from '#/ui/theme';
import { Badge } from '../Badge';
import { coinDate } from '../consoleFormats';
import { ReasonForm } from '../ReasonForm';
import { useAdminCommand } from '../useAdminCommand';
import { type Account, useToolReading } from '../useToolReading';
import {
  type MatrixReport,
  matrixMessage,
  matrixPath,
  matrixRepairMessage,
  matrixReportIn,
} from './matrixReport';

/** Checks the network's places, and has what is derived from them worked out again. */
export function MatrixAdmin(account: Account) {
  const command = useAdminCommand({
    ...account,
    tool: 'matrix',
    path: matrixPath,
    message: matrixRepairMessage,
    keyed: true,
  });
  const reading = useToolReading(account, matrixPath, 'matrix', (reply) => {
    // A repair from now on is another one, even for the same reason.
    command.dropKey();
    return matrixReportIn(reply);
  });
  const { t } = useAppPreferences();
  const [isPreparing, setPreparing] = useState(false);
  const [refusal, setRefusal] = useState('');
  const [notice, setNotice] = useState('');
  const { value: report, failure, loading } = reading;

  function read() {
    setRefusal('');
    return reading.read();
  }

  const repaired = (changed: number) =>
    changed > 0
      ? counted(t, 'Correzione eseguita: {count} valori riallineati.', changed)
      : 'Correzione eseguita: nessun valore da cambiare.';

  function repair(reason: string) {
    setRefusal('');
    setNotice('');
    void command.send({ action: 'matrixRepair', reason }, async (refused, reply) => {
      if (refused) return setRefusal(refused);
      setPreparing(false);
      setNotice(repaired((reply as { changed?: number } | null)?.changed ?? 0));
      await read();
    });
  }

  return (
    <View style={styles.tool}>
      <Heading message="Manutenzione matrice" />
      <Text
        message="Controlla la struttura della rete e, se serve, riallinea i valori derivati."
        style={prose}
      />
      <TextLink message={loading ? 'Controllo in corso…' : 'Controlla di nuovo'} onPress={read} />
      {loading && !report ? <Spinner accessibilityMessage="Caricamento" /> : null}
      <Notice message={failure ? matrixMessage(failure) : ''} />
      <Outcome message={refusal} />
      <Outcome kind="good" message={notice} />
      {report ? (
        <>
          <Status report={report} />
          <Checks report={report} />
          {report.issues > 0 ? (
            <Card title="Correggi i dati">
              <Text message={explanation} style={prose} />
              {isPreparing ? (
                <ReasonForm
                  busy={command.busy}
                  label="Motivo della correzione"
                  message="Conferma correzione"
                  onCancel={() => setPreparing(false)}
                  onConfirm={repair}
                />
              ) : (
                <TextLink message="Prepara correzione" onPress={() => setPreparing(true)} />
              )}
            </Card>
          ) : null}
        </>
      ) : null}
    </View>
  );
}

const explanation =
  'Ricalcola percorso, livello, conteggi e puntatori dai collegamenti reali tra i membri. Non cambia sponsor, posizioni, saldi né regole di iscrizione. Cicli, auto-sponsor e sponsor mancanti vanno verificati a mano.';

const known = (value: number | null | undefined) => String(value ?? 'n/d');

function Status({ report }: { report: MatrixReport }) {
  const { status, members, roots, registrations5m, updatedAt, incomplete } = report;
  return (
    <Card>
      <View style={styles.line}>
        <Heading message="Stato della matrice" />
        <Badge {...(statuses[status] ?? unread)} />
      </View>
      <Text
        message="Membri {members} · radici {roots} · iscrizioni negli ultimi 5 minuti {registrations}"
        style={prose}
        values={{ members: known(members), roots: known(roots), registrations: known(registrations5m) }}
      />
      <Text message="Aggiornato {date}" style={smallPrint} values={{ date: coinDate(updatedAt) }} />
      {incomplete ? (
        <Text message="Il controllo non è leggibile con i permessi attuali." style={styles.warning} />
      ) : null}
    </Card>
  );
}

const unread = { message: 'In verifica', kind: 'plain' } as const;
const statuses: Partial<Record<string, { message: string; kind: 'good' | 'warning' | 'bad' | 'plain' }>> = {
  healthy: { message: 'Operativa', kind: 'good' },
  degraded: { message: 'Da verificare', kind: 'warning' },
  critical: { message: 'Critica', kind: 'bad' },
};

function Checks({ report: { issues, labels, checks } }: { report: MatrixReport }) {
  const { t } = useAppPreferences();
  return (
    <Card>
      <View style={styles.line}>
        <Heading message="Controlli di integrità" />
        {issues > 0 ? (
          <Badge kind="bad" message={counted(t, '{count} anomalie', issues)} />
        ) : (
          <Badge kind="good" message="Nessuna anomalia" />
        )}
      </View>
      {Object.entries(labels).map(([check, label]) => (
        <View key={check} style={styles.line}>
          <Text message={label} style={styles.check} />
          <Badge kind={(checks[check] ?? 0) > 0 ? 'bad' : 'good'} message={known(checks[check])} />
        </View>
      ))}
      <Text
        message="Il controllo verifica percorso, livello e conteggio figli su tutta la rete. I puntatori di posizionamento si riallineano con la correzione ma non sono verificati in lettura."
        style={smallPrint}
      />
    </Card>
  );
}

const styles = StyleSheet.create({
  tool: { gap: space.m },
  line: { alignItems: 'center', flexDirection: 'row', gap: space.s, justifyContent: 'space-between' },
  check: { color: colours.text, flex: 1, fontSize: font.body },
  warning: { color: colours.gold, fontSize: font.small },
});
