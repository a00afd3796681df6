import type { ComponentProps, ReactNode } from 'react';
import { named } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Text, View } from '#/ui/kit';
import { LongList } from '#/ui/LongList';
import { Written } from '#/ui/Written';
import { missionTime, shortId, told } from './missionFormats';
import { HistoryEntry, Issue } from './RegisterRecord';
import { SupervisionButton, supervisionStyle } from './SupervisionLook';
import type {
  SupervisionDashboard,
  SupervisionEvent,
  SupervisionIssue,
  SupervisionProfile,
  SupervisionRegister,
  SupervisionSession,
} from './supervisionRecords';
import { supervisionStatus } from './supervisionStatus';
import type { AllMissions } from './useStoreMissions';

type RegistersProps = {
  registers: SupervisionRegister[];
  disabled: boolean;
  onOpen(registerId: string): void;
  /** For whoever may end a shift in somebody's place. */
  onException?(register: SupervisionRegister): void;
};

export function RegisterList({ registers, disabled, onOpen, onException }: RegistersProps) {
  const { t } = useAppPreferences();
  return (
    <Rows idOf={({ registerId }) => registerId} items={registers} rowHeight={150}>
      {(register) => (
        <View style={supervisionStyle.card}>
          <Written style={supervisionStyle.heading}>
            {told(register.displayName, t(supervisionStatus[register.status]))}
          </Written>
          <Written style={supervisionStyle.copy}>
            {told(missionTime(register.clockIn), shortId(register.sessionId))}
          </Written>
          <View style={supervisionStyle.row}>
            <SupervisionButton label="Apri registro" onPress={() => onOpen(register.registerId)} />
            {onException && register.allowedActions.includes('exceptionalCheckout') ? (
              <SupervisionButton
                disabled={disabled}
                label="Uscita eccezionale"
                onPress={() => onException(register)}
              />
            ) : null}
          </View>
        </View>
      )}
    </Rows>
  );
}

type SessionsProps = {
  sessions: SupervisionSession[];
  disabled: boolean;
  onAssign(session: SupervisionSession): void;
};

export function OpenSessions({ sessions, disabled, onAssign }: SessionsProps) {
  return (
    <>
      <Text accessibilityRole="header" message="Sessioni aperte" style={supervisionStyle.heading} />
      {sessions.map((session) => (
        <View key={session.sessionId} style={supervisionStyle.card}>
          <Written style={supervisionStyle.heading}>
            {told(session.displayName, missionTime(session.clockIn))}
          </Written>
          <Written style={supervisionStyle.copy}>{shortId(session.sessionId)}</Written>
          {session.reason ? <Text message={session.reason} style={supervisionStyle.warning} /> : null}
          <Action
            disabled={disabled || !session.assignable}
            label="Assegna missione"
            onPress={() => onAssign(session)}
          />
        </View>
      ))}
    </>
  );
}

type IssuesProps = {
  issues: SupervisionIssue[];
  disabled: boolean;
  onManage(issue: SupervisionIssue): void;
};

export function IssueList({ issues, disabled, onManage }: IssuesProps) {
  return (
    <Rows idOf={({ issueId }) => issueId} items={issues} rowHeight={170}>
      {(issue) => (
        <Issue issue={issue}>
          {issue.allowedActions.includes('updateIssue') ? (
            <Action disabled={disabled} label="Gestisci anomalia" onPress={() => onManage(issue)} />
          ) : null}
        </Issue>
      )}
    </Rows>
  );
}

type SupervisorsProps = {
  dashboard: SupervisionDashboard;
  disabled: boolean;
  onChange(profile: SupervisionProfile): void;
};

export function SupervisorList({ dashboard, disabled, onChange }: SupervisorsProps) {
  return (
    <>
      <Text
        message="L’abilitazione non assegna automaticamente una missione."
        style={supervisionStyle.copy}
      />
      {dashboard.profiles.map((profile) => (
        <View key={profile.profileId} style={supervisionStyle.card}>
          <Written style={supervisionStyle.heading}>{profile.displayName}</Written>
          <Text message={supervisorState(profile.enabled)} style={supervisionStyle.copy} />
          {dashboard.canNominate && profile.canNominate ? (
            <Action
              disabled={disabled}
              label={profile.enabled ? 'Revoca abilitazione' : 'Abilita supervisore'}
              onPress={() => onChange(profile)}
            />
          ) : null}
        </View>
      ))}
    </>
  );
}

const supervisorState = (enabled: boolean) =>
  enabled ? 'Supervisore abilitato' : 'Supervisore non abilitato';

type ChecklistProps = { config: SupervisionDashboard['config']; disabled: boolean; onEdit(): void };

export function Checklist({ config, disabled, onEdit }: ChecklistProps) {
  const { t } = useAppPreferences();
  return (
    <>
      <Written style={supervisionStyle.copy}>{named(t, 'Versione', config.version)}</Written>
      <Action disabled={disabled} label="Modifica checklist e guida" onPress={onEdit} />
      <Text style={supervisionStyle.text}>{config.guide}</Text>
      {config.items.map(({ id, title, description, archived }) => (
        <View key={id} style={supervisionStyle.card}>
          <Text style={supervisionStyle.heading}>{title}</Text>
          {archived ? <Text message="Archiviato" style={supervisionStyle.warning} /> : null}
          <Text style={supervisionStyle.copy}>{description}</Text>
        </View>
      ))}
    </>
  );
}

type HistoryProps = { missions: AllMissions; accountId: string; onOpen(registerId: string): void };

export function StoreHistory({ missions, accountId, onOpen }: HistoryProps) {
  const { t } = useAppPreferences();
  const { dashboard, registers, events } = missions;
  const details = ({ type, profileId, details: { status, revision } }: SupervisionEvent) => {
    const person = dashboard.profiles.find((profile) => profile.profileId === profileId);
    const state = type === 'setSupervisor' && ['enabled', 'disabled'].includes(String(status));
    return [
      state ? t(supervisorState(status === 'enabled')) : '',
      type === 'saveConfig' && typeof revision === 'string' ? named(t, 'Versione', revision) : '',
      profileId ? (person?.displayName ?? shortId(profileId)) : '',
    ];
  };
  return (
    <>
      <Text accessibilityRole="header" message="Storia del punto vendita" style={supervisionStyle.heading} />
      <Rows idOf={({ eventId }) => eventId} items={events} rowHeight={150}>
        {(event) => {
          const { registerId } = event;
          return (
            <HistoryEntry accountId={accountId} details={details(event)} event={event} signers={registers}>
              {registerId ? <Action label="Apri registro" onPress={() => onOpen(registerId)} /> : null}
            </HistoryEntry>
          );
        }}
      </Rows>
    </>
  );
}

/** A card's only button: as wide as its words, as where there are two. */
const Action = (props: ComponentProps<typeof SupervisionButton>) => (
  <View style={supervisionStyle.row}>
    <SupervisionButton {...props} />
  </View>
);

type RowsProps<T> = {
  items: T[];
  idOf(item: T): string;
  rowHeight: number;
  children(item: T): ReactNode;
};

function Rows<T>({ items, idOf, rowHeight, children }: RowsProps<T>) {
  return (
    <LongList items={items.map((item) => ({ id: idOf(item), item }))} rowHeight={rowHeight}>
      {({ id, item }) => (
        <View key={id} style={rowStyle}>
          {children(item)}
        </View>
      )}
    </LongList>
  );
}

const rowStyle = { paddingBottom: supervisionStyle.root.gap };
