import { useState } from 'react';
import type { GetToken } from '#/core/requests/exchange';
import { useReading } from '#/core/screen/useReading';
import { ShopPanel } from '#/shop/ShopPanel';
import { shopRequest } from '#/shop/service/shopRequest';
import { Button } from '#/ui/Button';
import { Card } from '#/ui/Card';
import { InPreparation } from '#/ui/InPreparation';
import { ScrollView, StyleSheet, Text, View } from '#/ui/kit';
import { useNativeBack } from '#/ui/NativeBack';
import { Spinner } from '#/ui/Spinner';
import { colours, font, prose, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { CommandCard } from './CommandCard';
import type { ManagedMerchant } from './managementAccess';
import { PVPhonePanel } from './PVPhonePanel';
import { StoreChips } from './StoreChips';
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
  return (
    <ScrollView>
      <InPreparation icon={tool.icon} title={tool.name} />
    </ScrollView>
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
  text: prose,
});
