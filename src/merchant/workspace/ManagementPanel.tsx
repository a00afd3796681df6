import { useState } from 'react';
import type { GetToken } from '#/core/requests/exchange';
import { useReading } from '#/core/screen/useReading';
import { Button } from '#/ui/Button';
import { Card } from '#/ui/Card';
import { ScrollView, StyleSheet, Text } from '#/ui/kit';
import { useNativeBack } from '#/ui/NativeBack';
import { Notice } from '#/ui/Notice';
import { Spinner } from '#/ui/Spinner';
import { prose, space } from '#/ui/theme';
import { type Management, nextMerchant, readManagement, type Wish } from './management';
import { PVWorkspacePanel } from './PVWorkspacePanel';

type Props = {
  origin: string;
  getToken: GetToken;
  /** "pvWorkspace" unless told otherwise, "team" or "driver". */
  initialSection?: string;
  /** The tool that shows first. */
  initialTool?: string;
  /** The merchant to open; without it the first one. */
  initialMerchant?: string;
  onOpenStore(store: string): void;
  onExit?(): void;
};

/** Where whoever runs a store, or a part of one, works. */
export function ManagementPanel(props: Props) {
  const { origin, getToken, initialSection, initialTool, initialMerchant, onOpenStore, onExit } = props;
  const { management, loading, load } = useManagement(origin, getToken, initialMerchant);
  const isDepartment = initialSection === 'team' || initialSection === 'driver';
  const [section, setSection] = useState(isDepartment ? initialSection : 'pvWorkspace');
  const [tool, setTool] = useState(isDepartment ? initialSection : initialTool);
  useNativeBack(section !== 'pvWorkspace', () => onExit?.(), 10);

  const { access, shopContext, merchantId, error } = management;
  if (loading) return <Spinner accessibilityMessage="Caricamento" />;
  if (!access?.actorId || !merchantId) {
    return <Nowhere error={error} onRetry={() => load(merchantId)} />;
  }

  const { merchants } = access;
  const place = merchants.findIndex(({ id }) => id === merchantId);
  const runs = (area: { id: string }[]) => area.some(({ id }) => id === merchantId);
  const open = (merchant: string, nextTool?: string) => {
    setTool(nextTool);
    load(merchant);
  };
  const switchFrom = (current?: string) => {
    const next = nextMerchant(access, merchantId, current);
    if (next) open(next, current);
  };
  const revoked = () => {
    setSection('pvWorkspace');
    open(merchantId);
  };
  const severalStores = merchants.length > 1 && {
    pvPosition: `${place + 1}/${merchants.length}`,
    pvList: merchants,
    onPickPV: (id: string) => id !== merchantId && open(id),
    onSwitchPV: switchFrom,
  };
  return (
    <PVWorkspacePanel
      {...severalStores}
      actorId={access.actorId}
      getToken={getToken}
      initialTool={tool}
      key={`${origin} ${access.actorId} ${merchantId} ${section}`}
      merchantId={merchantId}
      merchantName={merchants[place]?.name || 'Punto vendita'}
      onAccessRevoked={revoked}
      onOpenStore={onOpenStore}
      operationalAccess={runs(access.operationsMerchants)}
      origin={origin}
      payrollAccess={runs(access.payrollMerchants)}
      peopleAccess={runs(access.peopleMerchants)}
      schedulingAccess={runs(access.schedulingMerchants)}
      shopContext={shopContext}
      supervisionAccess={runs(access.supervisionMerchants)}
    />
  );
}

const nothing: Management = { merchantId: '', error: '' };

/** What the person may manage, read anew whenever `load` names a merchant or nothing. */
function useManagement(origin: string, getToken: GetToken, initialMerchant?: string) {
  const [wish, setWish] = useState<Wish>({ asked: initialMerchant });
  const { value: management = nothing, loading } = useReading({
    about: [origin, getToken, wish],
    read: () => readManagement(origin, getToken, wish),
  });
  const load = (asked?: string) => setWish({ asked, selected: management.merchantId });
  return { management, loading, load };
}

function Nowhere({ error, onRetry }: { error: string; onRetry(): void }) {
  return (
    <ScrollView contentContainerStyle={styles.page}>
      {error ? (
        <>
          <Notice message={error} />
          <Button message="Riprova" onPress={onRetry} />
        </>
      ) : (
        <Card title="Nessun punto vendita collegato">
          <Text
            message="Questo account non è ancora collegato a un punto vendita, al Team o ai Driver."
            style={styles.text}
          />
        </Card>
      )}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  page: { gap: space.l, padding: space.l },
  text: prose,
});
