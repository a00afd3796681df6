import { StyleSheet, View } from '#/ui/kit';
import { ShellIcon } from '#/ui/ShellIcon';
import { nb } from '../homeColours';
import { Picture } from '../Picture';

/** A store's picture as a disc. */
export function StorePhoto({ address, size }: { address: string | null; size: number }) {
  const disc = { borderRadius: size / 2, height: size, width: size };
  return (
    <Picture address={address} style={disc}>
      <View style={[styles.empty, disc]}>
        <ShellIcon color={nb.muted} name="Store" size={size * 0.45} />
      </View>
    </Picture>
  );
}

const styles = StyleSheet.create({
  empty: { alignItems: 'center', backgroundColor: nb.card, justifyContent: 'center' },
});
