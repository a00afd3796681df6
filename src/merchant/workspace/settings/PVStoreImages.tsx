import type { GetToken } from '#/core/requests/exchange';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Button } from '#/ui/Button';
import { Card } from '#/ui/Card';
import { Image, StyleSheet, Text, View } from '#/ui/kit';
import { Spinner } from '#/ui/Spinner';
import { colours, font, prose, radius, smallPrint, space } from '#/ui/theme';
import { RetryLine } from './RetryLine';
import type { StoreImageKind, StoreImages } from './storeImages';
import { useStoreImages } from './useStoreImages';

type Props = { origin: string; getToken: GetToken; actorId: string; storeId: string };

/** The store's logo and cover, for its owner to change. */
export function PVStoreImages(store: Props) {
  const { images, canEdit, busy, error, load, choose, remove } = useStoreImages(store);
  const row = { canEdit, onChoose: choose, onRemove: remove };
  return (
    <Card title="Logo e copertina">
      <Text
        message="Li vedono i clienti nelle storie, nella Home, sulla mappa e nella scheda del negozio."
        style={prose}
      />
      {images ? (
        <>
          <Picture {...row} kind="logo" label="Logo" url={images.logoUrl} />
          <Picture {...row} kind="cover" label="Copertina" url={images.coverUrl} />
          <Closed images={images} />
        </>
      ) : null}
      {busy ? <Spinner accessibilityMessage="Caricamento" /> : null}
      <RetryLine message={error} onPress={load} />
    </Card>
  );
}

function Closed({ images: { canEdit, enabled } }: { images: StoreImages }) {
  if (enabled && canEdit) return null;
  return (
    <Text
      message={
        enabled
          ? 'Puoi vedere logo e copertina; li cambia il titolare del punto vendita.'
          : 'Il caricamento di logo e copertina non è ancora attivo su questo servizio.'
      }
      style={smallPrint}
    />
  );
}

type PictureProps = {
  kind: StoreImageKind;
  label: string;
  url: string | null;
  canEdit: boolean;
  onChoose(kind: StoreImageKind): void;
  onRemove(kind: StoreImageKind): void;
};

function Picture({ kind, label, url, canEdit, onChoose, onRemove }: PictureProps) {
  const { t } = useAppPreferences();
  const name = t(label).toLowerCase();
  const change = url ? 'Cambia' : 'Aggiungi';
  return (
    <View style={styles.row}>
      <View style={styles.picture}>
        {url ? (
          <Image accessibilityLabel={t(label)} source={{ uri: url }} style={styles[kind]} />
        ) : (
          <View style={[styles[kind], styles.empty]}>
            <Text message="Nessuna immagine" style={styles.emptyText} />
          </View>
        )}
      </View>
      <View style={styles.side}>
        <Text message={label} style={styles.label} />
        <Button
          accessibilityLabel={`${t(change)} ${name}`}
          disabled={!canEdit}
          kind="quiet"
          message={change}
          onPress={() => onChoose(kind)}
        />
        {url ? (
          <Button
            accessibilityLabel={`${t('Rimuovi')} ${name}`}
            disabled={!canEdit}
            kind="quiet"
            message="Rimuovi"
            onPress={() => onRemove(kind)}
          />
        ) : null}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { alignItems: 'center', flexDirection: 'row', gap: space.l },
  /** As wide as the cover, so that the buttons beside both stand in one column. */
  picture: { alignItems: 'center', width: 128 },
  logo: { borderRadius: 36, height: 72, width: 72 },
  cover: { borderRadius: radius.small, height: 72, width: 128 },
  empty: {
    alignItems: 'center',
    borderColor: colours.line,
    borderStyle: 'dashed',
    borderWidth: 1,
    justifyContent: 'center',
  },
  emptyText: { color: colours.muted, fontSize: font.tiny, textAlign: 'center' },
  side: { flex: 1, gap: space.s },
  label: { color: colours.text, fontSize: font.body, fontWeight: '700' },
});
