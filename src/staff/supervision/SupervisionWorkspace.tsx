/*
 * Shows the missions of a store or worker as tabs of lists, and swaps them for a sheet, a
 * confirmation or a whole register when one is opened. `useStoreMissions` holds the reading, the
 * open sheet, the confirmation and the commands; the chosen tab and filter live here. Which
 * register is open is up to the caller, through `registerId` and `onRegister`. A sheet leads to a
 * preview, then to a confirmation drawn above the hidden sheet.
 */
import { useState } from 'react';
import type { GetToken } from '#/core/requests/exchange';
import { named } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Text, View } from '#/ui/kit';
import { usePageTop } from '#/ui/pageTop';
import { Written } from '#/ui/Written';
import {
  Checklist,
  IssueList,
  OpenSessions,
  RegisterList,
  StoreHistory,
  SupervisorList,
} from './MissionLists';
import { ConfirmationCard, MissionState, Warning } from './MissionParts';
import { MissionSheetCard } from './MissionSheetCard';
import { shortId, told } from './missionFormats';
import { SupervisionConfigForm } from './SupervisionConfigForm';
import { SupervisionButton, supervisionStyle } from './SupervisionLook';
import { SupervisionRegisterPanel } from './SupervisionRegisterPanel';
import type { SupervisionScope } from './supervision';
import { type AllMissions, useStoreMissions } from './useStoreMissions';

type Props = {
  scope: SupervisionScope;
  getToken: GetToken;
  contextWritable: boolean;
  /** The store's, or the worker's at their store; none where the screen around says it already. */
  name?: string;
  /** The register that is open in place of the rest. */
  registerId?: string;
  /**
   * Called with an id to open that register and with undefined to return to the lists. The caller
   * must pass the result back as `registerId`.
   */
  onRegister(registerId?: string): void;
};

/** The missions of one store, or of one worker there. */
export function SupervisionWorkspace(props: Props) {
  const { scope, getToken, contextWritable, name, registerId, onRegister } = props;
  const store = useStoreMissions(scope, getToken, contextWritable);
  // Kept here and not in `MissionTabs`, which is unmounted while a sheet or a register is open;
  // otherwise closing either would lead back to the first tab with no filter.
  const [view, setView] = useState<Shown>({ tab: 'registers', filter: 'all' });
  const { reading, command, sheet, confirmation, disabled, snapshot } = store;
  const missions = reading.value;
  // Changes with what is on screen: the register first, then the confirmation, then the kind of
  // sheet. It is undefined while the tabs are shown, so switching tabs does not change it.
  const top = usePageTop(registerId ?? (confirmation ? 'confirmation' : sheet?.kind));

  // Has to come after all the hooks above, since React needs them called in the same order on each
  // render. The key gives another register a fresh panel, so typed text cannot pass from one
  // register to the next.
  if (registerId) {
    return (
      <View ref={top}>
        <SupervisionRegisterPanel
          getToken={getToken}
          key={registerId}
          onClose={() => {
            command.hush();
            onRegister(undefined);
            // The register may have changed while it was open, so the lists are read again. The
            // read is not awaited, and going back does not wait for it.
            void reading.read();
          }}
          scope={{ ...scope, registerId }}
        />
      </View>
    );
  }
  // The problem is told in one place: sheets other than `config` get it as a prop, so the warning
  // here covers the config sheet and the plain lists. The config form receives the latest config
  // but keeps the values it mounted with, which is why it is disabled as soon as `sheet.snapshot`
  // differs from the current one. Hiding the sheet by style during a confirmation keeps its typed
  // state.
  return (
    <View ref={top} style={supervisionStyle.root}>
      {name ? <Heading accountId={scope.actorId} name={name} /> : null}
      <MissionState
        command={command}
        isAsking={sheet !== undefined || confirmation !== undefined}
        reading={reading}
        refresh="Aggiorna supervisione"
      />
      {sheet && sheet.kind !== 'config' ? null : <Warning message={store.problem} />}
      {store.writable ? null : (
        <Text
          message="Sola lettura: le operazioni non sono disponibili per questo profilo."
          style={supervisionStyle.warning}
        />
      )}
      {missions ? (
        <>
          <Counts {...missions.dashboard.counts} />
          {confirmation ? (
            <ConfirmationCard
              confirmation={confirmation}
              disabled={disabled}
              onCancel={store.cancel}
              onConfirm={store.confirm}
              snapshot={snapshot}
            />
          ) : null}
          {/* Whoever goes back from the confirmation finds what they had typed. */}
          <View style={confirmation ? supervisionStyle.hidden : supervisionStyle.root}>
            {sheet?.kind === 'config' ? (
              <SupervisionConfigForm
                {...missions.dashboard.config}
                disabled={disabled || sheet.snapshot !== snapshot}
                onCancel={store.closeSheet}
                onPreview={store.previewChecklist}
              />
            ) : sheet ? (
              <MissionSheetCard
                disabled={disabled}
                missions={missions}
                onCancel={store.closeSheet}
                onChange={store.changeSheet}
                onPreview={store.previewSheet}
                outdated={sheet.snapshot !== snapshot}
                problem={store.problem}
                sheet={sheet}
              />
            ) : (
              <MissionTabs
                missions={missions}
                onOpen={onRegister}
                onView={setView}
                scope={scope}
                store={store}
                view={view}
              />
            )}
          </View>
        </>
      ) : null}
    </View>
  );
}

/**
 * Adds the short account id beneath the name, which helps to tell apart two people of the same
 * name.
 */
