import { useState } from 'react';
import type { GetToken } from '#/core/requests/exchange';
import { useReading } from '#/core/screen/useReading';
import { onTeamChanged } from '#/staff/teamChanges';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Button } from '#/ui/Button';
import { Card } from '#/ui/Card';
import { ScrollView, StyleSheet, Text } from '#/ui/kit';
import { backLevel, useNativeBack } from '#/ui/NativeBack';
import { Notice } from '#/ui/Notice';
import { Spinner } from '#/ui/Spinner';
import { prose, space } from '#/ui/theme';
import { forgetAreas, type Management, nextMerchant, readManagement } from './management';
import { PVWorkspacePanel } from './PVWorkspacePanel';
import type { ManagementSection, ToolKey } from './workspaceTools';

type Department = Exclude<ManagementSection, 'pvWorkspace'>;

type Props = {
  origin: string;
  getToken: GetToken;
  /** "pvWorkspace" unless told otherwise. */
  initialSection?: ManagementSection;
  /** The tool that shows first. */
  initialTool?: ToolKey;
  /** The merchant to open; without it the first one. */
  initialMerchant?: string;
  /** The person has gone on to this merchant. */
  onMerchant?(merchant?: string): void;
  onOpenStore?(store: string): void;
  onExit?(): void;
};

/** Where whoever runs a store, or a part of one, works. */
export function ManagementPanel(props: Props) {
  const { origin, getToken, initialSection, initialTool, onOpenStore, onExit } = props;
  const { management, begun, loading, load, move, readAgain } = useManagement(props);
  const [department, setDepartment] = useState(departmentCalled(initialSection));
  const [tool, setTool] = useState(initialTool);
  useNativeBack(department !== undefined, () => onExit?.(), backLevel.area);

  const { access, shopContext, merchantId } = management;
  const runs = (area: { id: string }[] = []) => area.some(({ id }) => id === merchantId);
  const areas = {
    operationalAccess: runs(access?.operationsMerchants),
    payrollAccess: runs(access?.payrollMerchants),
    peopleAccess: runs(access?.peopleMerchants),
    schedulingAccess: runs(access?.schedulingMerchants),
    supervisionAccess: runs(access?.supervisionMerchants),
  };
  const isInTeam = Object.values(areas).includes(true) || runs(access?.staffPermissionMerchants);
  const isOpen = department === undefined || (department === 'team' ? isInTeam : areas.operationalAccess);

  if (!access?.actorId || !merchantId || !isOpen) {
    if (loading) return <Spinner accessibilityMessage="Caricamento" />;
    // In place of a store that has gone another one opens, but not as long as none could be read.
    const retry = () => void (access?.merchants.length ? load(merchantId) : readAgain());
    return <Nowhere department={department} management={management} onRetry={retry} />;
  }

  const { merchants } = access;
  const place = merchants.findIndex(({ id }) => id === merchantId);
  const open = (merchant: string, nextTool?: ToolKey) => {
    setTool(nextTool);
    load(merchant);
  };
  const switchFrom = (current?: ToolKey) => {
    const next = nextMerchant(access, merchantId, current);
    if (next) open(next, current);
  };
  const revoked = () => {
    forgetAreas(getToken);
    setDepartment(undefined);
    open(merchantId);
  };
  const severalStores = merchants.length > 1 && {
    pvPosition: `${place + 1}/${merchants.length}`,
    pvList: merchants,
    onPickPV: open,
    onSwitchPV: switchFrom,
  };
  return (
    <PVWorkspacePanel
      {...severalStores}
      {...areas}
      actorId={access.actorId}
      getToken={getToken}
      initialTool={department ?? tool}
      isReading={loading}
      key={`${origin} ${access.actorId} ${begun} ${department}`}
      merchantId={merchantId}
      merchantName={merchants[place]?.name || 'Punto vendita'}
      onAccessRevoked={revoked}
      onExit={onExit}
      onOpenStore={onOpenStore}
      onRecheck={management.isPartial ? readAgain : undefined}
      onStore={move}
      origin={origin}
      shopContext={shopContext}
    />
  );
}

function departmentCalled(section?: ManagementSection): Department | undefined {
  return section === 'team' || section === 'driver' ? section : undefined;
}

const nothing: Management = { merchantId: '', error: '' };

/** `round` is another for each `load`. `begun` is where the open tools began, once they have gone on to `asked`. */
type Place = { round: number; asked?: string; begun?: string };

/**
 * What the person may manage, read anew whenever `load` names a merchant, or "" for the first one. The till and the
 * stock `move` to another by themselves: nothing that is open there closes.
 */
function useManagement({ origin, getToken, initialMerchant, onMerchant }: Props) {
  const [{ round, asked, ...place }, setPlace] = useState<Place>({ round: 0, asked: initialMerchant });
  const [soon, setSoon] = useState({ round, management: nothing });
  const { value, loading, read } = useReading<Management>({
    about: [origin, getToken, round],
    // A right that a colleague has just given or taken counts at once.
    on: onTeamChanged,
    read: (signal, held) =>
      readManagement(origin, getToken, { asked, selected: held?.merchantId }, (management) => {
        if (!signal.aborted) setSoon({ round, management });
      }),
  });
  const known = value ?? (soon.round === round ? soon.management : nothing);
  const has = (id?: string) => known.access?.merchants.some((store) => store.id === id);
  const merchantId = asked && has(asked) ? asked : known.merchantId;
  const begun = place.begun ?? merchantId;
  function go(next: Place) {
    setPlace(next);
    onMerchant?.(next.asked);
  }
  const load = (merchant: string) => go({ round: round + 1, asked: merchant });
  function move(to: string) {
    if (to !== merchantId && has(to)) go({ round, asked: to, begun });
  }
  return { management: { ...known, merchantId }, begun, loading, load, move, readAgain: read };
}

const titles: Record<Department, string> = { team: 'Team', driver: 'Driver' };

type NowhereProps = { department?: Department; management: Management; onRetry(): void };

function Nowhere({ department, management: { error, isPartial }, onRetry }: NowhereProps) {
  const { t } = useAppPreferences();
  /** "Turni: …" is made of two texts. */
  function translated(line: string) {
    const [, area, text] = /^([^:]+:) (.+)$/s.exec(line) ?? [];
    return area && text ? `${t(area)} ${t(text)}` : t(line);
  }
  return (
    <ScrollView contentContainerStyle={styles.page}>
      {department && !isPartial ? (
        <Card title={titles[department]}>
          <Text
            message="Accesso al reparto operativo non disponibile per questo account."
            style={styles.text}
          />
        </Card>
      ) : error ? null : (
        <Card title="Nessun punto vendita collegato">
          <Text
            message="Questo account non è ancora collegato a un punto vendita, al Team o ai Driver."
            style={styles.text}
          />
        </Card>
      )}
      <Notice message={error.split('\n\n').map(translated).join('\n\n')} />
      {department || error ? <Button message="Riprova" onPress={onRetry} /> : null}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  page: { gap: space.l, padding: space.l },
  text: prose,
});
