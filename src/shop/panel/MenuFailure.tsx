import { StyleSheet, View } from '#/ui/kit';
import { Button, Notice } from '#/ui/pieces';
import { space } from '#/ui/theme';
import { useShop } from './shop';

/** Why a menu didn't come, and the way to ask for it again. */
export function MenuFailure({ detail }: { detail: string }) {
  const { panel } = useShop();
  return (
    <View style={styles.failure}>
      <Notice message={`Menu non disponibile (${detail}). Il carrello è conservato.`} />
      <Button kind="quiet" message="Riprova menu" onPress={() => panel.host.reloadMenu()} />
    </View>
  );
}

const styles = StyleSheet.create({ failure: { gap: space.m } });
