import { Button } from '#/ui/Button';
import { Card } from '#/ui/Card';
import { StyleSheet, View } from '#/ui/kit';
import { backLevel } from '#/ui/NativeBack';
import { Notice } from '#/ui/Notice';
import { space } from '#/ui/theme';
import { useUnsaved } from '#/ui/useUnsaved';
import { DiscountInputs } from './DiscountInputs';
import type { PromotionStore } from './promotions';
import { SponsorshipInputs } from './SponsorshipInputs';
import type { PromotionDraft, Promotions } from './usePromotions';

type Props = { draft: PromotionDraft; stores: PromotionStore[]; promotions: Promotions };

/** A promotion as it is written or changed. */
export function PromotionEditor({ draft, stores, promotions }: Props) {
  const { busy, fault, write, save, cancel } = promotions;
  useUnsaved(draft.form, backLevel.detail, !busy);
  return (
    <Card title={titleOf(draft)}>
      {draft.kind === 'discount' ? (
        <DiscountInputs
          form={draft.form}
          onChange={(change) => write({ ...draft, form: { ...draft.form, ...change } })}
          stores={stores}
        />
      ) : (
        <SponsorshipInputs
          form={draft.form}
          onChange={(change) => write({ ...draft, form: { ...draft.form, ...change } })}
          stores={stores}
        />
      )}
      <Notice message={fault} />
      <View style={styles.buttons}>
        <View style={styles.button}>
          <Button disabled={busy} kind="quiet" message="Annulla" onPress={cancel} />
        </View>
        <View style={styles.button}>
          <Button disabled={busy} message={busy ? 'Salvataggio…' : 'Salva'} onPress={save} />
        </View>
      </View>
    </Card>
  );
}

function titleOf({ kind, id }: PromotionDraft): string {
  if (kind === 'discount') return id ? 'Modifica codice sconto' : 'Nuovo codice sconto';
  return id ? 'Modifica sponsorizzazione' : 'Nuova sponsorizzazione';
}

const styles = StyleSheet.create({
  buttons: { flexDirection: 'row', gap: space.s },
  button: { flex: 1 },
});
