import { Image, StyleSheet, View } from '#/ui/kit';
import { ShellIcon } from '#/ui/ShellIcon';
import { nb } from '../homeColours';

/** A store's picture as a disc. */
export function StorePhoto({ address, size }: { address: string | null; size: number }) {
  const disc = { borderRadius: size / 2, height: size, width: size };
  if (address) return <Image fadeDuration={0} source={{ uri: address }} style={disc} />;
  return (
    <View style={[styles.empty, disc]}>
      <ShellIcon color={nb.muted} name="Store" size={size * 0.45} />
    </View>
  );
}

const styles = StyleSheet.create({
  empty: { alignItems: 'center', backgroundColor: nb.card, justifyContent: 'center' },
});
