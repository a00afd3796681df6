import { useEffect, useEffectEvent, useState, useSyncExternalStore } from 'react';
import type { StyleProp, TextStyle } from 'react-native';
import type { GetToken } from '#/core/requests/exchange';
import { useAppPreferences } from '../AppPreferences';
import { Image, StyleSheet, Text, View } from '../kit';
import { avatarKey, avatarStore, markOwnAvatar, requestAvatar, setAvatarContext } from './photoCache';

type Props = {
  /** Without it nothing is fetched. */
  id?: string | null;
  name: string;
  size: number;
  /** The disc's, under the initial. */
  color?: string;
  origin?: string;
  getToken?: GetToken;
  /** An older address of the photo, shown while the member's own is not there. */
  legacyUrl?: string | null;
  ring?: string;
  textStyle?: StyleProp<TextStyle>;
  radius?: number;
  /** The id is the signed-in person's own. */
  self?: boolean;
};

/** A member as their photo, or as a disc with their initial. */
export function MemberAvatar(props: Props) {
  const { name, size, color = '#d0143c', legacyUrl, ring, textStyle, radius } = props;
  const { t } = useAppPreferences();
  const photo = usePhoto(props);
  /** What could not be drawn. */
  const [spoiled, setSpoiled] = useState<string[]>([]);
  const address = [photo, legacyUrl].find((one) => one && !spoiled.includes(one));

  const box = { borderRadius: radius ?? size / 2, height: size, width: size };
  const border = ring ? { borderColor: ring, borderWidth: 3 } : undefined;
  if (address) {
    return (
      <View style={[styles.box, box, border]}>
        <Image
          accessibilityLabel={`${t('Foto di')} ${name}`}
          accessible
          fadeDuration={0}
          onError={() => setSpoiled((others) => [...others, address])}
          source={{ uri: address }}
          style={styles.photo}
        />
      </View>
    );
  }
  return (
    <View style={[styles.box, box, border, { backgroundColor: color }]}>
      <Text style={[styles.initial, { fontSize: size * 0.42 }, textStyle]}>{initial(name)}</Text>
    </View>
  );
}

function initial(name: string): string {
  const [first = '?'] = name.trim();
  return first.toUpperCase();
}

function usePhoto({ id, self, origin, getToken }: Props) {
  const shown = () => (id ? (avatarStore.peek(avatarKey(id)) ?? null) : null);
  const photo = useSyncExternalStore(avatarStore.subscribe, shown);

  const refresh = useEffectEvent(() => {
    if (origin && getToken) setAvatarContext(origin, getToken);
    if (!id) return;
    if (self) markOwnAvatar(id);
    if (!avatarStore.isFresh(avatarKey(id))) requestAvatar(id);
  });
  // At each drawing, for a photo that has grown old or could not be fetched the last time.
  useEffect(() => refresh());
  // And at each change in the cache: what it dropped or calls stale may leave the picture as it is.
  useEffect(() => avatarStore.subscribe(() => refresh()), []);
  return photo;
}

const styles = StyleSheet.create({
  box: { alignItems: 'center', justifyContent: 'center', overflow: 'hidden' },
  photo: { height: '100%', width: '100%' },
  initial: { color: '#fff', fontWeight: '800' },
});
