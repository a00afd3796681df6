import { counted } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Card } from '#/ui/Card';
import { InSight } from '#/ui/InSight';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { SearchField } from '#/ui/SearchField';
import { TextLink } from '#/ui/TextLink';
import { colours, font, prose, quietGround, radius, smallPrint, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import type { GenealogyNode } from './genealogy';
import type { Genealogy } from './useGenealogy';

/** Finds a member, and shows who stands between them and the root. */
export function PathSearch({ genealogy }: { genealogy: Genealogy }) {
  const { text, setText, found, isSearching, isTracing, trace, traced, path, closePath } = genealogy;
  return (
    <Card title="Cerca e traccia percorso">
      <SearchField
        busy={isSearching}
        label="Cerca Player"
        maxLength={80}
        onChange={setText}
        placeholder="Cerca per nome o email…"
        text={text}
      />
      {found?.length === 0 ? <Text message="Nessun Player trovato." style={prose} /> : null}
      {found?.map((member) => (
        <Pressable
          accessibilityRole="button"
          accessibilityState={{ disabled: isTracing }}
          disabled={isTracing}
          key={member.memberId}
          onPress={() => trace(member.memberId)}
          style={styles.found}
        >
          <View style={styles.words}>
            <Written style={styles.name}>{member.name}</Written>
            <Written style={smallPrint}>{member.email}</Written>
          </View>
          <Text message={isTracing ? 'Ricostruzione…' : 'Traccia'} style={styles.trace} />
        </Pressable>
      ))}
      {path?.[0] ? <Path key={traced} onClose={closePath} path={path} /> : null}
    </Card>
  );
}

function Path({ path, onClose }: { path: GenealogyNode[]; onClose(): void }) {
  const { t } = useAppPreferences();
  const depth = counted(t, 'Profondità: {count} livelli', Math.max(0, path.length - 1));
  return (
    <InSight>
      <Text
        accessibilityRole="header"
        message="Percorso di {name}"
        style={styles.title}
        values={{ name: path[0]?.name ?? '' }}
      />
      {path.map(({ memberId, name, isAdmin, email }, place) => (
        <Text key={memberId} style={styles.name}>
          <Written>{`${place + 1}. ${name}${isAdmin ? ' · Admin' : ''} `}</Written>
          <Written style={styles.email}>{email}</Written>
        </Text>
      ))}
      <Written style={prose}>{depth}</Written>
      <TextLink message="Chiudi percorso" onPress={onClose} />
    </InSight>
  );
}

const styles = StyleSheet.create({
  found: {
    alignItems: 'center',
    ...quietGround,
    borderRadius: radius.small,
    flexDirection: 'row',
    gap: space.s,
    minHeight: 52,
    padding: space.m,
  },
  words: { flex: 1 },
  name: { color: colours.text, fontSize: font.body, fontWeight: '600' },
  email: { ...smallPrint, fontWeight: '400' },
  trace: { color: colours.accentText, fontSize: font.small, fontWeight: '700' },
  title: { color: colours.text, fontSize: font.strong, fontWeight: '700' },
});
