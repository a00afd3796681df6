/*
 * Maps the key of a tool to the component that shows it. Each component takes the same OpenTool
 * and narrows it to the props of one panel, for the most part through two helpers: storeOf for
 * panels that work on a store of the shop service, merchantOf for those that work on the merchant.
 * No state is kept here; what a panel reports goes back through callbacks such as onStore, onTool
 * and onClose.
 */
import type { ComponentType, ReactNode } from 'react';
import type { GetToken } from '#/core/requests/exchange';
import { DeliveryPanel } from '#/delivery/DeliveryPanel';
import { DriverHubPanel } from '#/drivers/department/DriverHubPanel';
import { ShopPanel } from '#/shop/ShopPanel';
import { StaffPermissionsPanel } from '#/staff/permissions/StaffPermissionsPanel';
import { EmployeeSupervisionPanel } from '#/staff/supervision/EmployeeSupervisionPanel';
import { TeamHubPanel } from '#/staff/team/TeamHubPanel';
import { ContentPage } from '#/ui/ContentPage';
import { PVDataPanel } from '../editor/data/PVDataPanel';
import { PVMenuPanel } from '../editor/menu/PVMenuPanel';
import { PVMarketingPanel } from '../marketing/campaigns/PVMarketingPanel';
import { PVStoriesPanel } from '../marketing/stories/PVStoriesPanel';
import { toolPage } from '../toolPage';
import { PVAnalyticsPanel } from './analytics/PVAnalyticsPanel';
import { PVLivePanel } from './live/PVLivePanel';
import { PVPlayersMapPanel } from './map/PVPlayersMapPanel';
import { PVPhonePanel } from './phone/PVPhonePanel';
import { PVReservationPanel } from './room/PVReservationPanel';
import { PVRoomPanel } from './room/PVRoomPanel';
import { PVSettingsPanel } from './settings/PVSettingsPanel';
import { StockPanel } from './stock/StockPanel';
import { CashPanel } from './till/CashPanel';
import type { AreaAccess, CalledTool, ToolKey } from './workspaceTools';

export type OpenTool = AreaAccess & {
  tool: CalledTool;
  origin: string;
  getToken: GetToken;
  actorId: string;
  merchantId: string;
  merchantName: string;
  /** The merchant's store in the shop service, where the person runs it. */
  storeId?: string;
  /** The merchant's store whose menu the person may edit; it may be another one. */
  catalogStoreId?: string;
  staffPermissionAccess: boolean;
  pvPosition?: string;
  /**
   * Optional: Orders passes a callback on only when this one is there, and names its own tool in
   * the call.
   */
  onSwitchPV?(tool?: ToolKey): void;
  /** Shows a store as its customers see it. */
  onOpenStore?(storeId: string): void;
  onAccessRevoked(): void;
  /** The tool has gone to another store by itself: all the others go there too. */
  onStore(merchantId: string): void;
  /** Goes on to another tool, or back to the usual one. */
  onTool(tool?: ToolKey): void;
  onClose(): void;
};

/** Each takes of the store what its panel needs. A panel's code first runs when somebody opens it. */
export const toolScreens: Record<ToolKey, ComponentType<OpenTool>> = {
  orders: Orders,
  // These inline components are created once, when the module loads. Made anew on each render,
  // they would be new component types to React, which would remount the panel and drop its state.
  phone: (tool) => <PVPhonePanel {...storeOf(tool)} />,
  room: (tool) => <PVRoomPanel {...storeOf(tool)} />,
  reservations: (tool) => <PVReservationPanel {...storeOf(tool)} />,
  cash: Cash,
  delivery: Deliveries,
  supervision: Supervision,
  menu: Menu,
  staff: Staff,
  team: Team,
  // The driver tool opens on operational access alone, so there may be no storeId; it goes by
  // merchantId.
  driver: (tool) => <DriverHubPanel {...merchantOf(tool)} onClose={tool.onClose} />,
  map: People,
  settings: (tool) => <PVSettingsPanel {...storeOf(tool)} />,
  data: (tool) => <PVDataPanel {...storeOf(tool)} />,
  dashboard: Dashboard,
  analytics: Analytics,
  stock: Stock,
  growth: Marketing,
  stories: Stories,
};

/**
 * The table above can use this const because its arrows first call it when they render. A missing
 * storeId becomes an empty string, so the panels always get a string; the "store" gate stays shut
 * without a storeId.
 */
const storeOf = ({ origin, getToken, actorId, storeId = '' }: OpenTool) => {
  return { origin, getToken, actorId, storeId };
};

const merchantOf = ({ origin, getToken, actorId, merchantId }: OpenTool) => {
  return { origin, getToken, actorId, merchantId };
};

/**
 * A function declaration, like the other named screens: it is hoisted, so the table can refer to
 * it while the module loads. As a const down here it would throw at that moment.
 */
