import type { Reading } from '#/core/screen/useReading';
import { counted } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { IconButton } from '#/ui/IconButton';
import { StyleSheet, Text, View } from '#/ui/kit';
import { useLeaving } from '#/ui/NativeBack';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours, font, radius, smallPrint, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { type AdminTool, adminCatalog, areaLabels } from './catalogue';
import type { AdminOverview } from './overview';

type Props = {
  /** The tool that is open; the first one as long as nobody was let in. */
  tool?: AdminTool;
  overview?: Pick<Reading<AdminOverview>, 'value' | 'failure'>;
  onClose(): void;
};

export function CentreHead({ tool = adminCatalog[0] as AdminTool, overview, onClose }: Props) {
  const { t } = useAppPreferences();
  const leaving = useLeaving();
  const leave = () => leaving(onClose);
  const place = `${t(areaLabels[tool.area])} · ${t(tool.title)}`;
  return (
    <View style={styles.head}>
      <IconButton icon="ChevronLeft" message="Indietro" onPress={leave} size={24} style={styles.back} />
      <View style={styles.logo}>
        <ShellIcon color="#ffffff" name="Shield" />
      </View>
      <View style={styles.names}>
        <Text accessibilityRole="header" message="Centro di controllo" style={styles.title} />
        <Written style={smallPrint}>{place}</Written>
        {overview ? <Standing {...overview} /> : null}
      </View>
    </View>
  );
}

/** How urgent it is, in a word; nothing when that could not be read. */
function Standing({ value, failure }: NonNullable<Props['overview']>) {
  const { t } = useAppPreferences();
  if (!value && failure) return null;
  const urgent = value?.highPriorityAreas ?? 0;
  const standing = urgent > 0 ? counted(t, '{count} priorità alte', urgent) : t('Sistema sotto controllo');
  const look = value ? (urgent > 0 ? styles.urgent : styles.calm) : undefined;
  return <Written style={[styles.pill, look]}>{value ? standing : t('Caricamento…')}</Written>;
}

const styles = StyleSheet.create({
  head: { alignItems: 'center', flexDirection: 'row', gap: space.s },
  back: { marginLeft: -space.m },
  logo: {
    alignItems: 'center',
    backgroundColor: colours.accent,
    borderRadius: radius.medium,
    height: 44,
    justifyContent: 'center',
    width: 44,
  },
  names: { alignItems: 'flex-start', flex: 1, gap: 2 },
  title: { color: colours.text, fontSize: font.title, fontWeight: '800' },
  pill: {
    backgroundColor: colours.raised,
    borderRadius: radius.small,
    color: colours.muted,
    fontSize: font.small,
    fontWeight: '700',
    overflow: 'hidden',
    paddingHorizontal: space.s,
    paddingVertical: 2,
  },
  urgent: { backgroundColor: colours.accentGround, color: colours.danger },
  calm: { backgroundColor: colours.goodGround, color: colours.good },
});
