import { filled } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { StyleSheet, View } from '#/ui/kit';
import { Button, Notice } from '#/ui/pieces';
import { space } from '#/ui/theme';
import { useShop } from './shop';

/** Why a menu didn't come, and the way to ask for it again. */
export function MenuFailure({ detail }: { detail: string }) {
  const { panel } = useShop();
  const { t } = useAppPreferences();
  const text = t('Menu non disponibile ({detail}). Il carrello è conservato.');
  return (
    <View style={styles.failure}>
      <Notice message={filled(text, { detail })} />
      <Button kind="quiet" message="Riprova menu" onPress={() => panel.host.reloadMenu()} />
    </View>
  );
}

const styles = StyleSheet.create({ failure: { gap: space.m } });