function Orders({ origin, getToken, actorId, storeId, operationalAccess, onTool, ...tool }: OpenTool) {
  // Orders needs only a storeId, while the stock tool needs operational access. Without that
  // access onStock is undefined rather than a callback that leads to a closed tool.
  const { onSwitchPV, pvPosition } = tool;
  return (
    <ShopPanel
      getToken={getToken}
      identity={actorId}
      managedStore={storeId}
      onStock={operationalAccess ? () => onTool('stock') : undefined}
      onSwitchPV={onSwitchPV && (() => onSwitchPV('orders'))}
      origin={origin}
      pvPosition={pvPosition}
    />
  );
}

function Cash({ origin, getToken, merchantId, pvPosition, onStore, onClose }: OpenTool) {
  return (
    <ToolPage>
      <CashPanel
        getToken={getToken}
        isStoreNamed={pvPosition === undefined}
        merchant={merchantId}
        onClose={onClose}
        onStore={onStore}
        origin={origin}
      />
    </ToolPage>
  );
}

function Supervision(tool: OpenTool) {
  return (
    <ToolPage>
      <EmployeeSupervisionPanel {...merchantOf(tool)} mode="manager" onClose={tool.onClose} />
    </ToolPage>
  );
}

function Staff(tool: OpenTool) {
  return (
    <ToolPage>
      <StaffPermissionsPanel
        {...merchantOf(tool)}
        onAccessRevoked={tool.onAccessRevoked}
        onClose={tool.onClose}
      />
    </ToolPage>
  );
}

/**
 * Any one of several rights opens this tool, payroll alone for example, so the panel is told each
 * of them separately.
 */
function Team(tool: OpenTool) {
  return (
    <ToolPage>
      <TeamHubPanel
        {...merchantOf(tool)}
        onAccessRevoked={tool.onAccessRevoked}
        onClose={tool.onClose}
        operationalAccess={tool.operationalAccess}
        payrollAccess={tool.payrollAccess}
        peopleAccess={tool.peopleAccess}
        schedulingAccess={tool.schedulingAccess}
        staffPermissionAccess={tool.staffPermissionAccess}
        supervisionAccess={tool.supervisionAccess}
      />
    </ToolPage>
  );
}

/**
 * The key remounts the panel when merchantId changes, so nothing entered for one merchant is
 * carried over to the next.
 */
function Deliveries({ origin, getToken, merchantId, onStore, onClose }: OpenTool) {
  return (
    <ToolPage>
      <DeliveryPanel
        getToken={getToken}
        initialMerchant={merchantId}
        key={merchantId}
        onClose={onClose}
        onStore={onStore}
        origin={origin}
      />
    </ToolPage>
  );
}

function People(tool: OpenTool) {
  return <PVPlayersMapPanel {...merchantOf(tool)} onClose={tool.onClose} storeName={tool.merchantName} />;
}

function Dashboard(tool: OpenTool) {
  // Unlike storeOf, this leaves a missing storeId undefined: operational access opens the
  // dashboard even where the person runs no store.
  const { storeId, onTool } = tool;
  return (
    <PVLivePanel
      {...merchantOf(tool)}
      onOpenOrders={() => onTool('orders')}
      onStock={() => onTool('stock')}
      storeId={storeId}
    />
  );
}

function Analytics(tool: OpenTool) {
  return <PVAnalyticsPanel {...storeOf(tool)} onClose={tool.onClose} storeName={tool.merchantName} />;
}

/**
 * The panel's storeId is the catalogue store here, not the one whose desk the person runs. The two
 * can differ, so storeOf would pick the wrong menu.
 */
function Menu({ origin, getToken, actorId, catalogStoreId = '', onOpenStore }: OpenTool) {
  return (
    <PVMenuPanel
      actorId={actorId}
      getToken={getToken}
      onOpenStore={onOpenStore}
      origin={origin}
      storeId={catalogStoreId}
    />
  );
}

function Marketing(tool: OpenTool) {
  // Taken out first because the key is built from it: another account or another store starts the
  // panel afresh.
  const ctx = storeOf(tool);
  return (
    <ToolPage>
      <PVMarketingPanel ctx={ctx} key={`${ctx.actorId} ${ctx.storeId}`} onClose={tool.onClose} />
    </ToolPage>
  );
}

function Stories(tool: OpenTool) {
  return (
    <ToolPage>
      <PVStoriesPanel {...storeOf(tool)} onClose={tool.onClose} storeName={tool.merchantName} />
    </ToolPage>
  );
}

function Stock({ origin, getToken, merchantId, onStore, onClose }: OpenTool) {
  return (
    <StockPanel
      getToken={getToken}
      initialMerchant={merchantId}
      onClose={onClose}
      onStore={onStore}
      origin={origin}
    />
  );
}

function ToolPage({ children }: { children: ReactNode }) {
  return <ContentPage style={toolPage}>{children}</ContentPage>;
}
