import { useAppPreferences } from '#/ui/AppPreferences';
import { inkOn } from '#/ui/inkOn';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours, font, radius, smallPrint, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { adminAreaMeta, areaLabels, searchAdminTools } from './catalogue';

type Props = {
  text: string;
  onSelect(id: string): void;
  onPlayerSearch(text: string): void;
  onPvSearch(text: string): void;
};

/** The tools that the words name, and the ways to look for them among members and stores. */
export function SearchHits({ text, onSelect, onPlayerSearch, onPvSearch }: Props) {
  const { t } = useAppPreferences();
  const tools = searchAdminTools(text, t);
  return (
    <View style={styles.hits}>
      {tools.length > 0 ? <Text message="Strumenti" style={styles.caption} /> : null}
      {tools.map(({ id, area, title, detail }) => (
        <Hit
          colour={adminAreaMeta[area].colour}
          detail={`${t(areaLabels[area])} · ${t(detail)}`}
          icon={adminAreaMeta[area].icon}
          key={id}
          onPress={() => onSelect(id)}
          title={title}
        />
      ))}
      <Text message="Player" style={styles.caption} />
      <Hit
        colour={adminAreaMeta.players.colour}
        detail={t('Nome o ID membro in Schede Player')}
        icon="User"
        onPress={() => onPlayerSearch(text)}
        text={text}
        title="Cerca «{text}» nei Player"
      />
      <Text message="Punti vendita" style={styles.caption} />
      <Hit
        colour={adminAreaMeta.pv.colour}
        detail={t('Nome, proprietario o email in Gestione PV')}
        icon="Store"
        onPress={() => onPvSearch(text)}
        text={text}
        title="Cerca «{text}» nei punti vendita"
      />
    </View>
  );
}

type HitProps = {
  icon: string;
  colour: string;
  title: string;
  text?: string;
  detail: string;
  onPress(): void;
};

function Hit({ icon, colour, title, text = '', detail, onPress }: HitProps) {
  return (
    <Pressable accessibilityRole="button" onPress={onPress} style={styles.hit}>
      <View style={[styles.icon, { backgroundColor: colour }]}>
        <ShellIcon color={inkOn(colour)} name={icon} size={18} />
      </View>
      <View style={styles.words}>
        <Text message={title} style={styles.title} values={{ text }} />
        <Written numberOfLines={1} style={smallPrint}>
          {detail}
        </Written>
      </View>
      <ShellIcon color={colours.muted} name="ChevronRight" size={18} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  hits: { backgroundColor: colours.card, borderRadius: radius.large, gap: space.xs, padding: space.m },
  caption: { color: colours.muted, fontSize: font.tiny, fontWeight: '700', marginTop: space.xs },
  hit: { alignItems: 'center', flexDirection: 'row', gap: space.m, minHeight: 52 },
  icon: { alignItems: 'center', borderRadius: radius.small, height: 36, justifyContent: 'center', width: 36 },
  words: { flex: 1 },
  title: { color: colours.text, fontSize: font.body, fontWeight: '700' },
});
