import { named } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Text, View } from '#/ui/kit';
import { Written } from '#/ui/Written';
import { Lines, Outdated, useTyped, Warning } from './MissionParts';
import { missionTime, shortId, told, writtenMoment } from './missionFormats';
import { PersonChoice } from './PersonChoice';
import { SupervisionButton, SupervisionInput, supervisionStyle } from './SupervisionLook';
import { exceptionWarning, type IssueChoice, replacedMissions, replacementWarning } from './storeCommands';
import { supervisionStatus } from './supervisionStatus';
import type { AllMissions, MissionSheet } from './useStoreMissions';

type Props = {
  sheet: Exclude<MissionSheet, { kind: 'config' }>;
  missions: AllMissions;
  disabled: boolean;
  /** The data have changed since it was opened. */
  outdated: boolean;
  /** Why it could not be prepared. */
  problem: string;
  onChange(part: Partial<IssueChoice & { clockOutAt: string }>): void;
  onPreview(): void;
  onCancel(): void;
};

const titles = {
  assign: 'Assegna missione',
  issue: 'Gestisci anomalia',
  exception: 'Uscita eccezionale',
};

/** What a manager tells of a step before they confirm it. */
export function MissionSheetCard({
  sheet,
  missions,
  outdated,
  problem,
  onChange,
  onPreview,
  onCancel,
  ...rest
}: Props) {
  useTyped(sheet.reason);
  const disabled = rest.disabled || outdated;
  const { expectedOpenRegisters } = missions.dashboard;
  const needsReason = sheet.kind !== 'assign' || expectedOpenRegisters.length > 0;
  return (
    <View style={supervisionStyle.card}>
      <Text accessibilityRole="header" message={titles[sheet.kind]} style={supervisionStyle.heading} />
      {outdated ? <Outdated /> : null}
      <About disabled={disabled} missions={missions} onChange={onChange} sheet={sheet} />
      <SupervisionInput
        disabled={disabled}
        label="Motivo e nota"
        maxLength={4000}
        onChange={(reason) => onChange({ reason })}
        value={sheet.reason}
      />
      <Warning message={problem} />
      <View style={supervisionStyle.row}>
        <SupervisionButton
          disabled={disabled || (needsReason && sheet.reason.trim() === '')}
          label="Verifica operazione"
          main
          onPress={onPreview}
        />
        <SupervisionButton label="Annulla" onPress={onCancel} />
      </View>
    </View>
  );
}

function About({
  sheet,
  missions,
  disabled,
  onChange,
}: Pick<Props, 'sheet' | 'missions' | 'disabled' | 'onChange'>) {
  const { t } = useAppPreferences();
  if (sheet.kind === 'assign') {
    const { displayName, clockIn, sessionId } = sheet.session;
    return (
      <>
        <Lines lines={[told(displayName, missionTime(clockIn), shortId(sessionId))]} />
        {missions.dashboard.expectedOpenRegisters.length > 0 ? (
          <Text message={replacementWarning} style={supervisionStyle.warning} />
        ) : null}
        <Lines lines={replacedMissions(missions)} />
      </>
    );
  }
  if (sheet.kind === 'exception') {
    const { displayName, sessionId, clockIn } = sheet.register;
    return (
      <>
        <Lines lines={[told(displayName, shortId(sessionId))]} />
        <Text message={exceptionWarning} style={supervisionStyle.warning} />
        {/* It shows too how the way out is to be written. */}
        <Written selectable style={supervisionStyle.copy}>
          {named(t, 'Ingresso', writtenMoment(clockIn))}
        </Written>
        <SupervisionInput
          disabled={disabled}
          label="Ora reale di uscita (ISO con fuso)"
          maxLength={40}
          onChange={(clockOutAt) => onChange({ clockOutAt })}
          value={sheet.clockOutAt}
        />
      </>
    );
  }
  const { title, problem } = sheet.issue;
  return (
    <>
      <Written style={supervisionStyle.text}>{told(t(title), problem)}</Written>
      <View style={supervisionStyle.row}>
        {(['open', 'in_progress', 'resolved'] as const).map((status) => (
          <SupervisionButton
            disabled={disabled}
            key={status}
            label={supervisionStatus[status]}
            onPress={() => onChange({ status })}
            selected={sheet.status === status}
          />
        ))}
      </View>
      <PersonChoice
        chosen={sheet.responsible}
        disabled={disabled}
        manager={null}
        onChoose={(responsible) => onChange({ responsible })}
        people={missions.dashboard.profiles.filter(({ status }) => status === 'active')}
      />
    </>
  );
}
