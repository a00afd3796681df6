import { type ComponentRef, type ReactNode, useRef, useState } from 'react';
import type { GetToken } from '#/core/requests/exchange';
import { useReading } from '#/core/screen/useReading';
import { ShopPanel } from '#/shop/ShopPanel';
import { shopRequest } from '#/shop/service/shopRequest';
import { EmployeePayrollPanel } from '#/staff/payroll/EmployeePayrollPanel';
import { EmployeeSupervisionPanel } from '#/staff/supervision/EmployeeSupervisionPanel';
import { Button } from '#/ui/Button';
import { Card } from '#/ui/Card';
import { InPreparation } from '#/ui/InPreparation';
import { ScrollView, StyleSheet, Text, View } from '#/ui/kit';
import { PageScroll } from '#/ui/LongList';
import { useNativeBack } from '#/ui/NativeBack';
import { PageContent } from '#/ui/pageTop';
import { Spinner } from '#/ui/Spinner';
import { colours, font, prose, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { PVAnalyticsPanel } from './analytics/PVAnalyticsPanel';
import { CommandCard } from './CommandCard';
import { PVLivePanel } from './live/PVLivePanel';
import type { ManagedMerchant } from './managementAccess';
import { PVPlayersMapPanel } from './map/PVPlayersMapPanel';
import { PVPhonePanel } from './PVPhonePanel';
import { PVReservationPanel } from './room/PVReservationPanel';
import { PVRoomPanel } from './room/PVRoomPanel';
import { StoreChips } from './StoreChips';
import { PVSettingsPanel } from './settings/PVSettingsPanel';
import { StockPanel } from './stock/StockPanel';
import { CashPanel } from './till/CashPanel';
import { gatesFor, storeMappingFrom, type WorkspaceTool, workspaceTools } from './workspaceTools';

type Props = {
  origin: string;
  getToken: GetToken;
  actorId: string;
  merchantId: string;
  merchantName: string;
  /** The shop's own reply, when it has just been read. */
  shopContext?: unknown;
  /** The tool that shows first. */
  initialTool?: string;
  operationalAccess?: boolean;
  payrollAccess?: boolean;
  peopleAccess?: boolean;
  schedulingAccess?: boolean;
  supervisionAccess?: boolean;
  onOpenStore(storeId: string): void;
  onAccessRevoked(): void;
  /** With several stores: which one this is, all of them, and the ways to another. */
  pvPosition?: string;
  pvList?: ManagedMerchant[];
  onPickPV?(merchantId: string): void;
  onSwitchPV?(tool?: string): void;
};

/** One store, and the tools to run it with. */
export function PVWorkspacePanel(props: Props) {
  const { merchantId, merchantName, pvList = [], onPickPV } = props;
  const { mapping, loading, failed, retry } = useStoreMapping(props);
  const [chosen, setChosen] = useState(props.initialTool);
  const [isPicking, setPicking] = useState(false);

  const tools = workspaceTools(gatesFor(mapping, props));
  const usual = tools.find(({ key, live }) => key && live);
  const asked = chosen ?? usual?.key;
  const shown = tools.find(({ key }) => key !== undefined && key === asked);

  useNativeBack(isPicking, () => setPicking(false), 20);
  // A press that would change nothing on screen is left to whoever is next.
  useNativeBack(asked !== usual?.key, () => setChosen(undefined), 30);

  function choose(tool?: string) {
    setChosen(tool);
    setPicking(false);
  }

  return (
    <View style={styles.workspace}>
      <View style={styles.head}>
        {pvList.length > 1 && onPickPV ? (
          <StoreChips chosen={merchantId} onPick={onPickPV} stores={pvList} />
        ) : asked === 'orders' ? null : ( // The desk begins with the store's own card.
          <Written accessibilityRole="header" numberOfLines={1} style={styles.name}>
            {merchantName}
          </Written>
        )}
        <CommandCard
          isOpen={isPicking}
          onChoose={choose}
          onToggle={() => setPicking(!isPicking)}
          shown={shown ?? usual}
          tools={tools}
        />
      </View>
      {loading ? (
        <Spinner accessibilityMessage="Caricamento del punto vendita" />
      ) : shown?.live ? (
        <OpenTool {...props} onTool={choose} storeId={mapping?.storeId} tool={shown} />
      ) : (
        <ClosedTool failed={failed} onRetry={retry} tool={shown} />
      )}
    </View>
  );
}

/** The shop's stores behind this merchant: from the reply at hand, or else read here. */
function useStoreMapping({ shopContext, origin, getToken, actorId, merchantId }: Props) {
  const { value, failure, loading, read } = useReading({
    about: [origin, getToken, actorId, merchantId],
    enabled: shopContext === undefined,
    read: (signal) => shopRequest(origin, getToken, { action: 'context' }, undefined, signal),
  });
  const context = value ?? shopContext;
  const key = JSON.stringify([origin, actorId, merchantId]);
  const mapping = context === undefined ? undefined : storeMappingFrom(context, actorId, merchantId, key);
  return { mapping, failed: failure !== undefined, loading, retry: read };
}

type OpenProps = Props & { tool: WorkspaceTool; storeId?: string; onTool(tool?: string): void };

function OpenTool({ tool, storeId, onTool, ...workspace }: OpenProps) {
  const { origin, getToken, actorId, operationalAccess, onSwitchPV, pvPosition } = workspace;
  if (storeId && tool.key === 'orders') {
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
  if (storeId && tool.key === 'phone') {
    return <PVPhonePanel actorId={actorId} getToken={getToken} origin={origin} storeId={storeId} />;
  }
  const store = { origin, getToken, actorId, storeId: storeId ?? '' };
  if (storeId && tool.key === 'room') return <PVRoomPanel {...store} />;
  if (storeId && tool.key === 'reservations') return <PVReservationPanel {...store} />;
  if (storeId && tool.key === 'settings') return <PVSettingsPanel {...store} />;
  if (storeId && tool.key === 'analytics') {
    return (
      <PVAnalyticsPanel {...store} onClose={() => onTool(undefined)} storeName={workspace.merchantName} />
    );
  }
  if (tool.key === 'map') {
    return (
      <PVPlayersMapPanel
        actorId={actorId}
        getToken={getToken}
        merchantId={workspace.merchantId}
        onClose={() => onTool(undefined)}
        origin={origin}
        storeName={workspace.merchantName}
      />
    );
  }
  if (tool.key === 'cash') {
    return (
      <ToolPage>
        <CashPanel
          getToken={getToken}
          merchant={workspace.merchantId}
          onClose={() => onTool(undefined)}
          origin={origin}
        />
      </ToolPage>
    );
  }
  if (tool.key === 'supervision') {
    return (
      <ToolPage>
        <EmployeeSupervisionPanel
          actorId={actorId}
          getToken={getToken}
          merchantId={workspace.merchantId}
          mode="manager"
          onClose={() => onTool(undefined)}
          origin={origin}
        />
      </ToolPage>
    );
  }
  if (tool.key === 'team' && workspace.payrollAccess) {
    const { merchantId } = workspace;
    return (
      <EmployeePayrollPanel
        actorId={actorId}
        getToken={getToken}
        merchantId={merchantId}
        onClose={() => onTool()}
        origin={origin}
      />
    );
  }
  if (tool.key === 'stock') {
    const { merchantId } = workspace;
    return (
      <StockPanel
        getToken={getToken}
        initialMerchant={merchantId}
        key={`${origin} ${actorId} ${merchantId}`}
        onClose={() => onTool(undefined)}
        origin={origin}
      />
    );
  }
  if (tool.key === 'dashboard') {
    const { merchantId } = workspace;
    return <PVLivePanel {...{ origin, getToken, actorId, merchantId, storeId }} />;
  }
  return (
    <ScrollView>
      <InPreparation icon={tool.icon} title={tool.name} />
    </ScrollView>
  );
}

/** For a tool that scrolls as a whole, and whose parts come to the top when they open. */
function ToolPage({ children }: { children: ReactNode }) {
  const page = useRef<ComponentRef<typeof ScrollView>>(null);
  return (
    <PageScroll contentContainerStyle={styles.till} keyboardShouldPersistTaps="handled" ref={page}>
      <PageContent page={page}>{children}</PageContent>
    </PageScroll>
  );
}

/** Why a tool that was asked for does not open. */
function ClosedTool({ tool, failed, onRetry }: { tool?: WorkspaceTool; failed: boolean; onRetry(): void }) {
  const isOperational = tool?.gate === 'operations';
  const reason = failed
    ? 'Il punto vendita non è disponibile. Riprova.'
    : 'Questo punto vendita non è collegato a un catalogo gestibile per il tuo account.';
  return (
    <ScrollView contentContainerStyle={styles.closed}>
      <Card title={isOperational ? tool.name : 'Punto vendita'}>
        <Text
          message={
            isOperational ? 'Accesso al reparto operativo non disponibile per questo account.' : reason
          }
          style={styles.text}
        />
        {isOperational ? null : <Button message="Riprova" onPress={onRetry} />}
      </Card>
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  workspace: { flex: 1 },
  head: { gap: space.s, paddingBottom: space.xs, paddingHorizontal: space.l, paddingTop: space.m },
  name: { color: colours.text, fontSize: font.title, fontWeight: '800' },
  closed: { padding: space.l },
  till: { padding: space.l },
  text: prose,
});
