import { counted, filled } from '#/i18n/filled';
import { openLink } from '#/platform/links';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Button } from '#/ui/Button';
import { Figures } from '#/ui/Figures';
import { IconButton } from '#/ui/IconButton';
import { Pressable, StyleSheet, View } from '#/ui/kit';
import { Text } from '#/ui/maps/FixedText';
import { colours, font, quietGround, radius, smallPrint, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { driverEuro } from '../driverEuro';
import { kilometres } from '../earnings/driverEarnings';
import type { StoreDriver } from '../storeDrivers';
import type { ConsoleTool } from './ConsoleTools';
import { DriverAvatar } from './DriverAvatar';
import { RateEditor } from './RateEditor';
import type { DriverConsole } from './useDriverConsole';

type Props = {
  console: DriverConsole;
  driver: StoreDriver;
  /** Somebody has asked to remove them, and has to say it once more. */
  isLeaving: boolean;
  onLeaving(isLeaving: boolean): void;
  /** Opens a tool with this driver in it. */
  onShow(tool: ConsoleTool): void;
};

/** One driver of the store: what they do today, what they are owed, and what they are paid. */
export function StoreDriverCard(props: Props) {
  const { console, driver } = props;
  const figures = driver.user_id ? console.figures[driver.user_id] : undefined;
  return (
    <View style={styles.card}>
      <Head {...props} />
      {console.canManage && driver.enabled ? <Actions {...props} /> : null}
      <Figures
        figures={[
          {
            caption: 'DA PAGARE',
            value: figures ? driverEuro(figures.unpaidMinor) : '—',
            colour: colours.danger,
          },
          {
            caption: 'KM DA PAGARE',
            value: figures ? `${kilometres(figures.unpaidMeters)}${figures.more ? '+' : ''} km` : '—',
            colour: '#22d3ee',
          },
        ]}
        ground="box"
        isFixed
      />
      <View style={styles.rule} />
      <RateEditor console={console} driver={driver} />
    </View>
  );
}

const states = {
  disabled: { name: 'Disabilitato', colour: colours.danger },
  online: { name: 'Online', colour: colours.good },
  declared: { name: 'Online (posizione non aggiornata)', colour: colours.good },
  offline: { name: 'Offline', colour: '#94a3b8' },
};

function stateOf({ enabled, user_id }: StoreDriver, { live, roster }: DriverConsole) {
  if (!enabled) return states.disabled;
  if (user_id && live?.[user_id]?.effectiveOnline) return states.online;
  return user_id && roster[user_id]?.declaredOnline ? states.declared : states.offline;
}

function Head({ console, driver, onShow }: Props) {
  const { t } = useAppPreferences();
  const { user_id: userId, display_name: name } = driver;
  const { canManage, figures, roster } = console;
  const state = stateOf(driver, console);
  const day = userId ? figures[userId] : undefined;
  const facts = day
    ? [
        counted(t, '{count} consegne oggi', day.todayDeliveries),
        filled(t('{km} km A/R'), { km: kilometres(day.todayMeters) }),
      ]
    : [];
  const isWay = canManage && Boolean(userId);
  return (
    <Pressable
      accessibilityLabel={isWay ? filled(t('Apri situazione pagamenti di {name}'), { name }) : undefined}
      accessibilityRole={isWay ? 'button' : undefined}
      accessibilityValue={isWay ? { text: [t(state.name), ...facts].join(', ') } : undefined}
      disabled={!isWay}
      onPress={() => onShow('payments')}
      style={styles.head}
    >
      <DriverAvatar
        isOnline={state === states.online || state === states.declared}
        vehicle={userId ? roster[userId]?.vehicleType : null}
      />
      <View style={styles.words}>
        <Written maxFontSizeMultiplier={1} numberOfLines={1} style={styles.name}>
          {name}
        </Written>
        <Text message={state.name} style={[styles.state, { color: state.colour }]} />
        <Written maxFontSizeMultiplier={1} style={smallPrint}>
          {facts.join(' • ')}
        </Written>
      </View>
    </Pressable>
  );
}

function Actions({ console, driver, isLeaving, onLeaving, onShow }: Props) {
  const { t } = useAppPreferences();
  const { user_id: userId, display_name: name, member_id } = driver;
  const phone = userId && console.phones[userId]?.phone?.replace(/[^+\d]/g, '');
  const call = () =>
    openLink(`tel:${phone}`).catch(() => console.say('Impossibile avviare la chiamata.', member_id));
  return (
    <View style={styles.actions}>
      {phone ? (
        <IconButton
          icon="Phone"
          onPress={() => void call()}
          spoken={filled(t('Chiama {name}'), { name })}
          style={styles.action}
        />
      ) : null}
      {userId ? (
        <IconButton
          icon="Chat"
          onPress={() => onShow('chat')}
          spoken={filled(t('Scrivi a {name}'), { name })}
          style={styles.action}
        />
      ) : null}
      {isLeaving ? (
        <RemovalQuestion
          onNo={() => onLeaving(false)}
          onYes={() => {
            onLeaving(false);
            console.disable(driver);
          }}
        />
      ) : (
        <IconButton
          colour={colours.danger}
          icon="Trash"
          message="Rimuovi driver"
          onPress={() => onLeaving(true)}
          style={styles.action}
        />
      )}
    </View>
  );
}

function RemovalQuestion({ onYes, onNo }: { onYes(): void; onNo(): void }) {
  return (
    <>
      <Button kind="danger" message="Conferma" onPress={onYes} />
      <Button kind="quiet" message="Annulla" onPress={onNo} />
    </>
  );
}

const styles = StyleSheet.create({
  card: { backgroundColor: colours.card, borderRadius: radius.large, gap: space.m, padding: space.m },
  head: { alignItems: 'center', flexDirection: 'row', gap: space.m },
  words: { flex: 1, gap: 2 },
  name: { color: colours.text, fontSize: font.strong, fontWeight: '800' },
  state: { fontSize: font.small, fontWeight: '700' },
  actions: { alignItems: 'center', flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  action: { ...quietGround, borderRadius: radius.small },
  rule: { backgroundColor: colours.groove, height: 1 },
});
