/*
 * Draws the photo part of a product form: the current image, a button to pick a photo, a field for
 * an image address and a button that takes the image away. It keeps no state of its own. What it
 * shows comes from the photo object, and presses and typing go back to that object's choose,
 * typeAddress and remove. Two flags, for locking and for photo uploads, decide which controls
 * answer.
 */
import { isHttpsUrl } from '#/core/requests/httpsUrl';
import { CatalogProductImage } from '#/shop/look/photos';
import type { CatalogItem } from '#/shop/service/pricing';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Field } from '#/ui/Field';
import { Image, StyleSheet, Text, View } from '#/ui/kit';
import { colours, font, radius, smallPrint, space } from '#/ui/theme';
import { CatalogButton } from './CatalogButton';
import type { ProductPhoto } from './useProductPhoto';

/**
 * The item matters only for a stored image: without it nothing is drawn, even when showsStored is
 * true.
 */
type Props = { item?: CatalogItem; photo: ProductPhoto; imagesEnabled: boolean; locked: boolean };

export function PhotoFields({ item, photo, imagesEnabled, locked }: Props) {
  // A preview equal to the address is drawn only once it passes isHttpsUrl, so a half-typed "htt"
  // loads nothing. A preview that differs from the address is drawn without that check.
  const { address, preparing, preview, showsStored, isStored } = photo;
  const { t } = useAppPreferences();
  // With uploads off, a stored image can be neither removed nor replaced by an address, but an
  // address may still be typed for a product without one.
  const isClosed = locked || (isStored && !imagesEnabled);
  return (
    <View style={styles.fields}>
      <Text message="Immagine" style={styles.label} />
      {showsStored && item ? <CatalogProductImage item={item} style={styles.photo} variant="full" /> : null}
      {!showsStored && preview && (preview !== address || isHttpsUrl(preview)) ? (
        <Image
          accessibilityLabel={t('Anteprima immagine prodotto')}
          accessible
          source={{ uri: preview }}
          style={styles.photo}
        />
      ) : null}
      {imagesEnabled ? (
        <CatalogButton
          disabled={locked}
          label={
            preparing ? 'Preparazione foto…' : preview || showsStored ? 'Sostituisci foto' : 'Scegli foto'
          }
          onPress={() => void photo.choose()}
        />
      ) : (
        <Text message="Il caricamento foto non è attivo per questo negozio." style={smallPrint} />
      )}
      <Field
        accessibilityMessage="Indirizzo immagine prodotto"
        autoCapitalize="none"
        editable={!isClosed}
        keyboardType="url"
        maxLength={5000}
        onChangeText={photo.typeAddress}
        placeholder="https://"
        value={address ?? ''}
      />
      {preview || showsStored ? (
        <CatalogButton disabled={isClosed} label="Rimuovi immagine" onPress={photo.remove} />
      ) : null}
      <Text
        message="La foto viene inviata solo quando salvi il prodotto. Puoi anche usare un’immagine HTTPS esistente. La generazione AI non è disponibile."
        style={smallPrint}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  fields: { gap: space.s },
  label: { color: colours.text, fontSize: font.strong, fontWeight: '700' },
  photo: { borderRadius: radius.medium, height: 190, width: '100%' },
});
