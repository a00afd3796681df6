import { Button } from '#/ui/Button';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours, font, prose, radius, solid, space } from '#/ui/theme';
import { type ServiceTool, serviceTools } from './serviceTools';

type Props = {
  /** The quick tools that the person may use. */
  allowed: readonly string[];
  onOpen(key: string): void;
  onFinish(): void;
};

/** The tools of somebody on duty at a store. */
export function ServicePanel({ allowed, onOpen, onFinish }: Props) {
  const tools = serviceTools(allowed);
  return (
    <>
      <Text message="Servizio attivo" style={styles.active} />
      <Button icon="Close" kind="quiet" message="Termina servizio" onPress={onFinish} />
      {tools.map(({ key, ...tool }) => (
        <Tool key={key} {...tool} onPress={() => onOpen(key)} />
      ))}
      {tools.length === 0 ? (
        <View style={styles.none}>
          <Text message="Nessuno strumento disponibile" style={styles.noneTitle} />
          <Text message="Gli strumenti compaiono quando il titolare li autorizza." style={prose} />
        </View>
      ) : null}
    </>
  );
}

function Tool({ title, detail, icon, color, onPress }: Omit<ServiceTool, 'key'> & { onPress(): void }) {
  return (
    <Pressable
      accessibilityMessage={title}
      accessibilityRole="button"
      onPress={onPress}
      style={[styles.tool, solid(color)]}
    >
      <ShellIcon color="#ffffff" name={icon} size={26} />
      <View style={styles.words}>
        <Text message={title} numberOfLines={1} style={styles.toolTitle} />
        <Text message={detail} numberOfLines={2} style={styles.detail} />
      </View>
      <ShellIcon color="#ffffff" name="ChevronRight" size={18} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  active: { color: colours.good, fontSize: font.small, fontWeight: '800', textTransform: 'uppercase' },
  tool: {
    alignItems: 'center',
    borderRadius: radius.large,
    borderWidth: 1,
    flexDirection: 'row',
    gap: space.m,
    minHeight: 72,
    paddingHorizontal: space.l,
    paddingVertical: space.m,
  },
  words: { flex: 1, gap: 2 },
  toolTitle: { color: '#ffffff', fontSize: font.strong, fontWeight: '800' },
  detail: { color: '#ffffff', fontSize: font.small },
  none: { alignItems: 'center', gap: space.s, paddingVertical: space.xl },
  noneTitle: { color: colours.text, fontSize: font.strong, fontWeight: '700' },
});
