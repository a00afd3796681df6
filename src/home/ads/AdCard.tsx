import { Filling } from '#/platform/filling';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Button } from '#/ui/Button';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { nb } from '../homeColours';
import { Picture } from '../Picture';
import { AdWords } from './AdWords';
import { AD_DURATION_MS, type AdInteraction, type HomeAd } from './ads';

type Props = {
  ad: HomeAd;
  /** All of them. */
  ads: readonly HomeAd[];
  running: boolean;
  /** What went wrong; "" for nothing. */
  message: string;
  onAct(ad: HomeAd, type: AdInteraction, on?: boolean): void;
  onOpenStore(store: string): void;
  onComments(ad: HomeAd): void;
  onShare(ad: HomeAd): void;
  onHide(ad: HomeAd): void;
};

export function AdCard(props: Props) {
  const { ad, ads, running, message, onAct, onOpenStore, onComments, onShare } = props;
  const { mediaUrl, contentType, likes, comments, shares, liked, saved } = ad;

  function open() {
    onAct(ad, 'click');
    onOpenStore(ad.storeId);
  }

  return (
    <View style={styles.card}>
      <View style={styles.time}>
        <Filling duration={AD_DURATION_MS} key={ads.length} running={running} style={styles.passed} />
      </View>
      <StoreRow ad={ad} onHide={props.onHide} onOpen={open} />
      <View style={styles.picture}>
        <Picture address={contentType === 'image' ? mediaUrl : null} style={styles.image}>
          <ShellIcon color={nb.muted} name="Megaphone" size={56} />
        </Picture>
      </View>
      <AdWords ad={ad} ads={ads} />
      <View style={styles.actions}>
        <Action
          count={likes}
          icon="Heart"
          label={liked ? 'Togli mi piace' : 'Mi piace'}
          on={liked}
          onPress={() => onAct(ad, 'like', !liked)}
        />
        <Action count={comments} icon="MessageCircle" label="Commenti" onPress={() => onComments(ad)} />
        <Action count={shares} icon="Share" label="Condividi" onPress={() => onShare(ad)} />
        <Action
          icon="Bookmark"
          label={saved ? 'Rimuovi dai salvati' : 'Salva'}
          on={saved}
          onPress={() => onAct(ad, 'save', !saved)}
        />
      </View>
      <Button message="Vai al Menu" onPress={open} />
      {message ? <Text accessibilityRole="alert" message={message} style={styles.message} /> : null}
    </View>
  );
}

type StoreProps = Pick<Props, 'ad' | 'onHide'> & { onOpen(): void };

function StoreRow({ ad, onOpen, onHide }: StoreProps) {
  const { storeName, logoUrl, isNew } = ad;
  const { t } = useAppPreferences();
  return (
    <View style={styles.row}>
      <Pressable
        accessibilityLabel={`${t('Apri')} ${storeName}`}
        accessibilityRole="button"
        onPress={onOpen}
        style={styles.store}
      >
        <Picture address={logoUrl} style={styles.logo}>
          <View style={[styles.logo, styles.initial]}>
            <Text style={styles.letter}>{[...storeName][0]?.toUpperCase()}</Text>
          </View>
        </Picture>
        <View style={styles.names}>
          <Written numberOfLines={1} style={styles.name}>
            {storeName}
          </Written>
          <Text message={isNew ? 'Nuovo' : 'Sponsorizzato'} style={styles.kind} />
        </View>
      </Pressable>
      <Pressable
        accessibilityMessage="Non mi interessa"
        accessibilityRole="button"
        onPress={() => onHide(ad)}
        style={styles.hide}
      >
        <ShellIcon color={nb.muted} name="Close" size={20} />
      </Pressable>
    </View>
  );
}

type ActionProps = { icon: string; label: string; count?: number; on?: boolean; onPress(): void };

function Action({ icon, label, count, on = false, onPress }: ActionProps) {
  return (
    <Pressable
      accessibilityMessage={label}
      accessibilityRole="button"
      accessibilityState={{ selected: on }}
      onPress={onPress}
      style={styles.action}
    >
      <ShellIcon color={on ? nb.primary : nb.muted} name={icon} size={22} />
      {count === undefined ? null : <Text style={styles.count}>{`${count}`}</Text>}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  card: {
    backgroundColor: nb.card,
    borderColor: nb.border,
    borderRadius: 18,
    borderWidth: 1,
    gap: 10,
    overflow: 'hidden',
    padding: 12,
    paddingTop: 0,
  },
  time: { backgroundColor: nb.border, height: 3, marginHorizontal: -12 },
  passed: { backgroundColor: nb.primary, height: '100%', width: '100%' },
  row: { alignItems: 'center', flexDirection: 'row', gap: 4 },
  store: { alignItems: 'center', flex: 1, flexDirection: 'row', gap: 10, minHeight: 44 },
  logo: { borderRadius: 20, height: 40, width: 40 },
  initial: { alignItems: 'center', backgroundColor: nb.primary, justifyContent: 'center' },
  letter: { color: '#fff', fontSize: 17, fontWeight: '800' },
  names: { flex: 1 },
  name: { color: nb.fg, fontSize: 15, fontWeight: '800' },
  kind: { color: nb.muted, fontSize: 12 },
  hide: { alignItems: 'center', height: 44, justifyContent: 'center', marginRight: -8, width: 44 },
  picture: {
    alignItems: 'center',
    aspectRatio: 1,
    backgroundColor: '#11141a',
    borderRadius: 12,
    justifyContent: 'center',
    overflow: 'hidden',
  },
  image: { height: '100%', width: '100%' },
  actions: { flexDirection: 'row', justifyContent: 'space-between' },
  action: {
    alignItems: 'center',
    flexDirection: 'row',
    gap: 6,
    justifyContent: 'center',
    minHeight: 44,
    minWidth: 44,
  },
  count: { color: nb.muted, fontSize: 14, fontVariant: ['tabular-nums'], fontWeight: '600' },
  message: { color: colours.danger, fontSize: 13, lineHeight: 18 },
});
