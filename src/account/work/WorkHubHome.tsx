/*
 * Draws the doors of the hub in two forms, chosen by isService: a person's own pages, or the tools
 * of the store. It keeps no state: a door only names a page through onOpen, and WorkHubPanel
 * decides what that page shows. The person's own doors stand there at once, while those below the
 * choice of store wait until `work` has both a store and its day. Leaving, too, is handed up,
 * through onLeave.
 */
import { personalWork } from '#/staff/hub/personalWork';
import { Button } from '#/ui/Button';
import { DoorCard } from '#/ui/DoorCard';
import { StyleSheet, Text, View } from '#/ui/kit';
import { SectionHead } from '#/ui/SectionHead';
import { colours, font, prose, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { StoreChoice } from './StoreChoice';
import type { WorkStore } from './useWorkStore';
import { WorkStoreState } from './WorkspaceWaiting';

/**
 * WorkHubPanel switches on these names, and hands 'pvWorkspace', 'team' and 'driver' on as
 * sections of ManagementPanel, so a new name there has to be one that it knows. 'attendance' and
 * 'scheduling' have no door here: other pages open them.
 */
export type WorkPage =
  | 'home'
  | 'workspace'
  | 'shifts'
  | 'attendance'
  | 'supervision'
  | 'scheduling'
  | 'activation'
  | 'service'
  | 'live'
  | 'pvWorkspace'
  | 'team'
  | 'driver';

/**
 * All but `page` is spread onto DoorCard, so a field added here becomes a property of the card.
 * `page` is also the key, and may occur only once in a list.
 */
type Door = { page: WorkPage; title: string; detail: string; icon: string };

/**
 * These show before any store is known, so they may lead only to pages that manage without its
 * day: 'workspace' has a waiting screen for that, and the other two need just the account.
 */
const ownDoors: Door[] = [
  {
    page: 'workspace',
    title: 'Turni',
    detail: 'Timbro, turni, posti aperti, scambi e richieste',
    icon: 'Clock',
  },
  {
    page: 'supervision',
    title: 'La mia supervisione',
    detail: 'Missioni, checklist e guida del punto vendita',
    icon: 'Shield',
  },
  {
    page: 'activation',
    title: 'Attivazione Team',
    detail: 'Richiesta al punto vendita e stato personale',
    icon: 'QR',
  },
];

/**
 * Shown if the day says canManage; WorkHubPanel looks at it once more before it opens any of
 * these.
 */
const serviceDoors: Door[] = [
  {
    page: 'live',
    title: 'Situazione del servizio',
    detail: 'Presenze, consegne e compensi registrati',
    icon: 'Activity',
  },
  {
    page: 'pvWorkspace',
    title: 'Punto vendita',
    detail: 'Ordini, sala, prenotazioni, cassa e catalogo',
    icon: 'Store',
  },
  {
    page: 'team',
    title: 'Team',
    detail: 'Gestione delle persone, presenze e pianificazione',
    icon: 'Team',
  },
  {
    page: 'driver',
    title: 'Consegne e Driver',
    detail: 'Consegne, percorsi e compensi',
    icon: 'Driver',
  },
];

const ownShifts = 'Consulta il tuo QR, i turni e le ore registrate';

type Props = {
  work: WorkStore;
  /** The store's tools, rather than the person's own. */
  isService: boolean;
  /** Opens a page, which then leads back to `from`. */
  onOpen(page: WorkPage, from?: WorkPage): void;
  /**
   * Also called on the service form, where it leads back to 'home' rather than out of the hub.
   */
  onLeave(): void;
};

/** The hub's own page: the ways to everything that somebody works with. */
export function WorkHubHome({ work, isService, onOpen, onLeave }: Props) {
  const { busy, store, view, load } = work;
  return (
    <View style={styles.page}>
      <SectionHead
        busy={busy}
        onBack={onLeave}
        onRead={() => load(store?.id)}
        title={isService ? 'Servizio' : 'Lavoro e servizio'}
      />
      {isService ? null : <Doors doors={ownDoors} onOpen={onOpen} />}
      <WorkStoreState work={work} />
      <StoreChoice
        onChoose={(id) => {
          // Choosing a store ends the service form: whoever picks another one under “Servizio”
          // lands on their own doors, with that store's name above them.
          onOpen('home');
          load(id);
        }}
        work={work}
      />
      {store && view ? (
        <>
          <Written accessibilityRole="header" style={styles.name}>
            {store.name}
          </Written>
          {isService ? (
            <Service onOpen={onOpen} work={work} />
          ) : (
            <>
              <DoorCard
                detail={ownShifts}
                icon="Calendar"
                onPress={() => onOpen('shifts')}
                title="I miei turni"
              />
              <DoorCard
                detail="Strumenti del locale autorizzati per questo accesso"
                icon="Gestione"
                onPress={() => onOpen('service')}
                title="Servizio"
              />
            </>
          )}
        </>
      ) : null}
    </View>
  );
}

/** The store's tools for whoever runs it, and the own shifts of whoever works there. */
function Service({ work: { context, view }, onOpen }: Pick<Props, 'work' | 'onOpen'>) {
  // Somebody can run a store without having a profile among its staff; they get the tools but no
  // door to shifts of their own.
  const works = context && view && personalWork(view, context.actorId).profile;
  // The pages opened here name 'service' as the place to come back to. Without it the way back
  // would end at 'home', and the tools would have to be opened again.
  return (
    <>
      {view?.canManage ? (
        <Doors doors={serviceDoors} onOpen={(page) => onOpen(page, 'service')} />
      ) : (
        <Text
          message="Gli strumenti di servizio del personale richiedono permessi specifici. Questo collegamento non assegna autorizzazioni."
          style={prose}
        />
      )}
      {works ? (
        <DoorCard
          detail={ownShifts}
          icon="Calendar"
          onPress={() => onOpen('shifts', 'service')}
          title="Il mio turno"
        />
      ) : null}
      <Button kind="quiet" message="Chiudi servizio" onPress={() => onOpen('home')} />
    </>
  );
}

/**
 * Passes the page alone, so the way back leads to 'home' unless the caller adds another, as
 * Service does.
 */
function Doors({ doors, onOpen }: { doors: Door[]; onOpen(page: WorkPage): void }) {
  return doors.map(({ page, ...door }) => <DoorCard {...door} key={page} onPress={() => onOpen(page)} />);
}

const styles = StyleSheet.create({
  page: { gap: space.m },
  name: { color: colours.text, fontSize: font.title, fontWeight: '800' },
});
