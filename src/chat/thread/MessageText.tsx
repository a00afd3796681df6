import { openLink } from '#/platform/links';
import { showToast } from '#/platform/toast';
import { useAppPreferences } from '#/ui/AppPreferences';
import { StyleSheet, Text } from '#/ui/kit';
import { colours, font } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { type LinkPart, linkParts } from '../linkParts';

type Props = {
  text: string;
  mine: boolean;
  selectable: boolean;
  /** What a long press on the message does, also on a link in it. */
  onLongPress?(): void;
};

/** What somebody wrote, with its links. */
export function MessageText({ text, selectable, ...link }: Props) {
  const parts = linkParts(text);
  return (
    <Text selectable={selectable} style={[styles.text, link.mine && styles.mine]}>
      {/* biome-ignore lint/complexity/noUselessFragments: the kit would translate what a person wrote */}
      <>
        {parts.map((part, place) =>
          // biome-ignore lint/suspicious/noArrayIndexKey: the parts of a text stay in their places
          part.url ? <Link key={place} part={part} {...link} /> : part.text,
        )}
      </>
    </Text>
  );
}

type LinkProps = Pick<Props, 'mine' | 'onLongPress'> & { part: LinkPart };

function Link({ part: { text, url = '' }, mine, onLongPress }: LinkProps) {
  const { t } = useAppPreferences();
  const open = () => openLink(url).catch(() => showToast(t('Impossibile aprire il link.')));
  return (
    <Written
      accessibilityHint={t('Apre il link nel browser')}
      accessibilityRole="link"
      onLongPress={onLongPress}
      onPress={() => void open()}
      style={[styles.link, mine && styles.mineLink]}
    >
      {text}
    </Written>
  );
}

const styles = StyleSheet.create({
  text: { color: colours.text, fontSize: font.body, lineHeight: 21 },
  mine: { color: '#fff' },
  link: { color: '#7dd3fc', textDecorationLine: 'underline' },
  mineLink: { color: '#fff', fontWeight: '700' },
});
