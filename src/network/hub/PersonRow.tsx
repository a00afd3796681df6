import { filled } from '#/i18n/filled';
import type { NetworkPerson } from '#/member/networkFormat';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { colours, font, quietGround, radius, smallPrint, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { networkStatus } from '../networkStatus';

type Props = {
  person: NetworkPerson;
  /** An Italian text, with `values` in its places. */
  note?: string;
  values?: Record<string, string | number>;
};

/** Somebody's name, and how they stand. */
export function PersonRow({ person: { name, status }, note, values }: Props) {
  return (
    <View style={styles.row}>
      <Written numberOfLines={1} style={styles.name}>
        {name}
      </Written>
      <Text style={smallPrint}>
        <Text message={networkStatus[status]} />
        {note ? (
          <>
            {' · '}
            <Text message={note} values={values} />
          </>
        ) : null}
      </Text>
    </View>
  );
}

/** Leads to the person's detail. */
export function PersonButton({ onPress, ...row }: Props & { onPress(id: string): void }) {
  const { t } = useAppPreferences();
  const { id, name, status } = row.person;
  const note = row.note && filled(t(row.note), row.values ?? {});
  return (
    <Pressable
      accessibilityLabel={`${t('Apri')} ${name}`}
      accessibilityRole="button"
      accessibilityValue={{ text: [t(networkStatus[status]), note].filter(Boolean).join(', ') }}
      onPress={() => onPress(id)}
      style={styles.button}
    >
      <PersonRow {...row} />
      <Text message="Apri persona →" style={styles.link} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  row: { flexShrink: 1, gap: 2 },
  name: { color: colours.text, fontSize: font.body, fontWeight: '700' },
  button: {
    alignItems: 'center',
    ...quietGround,
    borderRadius: radius.medium,
    flexDirection: 'row',
    gap: space.s,
    justifyContent: 'space-between',
    minHeight: 56,
    paddingHorizontal: space.m,
    paddingVertical: space.s,
  },
  link: { color: colours.accentText, flexShrink: 0, fontSize: font.small, fontWeight: '700' },
});
