/*
 * Keeps the place within the hub, that is the page and the one it leads back to, and renders the
 * panel that belongs to it. goTo leads on and leave leads back, for the arrows on the screen and
 * the phone's button alike. The stores and the day of the chosen one come from useWorkStore; pages
 * that need the day show the waiting screen or the hub as long as it is missing. WorkHubHome gets
 * goTo as its onOpen, which closes the circle.
 */
import { useState } from 'react';
import type { GetToken } from '#/core/requests/exchange';
import { PVLivePanel } from '#/merchant/workspace/live/PVLivePanel';
import { ManagementPanel } from '#/merchant/workspace/ManagementPanel';
import { EmployeeAttendancePanel } from '#/staff/attendance/EmployeeAttendancePanel';
import { EmployeeWorkspacePanel, type WorkspaceTab } from '#/staff/hub/EmployeeWorkspacePanel';
import { PersonalShiftsPanel } from '#/staff/hub/PersonalShiftsPanel';
import { EmployeeActivationPanel } from '#/staff/onboarding/EmployeeActivationPanel';
import { EmployeeSchedulingPanel } from '#/staff/scheduling/EmployeeSchedulingPanel';
import { EmployeeSupervisionPanel } from '#/staff/supervision/EmployeeSupervisionPanel';
import { FullPage } from '#/ui/FullPage';
import { backLevel, useNativeBack } from '#/ui/NativeBack';
import { PlaceName } from '#/ui/PlaceName';
import { SectionHead } from '#/ui/SectionHead';
import { StoreChoice } from './StoreChoice';
import { useWorkStore } from './useWorkStore';
import { WorkHubHome, type WorkPage } from './WorkHubHome';
import { WorkspaceWaiting } from './WorkspaceWaiting';

type Props = {
  origin: string;
  getToken: GetToken;
  /** "shifts" begins in the employee's own workspace. */
  initialPage?: 'home' | 'shifts';
  onClose(): void;
};

/** These change what the store's day says. */
const pagesThatClock: WorkPage[] = ['attendance', 'supervision', 'scheduling'];

/** Where somebody works: their own shifts, and the tools of the store for those who run it. */
export function WorkHubPanel({ origin, getToken, initialPage = 'home', onClose }: Props) {
  const work = useWorkStore(origin, getToken);
  const { context, store, view, load } = work;
  // 'shifts' from outside means the page 'workspace'; the page 'shifts' is another one, reached by
  // a door. `from` is one step and no history: 'live' opened from 'service' leads back to
  // 'service', and since goTo then sets 'home' as the next way back, one more step ends there.
  const [{ page, from }, setPlace] = useState<{ page: WorkPage; from: WorkPage }>({
    page: initialPage === 'shifts' ? 'workspace' : 'home',
    from: 'home',
  });
  // Kept here because the workspace is taken off whenever another page opens, and would forget it.
  const [tab, setTab] = useState<WorkspaceTab>('clock');
  const goTo = (next: WorkPage, back: WorkPage = 'home') => setPlace({ page: next, from: back });

  function leave() {
    // Both are ends of the way: from there it leads out, whatever `from` holds.
    if (page === 'home' || page === 'workspace') return onClose();
    goTo(from);
    // Pages that clock leave an old day behind them. Should no store be known, load falls back on
    // the one chosen last.
    if (pagesThatClock.includes(page)) load(store?.id);
  }
  // Made only once the context, the store and its view are all there, so the pages below need to
  // check a single value.
  const day = context && store && view && { data: view, actorId: context.actorId, merchantId: store.id };
  // The workspace has a way back of its own.
  useNativeBack(true, leave, page === 'workspace' && day ? backLevel.hub : backLevel.tool);

  const account = { origin, getToken };
  // Also stands in for a page that can't be shown yet. As isService is true for all but 'home',
  // 'live' without a day appears as the service form, whose arrow still goes through leave.
  const hub = <WorkHubHome isService={page !== 'home'} onLeave={leave} onOpen={goTo} work={work} />;
  switch (page) {
    case 'activation':
      return <EmployeeActivationPanel {...account} onClose={leave} />;
    case 'attendance':
      return <EmployeeAttendancePanel {...account} onClose={leave} />;
    case 'supervision':
      return <EmployeeSupervisionPanel {...account} mode="self" onClose={leave} />;
    case 'scheduling':
      return <EmployeeSchedulingPanel {...account} mode="self" onClose={leave} />;
    case 'workspace':
      if (!day)
        return (
          <WorkspaceWaiting
            onActivation={() => goTo('activation', 'workspace')}
            onClose={onClose}
            work={work}
          />
        );
      // The key joins person and store: when either changes the workspace starts afresh, so that
      // nothing open from one store stays over the day of another. The tab outlasts this, being
      // kept above.
      return (
        <EmployeeWorkspacePanel
          {...account}
          actorId={day.actorId}
          data={day.data}
          key={`${day.actorId} ${day.merchantId}`}
          onClose={onClose}
          onOpenAttendance={() => goTo('attendance', 'workspace')}
          onOpenScheduling={() => goTo('scheduling', 'workspace')}
          onTab={setTab}
          storeName={store?.name ?? ''}
          tab={tab}
        >
          {work.hasSeveral ? <StoreChoice onChoose={load} work={work} /> : null}
        </EmployeeWorkspacePanel>
      );
    case 'shifts':
      if (!day) return hub;
      return (
        <PersonalShiftsPanel
          {...account}
          {...day}
          key={`${day.actorId} ${day.merchantId}`}
          onAttendance={() => goTo('attendance')}
          onClose={leave}
        />
      );
    case 'live':
      // Asked at each rendering and not just at the door, because the day is read again while the
      // page is open; once canManage is gone, the hub takes the tool's place.
      if (!day?.data.canManage) return hub;
      return (
        <>
          <SectionHead onBack={leave} title="Situazione del servizio" />
          <PlaceName value="Situazione del servizio">
            <PVLivePanel {...account} actorId={day.actorId} merchantId={day.merchantId} onClose={leave} />
          </PlaceName>
        </>
      );
    // One panel serves all three, with the page as its first section; the key makes a new panel
    // for another store or section.
    case 'pvWorkspace':
    case 'team':
    case 'driver':
      if (!day?.data.canManage) return hub;
      return (
        // Its tools have lists of their own, which need a screen to fill.
        <FullPage onClose={leave}>
          <ManagementPanel
            {...account}
            initialMerchant={day.merchantId}
            initialSection={page}
            key={`${day.merchantId} ${page}`}
            onExit={leave}
          />
        </FullPage>
      );
    // 'home' and 'service' both end here and differ only by isService.
    default:
      return hub;
  }
}
