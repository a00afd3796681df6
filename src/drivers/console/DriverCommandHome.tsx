/*
 * Shows either a store's driver console, with figures, tools and a card for each driver, or one
 * open tool in its place. A single state decides which, and the cards and tool buttons set it,
 * with a driver chosen where that matters. The drivers' data is read once by useDriverConsole and
 * handed down, so the list and the tools work on the same object. A pending chat, if there is one,
 * opens the chat tool as soon as the console is mounted.
 */
import { useEffect, useState } from 'react';
import type { GetToken } from '#/core/requests/exchange';
import type { OperationsProfile } from '#/staff/hub/operationsView';
import { ActivityIndicator, StyleSheet, View } from '#/ui/kit';
import { Text } from '#/ui/maps/FixedText';
import { usePageTop } from '#/ui/pageTop';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours, prose, space } from '#/ui/theme';
import { takePendingDriverChat } from '../pendingChat';
import { mapInfoOf, unlinkedDrivers } from '../storeDrivers';
import { ConsoleFigures, type DriversToday } from './ConsoleFigures';
import { ConsoleMessage } from './ConsoleMessage';
import { type ConsoleTool, ConsoleTools } from './ConsoleTools';
import { DriverCashPanel } from './DriverCashPanel';
import { DriverLiveMap } from './DriverLiveMap';
import { DriverPvMessenger } from './DriverPvMessenger';
import { DriverRankingPanel } from './DriverRankingPanel';
import { ImportedDriverCard } from './ImportedDriverCard';
import { DriverPaymentsPanel } from './payouts/DriverPaymentsPanel';
import { RateEditor } from './RateEditor';
import { RegistrationCard } from './RegistrationCard';
import { RetryBox } from './RetryBox';
import { StoreDriverCard } from './StoreDriverCard';
import { type DriverConsole, useDriverConsole } from './useDriverConsole';

export { PRESENCE_REFRESH_MS } from './useDriverConsole';

export type ConsoleSection = 'applications' | 'drivers' | 'report' | 'compensation';

type Props = {
  origin: string;
  getToken: GetToken;
  actorId: string;
  merchantId: string;
  /** Absent as long as nobody knows. */
  today?: DriversToday;
  /** The person runs the store: everybody else only looks. Absent as long as nobody knows. */
  canManage?: boolean;
  /** Opens another part of the drivers' department in the console's place. */
  onOpen(section: ConsoleSection): void;
  /** The drivers of the earlier records. */
  imported?: readonly OperationsProfile[];
};

/** What stands in the console's place: a tool, or the chat, with one driver first if one was chosen. */
type Shown = { tool: ConsoleTool; userId?: string };

/**
 * One array for the whole module, so that a missing imported list is the same value at each
 * render. A literal in the parameter list would be a new array each time.
 */
const none: readonly OperationsProfile[] = [];

/** A store's drivers at a glance, and the tools to run them with. */
export function DriverCommandHome({ today, onOpen, imported = none, ...account }: Props) {
  // Everything that is not named in the parameters stays together in account, canManage included.
  const { merchantId } = account;
  // Called above the switch between console and tool, so the data outlives the opening and closing
  // of tools. The name hides the global console in this component.
  const console = useDriverConsole({ ...account, imported });
  const [shown, show] = useState<Shown>();
  // Only the tool is passed, so choosing another driver within the same tool does not count as a
  // new page.
  const top = usePageTop(shown?.tool);

  // Somebody came here for a driver's message.
  useEffect(() => {
    // Looked at on mounting and whenever the store changes. Without a driver in it, the console
    // simply stays.
    const asked = takePendingDriverChat(merchantId);
    if (asked?.userId) show({ tool: 'chat', userId: asked.userId });
  }, [merchantId]);

  function close() {
    // The driver list is read again after the map and the payments, where rates can be edited.
    // Cash, ranking and chat close without a new reading.
    if (shown?.tool === 'map' || shown?.tool === 'payments') console.load();
    show(undefined);
  }

  // The registration card needs canManage to be true: while it is still undefined, nobody gets to
  // see the card.
  return (
    <View ref={top} style={styles.console}>
      {shown ? (
        <OpenTool account={account} console={console} onClose={close} onShow={show} shown={shown} />
      ) : (
        <>
          <ConsoleFigures console={console} imported={imported} today={today} />
          {account.canManage ? (
            <RegistrationCard console={console} merchantId={merchantId} onOpen={onOpen} />
          ) : null}
          <ConsoleTools console={console} onOpen={onOpen} onShow={(tool) => show({ tool })} />
          <Drivers console={console} imported={imported} onShow={show} />
        </>
      )}
    </View>
  );
}

