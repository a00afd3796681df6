import { useState } from 'react';
import { dateFormatter } from '#/core/formats/formatter';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Button } from '#/ui/Button';
import { Card } from '#/ui/Card';
import { StyleSheet, Text, View } from '#/ui/kit';
import { TextLink } from '#/ui/TextLink';
import { colours, font, prose, radius, smallPrint, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { emitOpenPvPanel } from './applicationChanges';
import type { PvApplication } from './applicationClient';
import { applicationCounts, emojiOf } from './applicationForm';
import { contractText, PV_CONTRACT_SECTIONS } from './contract';
import { PV_CONTRACT_VERSION } from './contractVersion';
import type { StoreApplication } from './useStoreApplication';

type Props = { application: StoreApplication; applications: PvApplication[]; onClose(): void };

/** What a member applied with, and what became of it. */
export function OwnApplications({ application, applications, onClose }: Props) {
  const { busy, begin } = application;
  const [copy, setCopy] = useState<string>();
  return (
    <>
      <Counts applications={applications} />
      {applications.map((one) => (
        <ApplicationCard
          application={one}
          busy={busy}
          isCopyOpen={one.id === copy}
          key={one.id}
          onCopy={() => setCopy(one.id === copy ? undefined : one.id)}
        />
      ))}
      <Button disabled={busy} message="Nuova Candidatura Negozio" onPress={begin} />
      <Button disabled={busy} kind="quiet" message="Chiudi" onPress={onClose} />
    </>
  );
}

function Counts({ applications }: Pick<Props, 'applications'>) {
  const { t } = useAppPreferences();
  const { approved, pending } = applicationCounts(applications);
  const active = `${approved} ${t(approved === 1 ? 'negozio attivo' : 'negozi attivi')}`;
  const parts = [approved ? active : t('Nessun negozio approvato')];
  if (pending) parts.push(`${pending} ${t('in revisione')}`);
  return <Text style={prose}>{parts.join(' · ')}</Text>;
}

const statuses: Record<PvApplication['status'], { message: string; colour: string }> = {
  pending: { message: 'IN REVISIONE', colour: '#f59e0b' },
  approved: { message: 'APPROVATO', colour: '#22c55e' },
  rejected: { message: 'RIFIUTATO', colour: '#ef4444' },
};

type CardProps = { application: PvApplication; busy: boolean; isCopyOpen: boolean; onCopy(): void };

function ApplicationCard({ application, busy, isCopyOpen, onCopy }: CardProps) {
  const { t } = useAppPreferences();
  const { status, merchant_id: merchant, rejection_reason: reason } = application;
  const { message, colour } = statuses[status];
  return (
    <Card>
      <View style={styles.head}>
        <Written style={styles.name}>
          {[emojiOf(application.category), application.store_name].join(' ')}
        </Written>
        <View style={[styles.badge, { borderColor: colour }]}>
          <Text message={message} style={[styles.status, { color: colour }]} />
        </View>
      </View>
      <View>
        <Written style={smallPrint}>
          {[application.business_name, application.vat_number].join(' · ')}
        </Written>
        <Written style={smallPrint}>{[application.address, application.city].join(', ')}</Written>
      </View>
      {status === 'rejected' && reason ? (
        <Written style={styles.reason}>{[t('Motivo:'), reason].join(' ')}</Written>
      ) : null}
      {isCopyOpen ? <ContractCopy application={application} /> : null}
      <TextLink message={isCopyOpen ? 'Nascondi il contratto' : 'Copia del contratto'} onPress={onCopy} />
      {status === 'approved' && merchant ? (
        <Button disabled={busy} message="Vai al Pannello PV" onPress={() => emitOpenPvPanel(merchant)} />
      ) : null}
    </Card>
  );
}

function ContractCopy({ application }: { application: PvApplication }) {
  const { t } = useAppPreferences();
  const { created_at: at, contract_version: version } = application;
  const signed = `${t('Sottoscritto il')} ${signingDay(new Date(at))} · ${t('versione')} ${version}`;
  return (
    <View style={styles.copy}>
      <Written style={styles.signed}>{signed}</Written>
      {version === PV_CONTRACT_VERSION ? (
        PV_CONTRACT_SECTIONS.map(({ id, title, content }) => (
          <View key={id} style={styles.section}>
            <Written style={styles.signed}>{title}</Written>
            <Written selectable style={smallPrint}>
              {contractText(content)}
            </Written>
          </View>
        ))
      ) : (
        <Text message="Il testo di questa versione non è più disponibile nell’app." style={smallPrint} />
      )}
    </View>
  );
}

const signingDay = dateFormatter({});

const styles = StyleSheet.create({
  head: { alignItems: 'center', flexDirection: 'row', gap: space.s, justifyContent: 'space-between' },
  name: { color: colours.text, flex: 1, fontSize: font.strong, fontWeight: '700' },
  badge: { borderRadius: radius.round, borderWidth: 1, paddingHorizontal: space.s, paddingVertical: 3 },
  status: { fontSize: font.tiny, fontWeight: '800' },
  reason: { color: colours.danger, fontSize: font.body, lineHeight: 21 },
  copy: { backgroundColor: colours.raised, borderRadius: radius.medium, gap: space.m, padding: space.m },
  section: { gap: space.xs },
  signed: { color: colours.text, fontSize: font.small, fontWeight: '700' },
});
