import { useState } from 'react';
import type { GetToken } from '#/core/requests/exchange';
import { shopRequest } from '#/core/requests/shopRequest';
import { useReading } from '#/core/screen/useReading';
import { PendingDriversCard } from '#/drivers/console/PendingDriversCard';
import type { ManagedMerchant } from '#/member/managementAccess';
import { Button } from '#/ui/Button';
import { Card } from '#/ui/Card';
import { ScrollView, StyleSheet, Text, View } from '#/ui/kit';
import { backLevel, useLeaving, useNativeBack } from '#/ui/NativeBack';
import { PlaceName } from '#/ui/PlaceName';
import { SectionBoundary } from '#/ui/SectionBoundary';
import { Spinner } from '#/ui/Spinner';
import { colours, font, prose, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { CommandCard } from './CommandCard';
import { StoreChips } from './StoreChips';
import { toolScreens } from './toolScreens';
import {
  type AreaAccess,
  type CalledTool,
  type Gate,
  type Gates,
  gatesFor,
  storeMappingFrom,
  type ToolKey,
  toolCalled,
  workspaceTools,
} from './workspaceTools';

type Props = AreaAccess & {
  origin: string;
  getToken: GetToken;
  actorId: string;
  merchantId: string;
  merchantName: string;
  /** The shop's own reply, when it has just been read. */
  shopContext?: unknown;
  /** What the person may do is still being read: a tool that is closed may yet open. */
  isReading?: boolean;
  /** Not all that the person may do could be read: asks again. */
  onRecheck?(): void;
  /** The tool that shows first. */
  initialTool?: ToolKey;
  onOpenStore?(storeId: string): void;
  onAccessRevoked(): void;
  /** A tool has gone to another store by itself: all the others go there too. */
  onStore(merchantId: string): void;
  onExit?(): void;
  /** With several stores: which one this is, all of them, and the ways to another. */
  pvPosition?: string;
  pvList?: ManagedMerchant[];
  onPickPV?(merchantId: string): void;
  onSwitchPV?(tool?: ToolKey): void;
};

/** One store, and the tools to run it with. */
export function PVWorkspacePanel(props: Props) {
  const { merchantId, merchantName, pvList = [], isReading = false, onRecheck, onPickPV, onExit } = props;
  const { mapping, loading, failed, retry } = useStoreMapping(props);
  const [chosen, setChosen] = useState(toolCalled(props.initialTool)?.key);
  const [first, setFirst] = useState<ToolKey>();
  const [isPicking, setPicking] = useState(false);

  const gates = gatesFor(mapping, props);
  const tools = workspaceTools(gates, onRecheck !== undefined);
  // Which tool is the usual one is not known before the store's own are. Once it shows it stays, whatever opens later.
  const open = loading ? [] : tools.filter(({ key, live }) => key && live);
  const usual = open.find(({ key }) => key === first) ?? open[0];
  if (!chosen && usual && usual.key !== first) setFirst(usual.key);
  const asked = chosen ?? usual?.key;
  const isElsewhere = asked !== usual?.key;

  // The list lies over the tool's own pages. A press that would change nothing on screen is left to whoever is next.
  useNativeBack(isPicking, () => setPicking(false), backLevel.tray);
  useNativeBack(isElsewhere, () => setChosen(undefined), backLevel.workspace);
  const leaveTool = useLeaving();

  function choose(tool?: ToolKey) {
    setChosen(tool);
    setPicking(false);
  }

  /** From above the tool: what is written there may be unsaved. */
  function changeTo(tool?: ToolKey) {
    if (tool === asked) choose(tool);
    else leaveTool(() => choose(tool));
  }

  function togglePicker() {
    if (!isPicking) onRecheck?.();
    setPicking(!isPicking);
  }

  const tool = toolCalled(asked);
  const Screen = tool && gates[tool.gate] ? toolScreens[tool.key] : undefined;
  return (
    <View style={styles.workspace}>
      <ScrollView
        contentContainerStyle={styles.head}
        keyboardShouldPersistTaps="handled"
        style={[styles.top, isPicking && styles.picking]}
      >
        {pvList.length > 1 ? null : <StoreName gates={gates} name={merchantName} tool={tool} />}
        {gates.operations && !(asked && withoutApplicants.includes(asked)) ? (
          <PendingDriversCard
            actorId={props.actorId}
            getToken={props.getToken}
            key={JSON.stringify([props.origin, props.actorId, merchantId])}
            merchantId={merchantId}
            onOpenDrivers={() => changeTo('driver')}
            origin={props.origin}
          />
        ) : null}
        <CommandCard
          isOpen={isPicking}
          onChoose={changeTo}
          onToggle={togglePicker}
          shown={tools.find(({ key }) => key !== undefined && key === asked) ?? usual}
          tools={tools}
        />
        {pvList.length > 1 && onPickPV && !(Screen && tool && choosingTools.includes(tool.key)) ? (
          <StoreChips
            chosen={merchantId}
            onPick={(id) => id !== merchantId && leaveTool(() => onPickPV(id))}
            stores={pvList}
          />
        ) : null}
      </ScrollView>
      <View style={styles.tool}>
        {Screen && tool ? (
          <PlaceName value={tool.name}>
            <SectionBoundary key={tool.key} label={tool.name} onClose={() => choose()}>
              <Screen
                {...props}
                catalogStoreId={mapping?.catalogStoreId}
                onClose={() => (isElsewhere ? choose() : onExit?.())}
                onTool={choose}
                staffPermissionAccess={gates.staff}
                storeId={mapping?.storeId}
                tool={tool}
              />
            </SectionBoundary>
          </PlaceName>
        ) : loading || isReading ? (
          <Spinner accessibilityMessage="Caricamento del punto vendita" />
        ) : (
          <ClosedTool failed={failed} onRecheck={onRecheck} onRetry={retry} tool={tool} />
        )}
      </View>
    </View>
  );
}

/** The shop's stores behind this merchant: from the reply at hand, or else read here. */
function useStoreMapping({ shopContext, origin, getToken, actorId, merchantId }: Props) {
  const { value, failure, loading, read } = useReading({
    // What was read here counts until the reply at hand is a newer one.
    about: [origin, getToken, actorId, shopContext],
    enabled: shopContext === undefined,
    read: (signal) => shopRequest(origin, getToken, { action: 'context' }, undefined, signal),
  });
  const context = value ?? shopContext;
  const key = JSON.stringify([origin, actorId, merchantId]);
  const mapping = context === undefined ? undefined : storeMappingFrom(context, actorId, merchantId, key);
  return { mapping, failed: failure !== undefined, loading: loading && !mapping, retry: read };
}

/** They have a choice of their own: the workspace shows no second one. */
const choosingTools: ToolKey[] = ['cash', 'stock'];

/** The drivers' department shows who waits for it anyway, and a till needs the room for the next customer. */
const withoutApplicants: ToolKey[] = ['driver', 'cash'];

/** Which store this is, as long as nothing else on the screen says it. */
function StoreName({ name, gates, tool }: { name: string; gates: Gates; tool?: CalledTool }) {
  // It begins with the name itself.
  if (tool?.key === 'stock' && gates.operations) return null;
  if (!gates.store && !gates.operations) {
    return <Text message="Funzioni del punto vendita disponibili per il tuo account." style={styles.text} />;
  }
  return (
    <Written accessibilityRole="header" numberOfLines={1} style={styles.name}>
      {name}
    </Written>
  );
}

type ClosedProps = Pick<Props, 'onRecheck'> & { tool?: CalledTool; failed: boolean; onRetry(): void };

/** Why a tool that was asked for does not open. */
function ClosedTool({ tool, failed, onRecheck, onRetry }: ClosedProps) {
  if (!onRecheck && tool && departmentGates.includes(tool.gate)) {
    return (
      <ScrollView contentContainerStyle={styles.closed}>
        <Card title={closedTitles[tool.key] ?? tool.name}>
          <Text
            message="Accesso al reparto operativo non disponibile per questo account."
            style={styles.text}
          />
        </Card>
      </ScrollView>
    );
  }
  return (
    <ScrollView contentContainerStyle={styles.closed}>
      <Card title="Punto vendita">
        <Text
          message={
            failed || onRecheck
              ? 'Il punto vendita non è disponibile. Riprova.'
              : 'Questo punto vendita non è collegato a un catalogo gestibile per il tuo account.'
          }
          style={styles.text}
        />
        <Button message="Riprova" onPress={onRecheck ?? onRetry} />
      </Card>
    </ScrollView>
  );
}

/** What the shop service has no part in. */
const departmentGates: Gate[] = ['operations', 'supervision', 'team'];

const closedTitles: Partial<Record<ToolKey, string>> = { dashboard: 'Dashboard PV' };

const styles = StyleSheet.create({
  workspace: { flex: 1 },
  top: { borderBottomColor: colours.line, borderBottomWidth: 1, flexGrow: 0, flexShrink: 0 },
  /** In a low window not all tools have room at once. */
  picking: { flexShrink: 1 },
  /** Only what the head leaves. */
  tool: { flex: 1 },
  head: { gap: space.s, paddingBottom: space.s, paddingHorizontal: space.l, paddingTop: space.m },
  name: { color: colours.text, fontSize: font.title, fontWeight: '800' },
  closed: { padding: space.l },
  text: prose,
});