type ToolProps = {
  account: Pick<Props, 'origin' | 'getToken' | 'actorId' | 'merchantId'>;
  console: DriverConsole;
  shown: Shown;
  onShow(shown: Shown): void;
  onClose(): void;
};

/**
 * Picks the panel for the chosen tool and cuts the console's data to what that panel needs. A new
 * ConsoleTool needs its own case here, or nothing is shown for it.
 */
function OpenTool({ account, console, shown, onShow, onClose }: ToolProps) {
  const { origin, getToken, actorId, merchantId } = account;
  // Fits the panels that take the scope as one object. The payments panel takes its parts as
  // separate props and so spreads common.scope.
  const common = { scope: { origin, getToken, actorId }, merchantId, onClose };
  const { drivers, isUnknown, isUnread, figures, roster } = console;
  switch (shown.tool) {
    case 'map': {
      // Pairs of user id and map details, turned into a lookup below. A driver without a user id
      // has no key to be found under and is left out.
      const info = drivers.flatMap((driver) =>
        driver.user_id ? [[driver.user_id, mapInfoOf(driver, figures[driver.user_id])]] : [],
      );
      return <DriverLiveMap {...common} info={Object.fromEntries(info)} />;
    }
    case 'payments': {
      const paid = drivers.flatMap((driver) => {
        const { user_id: userId, display_name: name, enabled } = driver;
        // Payments list only enabled drivers with an account, so this list can be shorter than the
        // one in the console.
        if (!enabled || !userId) return [];
        const vehicle = roster[userId]?.vehicleType ?? null;
        // The editor is bound to the same console as the driver cards, so a rate changed here and
        // one changed there go through the same state.
        return { userId, name, vehicle, rate: <RateEditor console={console} driver={driver} /> };
      });
      // Undefined drivers mean not known yet, while an empty list would mean that there are none.
      // The retry is offered only when the list could not be read. Selecting a driver shows the
      // same tool again with that driver's id.
      return (
        <DriverPaymentsPanel
          {...common.scope}
          drivers={isUnknown ? undefined : paid}
          merchantId={merchantId}
          onClose={onClose}
          onRetry={isUnread ? console.load : undefined}
          onSelect={(userId) => onShow({ tool: 'payments', userId })}
          selectedUserId={shown.userId}
        />
      );
    }
    case 'cash':
      return <DriverCashPanel {...common} />;
    case 'ranking':
      return <DriverRankingPanel {...common} />;
    case 'chat':
      // Opened from the tool buttons there is no driver id. It is set when a driver's card or a
      // pending chat led here.
      return <DriverPvMessenger {...common} initialUserId={shown.userId} />;
  }
}

type DriversProps = {
  console: DriverConsole;
  imported: readonly OperationsProfile[];
  onShow(shown: Shown): void;
};

function Drivers({ console, imported, onShow }: DriversProps) {
  const { drivers, isUnread, loading, said } = console;
  // Holds one member id, so at most one card at a time is in its leaving state, and starting on
  // another card ends the first.
  const [leaving, setLeaving] = useState<string>();
  const unlinked = unlinkedDrivers(imported);
  // A message normally belongs to its driver's card. If no card has that member id, for instance
  // because the driver is no longer listed, it is shown above the cards instead.
  const hasOwnCard = drivers.some(({ member_id }) => member_id === said?.memberId);
  // That there is nobody is said only after a finished, successful reading in which both the
  // store's drivers and the unlinked earlier ones are empty.
  return (
    <>
      <View style={styles.loading}>
        {loading ? <ActivityIndicator accessibilityMessage="Caricamento" /> : null}
      </View>
      {isUnread ? (
        <RetryBox message="Elenco driver non disponibile. Riprova." onRetry={console.load} />
      ) : null}
      {said && !hasOwnCard ? <ConsoleMessage text={said.text} /> : null}
      {drivers.map((driver) => (
        <StoreDriverCard
          console={console}
          driver={driver}
          isLeaving={leaving === driver.member_id}
          key={driver.member_id}
          onLeaving={(isLeaving) => setLeaving(isLeaving ? driver.member_id : undefined)}
          onShow={(tool) => onShow({ tool, userId: driver.user_id ?? undefined })}
        />
      ))}
      {unlinked.map((profile) => (
        <ImportedDriverCard key={profile.id} profile={profile} />
      ))}
      {!loading && !isUnread && drivers.length + unlinked.length === 0 ? (
        <View style={styles.nobody}>
          <ShellIcon color={colours.muted} name="Bike" size={48} />
          <Text message="Nessun driver approvato" style={prose} />
        </View>
      ) : null}
    </>
  );
}

const styles = StyleSheet.create({
  console: { gap: space.m },
  /** Always there, so that the cards below stay where they are. */
  loading: { height: 24, justifyContent: 'center' },
  nobody: { alignItems: 'center', gap: space.m, padding: space.xl },
});