function Heading({ name, accountId }: { name: string; accountId: string }) {
  const { t } = useAppPreferences();
  return (
    <View>
      <Written accessibilityRole="header" style={supervisionStyle.heading}>
        {name}
      </Written>
      <Written style={supervisionStyle.copy}>{named(t, 'Account', shortId(accountId))}</Written>
    </View>
  );
}

/**
 * Takes its numbers from the dashboard and not from the lists below, so a chosen filter does not
 * alter them.
 */
function Counts({ missing, openIssues }: AllMissions['dashboard']['counts']) {
  const { t } = useAppPreferences();
  return (
    <>
      <Written style={supervisionStyle.text}>
        {told(named(t, 'Registri mancanti', missing), named(t, 'Anomalie aperte', openIssues))}
      </Written>
      <Text
        message="Nuova timbratura personale e regole non attivate. Nessun premio viene accreditato."
        style={supervisionStyle.copy}
      />
    </>
  );
}

/**
 * The order counts: anyone who is not a manager gets only the first two. A new tab for managers
 * belongs after them, and one put in front would push `issues` out of the others' reach.
 */
const tabs = [
  ['registers', 'Registri'],
  ['issues', 'Anomalie'],
  ['supervisors', 'Supervisori'],
  ['config', 'Checklist e guida'],
  ['events', 'Storia del punto vendita'],
] as const;

/**
 * Derived from the list above, so a new tab there extends the type by itself. Its content still
 * needs a branch in `MissionTabs`.
 */
type Tab = (typeof tabs)[number][0];
/**
 * Shared by registers and issues; only the labels differ, as 'ended' reads "Inviati" for the
 * former and "Risolte" for the latter.
 */
type Filter = 'all' | 'waiting' | 'ended';
/** What the person looks at; it stays while something is done about one entry. */
type Shown = { tab: Tab; filter: Filter };

/** What each filter is called where it exists. */
const filters: { [tab in Tab]?: [Filter, string][] } = {
  registers: [
    ['all', 'Tutti'],
    ['waiting', 'Mancanti'],
    ['ended', 'Inviati'],
  ],
  issues: [
    ['all', 'Tutte'],
    ['waiting', 'Aperte'],
    ['ended', 'Risolte'],
  ],
};

/**
 * One table for the statuses of both registers and issues. A status not listed gives undefined,
 * which equals no filter, so such an entry shows up only under 'all'.
 */
const filterOf: Record<string, Filter> = {
  expected: 'waiting',
  draft: 'waiting',
  submitted: 'ended',
  submitted_anomalies: 'ended',
  open: 'waiting',
  in_progress: 'waiting',
  resolved: 'ended',
};

type TabsProps = {
  missions: AllMissions;
  scope: SupervisionScope;
  store: ReturnType<typeof useStoreMissions>;
  view: Shown;
  /**
   * Gets the whole view, tab and filter together, so neither can be changed without saying what
   * becomes of the other.
   */
  onView(view: Shown): void;
  onOpen(registerId: string): void;
};

/**
 * Draws the tab buttons, the filters and the content of the chosen tab. It keeps no state: a press
 * reports a new view to the workspace, and the lists call into `store` to open a sheet or preview
 * a nomination.
 */
function MissionTabs({ missions, scope, store, view, onView, onOpen }: TabsProps) {
  const { tab, filter } = view;
  // Managers get all the tabs and the open sessions. Reporting an exception also needs
  // `canNominate`; without it `onException` is undefined.
  const isManager = scope.mode === 'manager';
  const { dashboard, registers, issues } = missions;
  const { disabled, open } = store;
  // With the filter 'waiting', a register in `draft` passes and one in `submitted` does not; with
  // 'all' the table is not consulted.
  const passes = ({ status }: { status: string }) => filter === 'all' || filterOf[status] === filter;

  // Choosing a tab sets the filter back to 'all', even on the tab already open, so that no filter
  // carries over from registers to issues. Choosing a filter keeps the tab. Tabs without an entry
  // in `filters` get no filter buttons.
  return (
    <>
      <View style={supervisionStyle.row}>
        {tabs.slice(0, isManager ? undefined : 2).map(([key, label]) => (
          <SupervisionButton
            key={key}
            label={label}
            onPress={() => onView({ tab: key, filter: 'all' })}
            selected={tab === key}
          />
        ))}
      </View>
      <View style={supervisionStyle.row}>
        {filters[tab]?.map(([key, label]) => (
          <SupervisionButton
            key={key}
            label={label}
            onPress={() => onView({ tab, filter: key })}
            selected={filter === key}
          />
        ))}
      </View>
      {tab === 'registers' ? (
        <>
          {registers.length === 0 ? (
            <Text message="Nessun registro disponibile." style={supervisionStyle.copy} />
          ) : null}
          <RegisterList
            disabled={disabled}
            onException={isManager && dashboard.canNominate ? open.exception : undefined}
            onOpen={onOpen}
            registers={registers.filter(passes)}
          />
          {isManager ? (
            <OpenSessions disabled={disabled} onAssign={open.assignment} sessions={dashboard.sessions} />
          ) : null}
        </>
      ) : null}
      {tab === 'issues' ? (
        <IssueList disabled={disabled} issues={issues.filter(passes)} onManage={open.issue} />
      ) : null}
      {tab === 'supervisors' ? (
        <SupervisorList dashboard={dashboard} disabled={disabled} onChange={store.previewNomination} />
      ) : null}
      {tab === 'config' ? (
        <Checklist config={dashboard.config} disabled={disabled} onEdit={open.checklist} />
      ) : null}
      {tab === 'events' ? (
        <StoreHistory accountId={scope.actorId} missions={missions} onOpen={onOpen} />
      ) : null}
    </>
  );
}
