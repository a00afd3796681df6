import { filled } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Failure } from '#/ui/Notice';
import { useShop } from './useShop';

/** Why a menu didn't come, and the way to ask for it again. */
export function MenuFailure({ detail }: { detail: string }) {
  const { panel } = useShop();
  const { t } = useAppPreferences();
  const text = t('Menu non disponibile ({detail}). Il carrello è conservato.');
  return (
    <Failure
      message={filled(text, { detail })}
      onRetry={() => panel.host.reloadMenu()}
      retryMessage="Riprova menu"
    />
  );
}
