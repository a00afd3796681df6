import { IconButton } from '#/ui/IconButton';
import { StyleSheet, Text, View } from '#/ui/kit';
import { colours, font, radius, space } from '#/ui/theme';
import { linkSource } from './trackedLinks';
import type { Links } from './useLinks';

const shownLinks = 5;

/** The links made last on this phone, the newest first. */
export function SavedLinks({ links: { saved, copied, copyLink } }: { links: Links }) {
  if (saved.length === 0) return null;
  // The same link may stand there twice: its place tells the rows apart.
  const rows = saved.map((link, place) => ({ link, mark: `link ${place}` }));
  return (
    <View style={styles.list}>
      <Text message="Link Generati" style={styles.label} />
      {rows
        .slice(-shownLinks)
        .reverse()
        .map(({ link, mark }) => (
          <SavedLink isCopied={copied === mark} key={mark} link={link} onCopy={() => copyLink(link, mark)} />
        ))}
    </View>
  );
}

function SavedLink({ link, isCopied, onCopy }: { link: string; isCopied: boolean; onCopy(): void }) {
  const source = linkSource(link);
  return (
    <View style={styles.row}>
      <Text numberOfLines={1} style={styles.link}>
        {link}
      </Text>
      {source ? (
        <View style={styles.badge}>
          <Text numberOfLines={1} style={styles.source}>
            {source}
          </Text>
        </View>
      ) : null}
      <IconButton
        colour={isCopied ? colours.good : colours.text}
        icon={isCopied ? 'Check' : 'Copy'}
        message="Copia Link"
        onPress={onCopy}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  list: { gap: space.s },
  label: { color: colours.text, fontSize: font.body, fontWeight: '700' },
  row: {
    alignItems: 'center',
    backgroundColor: colours.raised,
    borderRadius: radius.medium,
    flexDirection: 'row',
    gap: space.s,
    paddingLeft: space.m,
  },
  link: { color: colours.text, flex: 1, fontFamily: 'monospace', fontSize: font.small },
  badge: {
    backgroundColor: colours.infoGround,
    borderRadius: radius.round,
    maxWidth: 96,
    paddingHorizontal: space.s,
    paddingVertical: 2,
  },
  source: { color: colours.info, fontSize: font.tiny, fontWeight: '700' },
});
