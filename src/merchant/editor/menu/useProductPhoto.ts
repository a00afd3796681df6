import { useEffect, useRef, useState } from 'react';
import { jpegUri } from '#/core/pictures/jpeg';
import type { CatalogItem } from '#/shop/service/pricing';
import type { WithProduct } from './catalogCommand';
import { discardCatalogPhoto, type PickedPhoto, pickCatalogPhoto } from './catalogPhoto';
import type { CatalogPhoto } from './catalogue';
import { productFields } from './productFields';

type Options = {
  item?: CatalogItem;
  /** What the form held before, when that was not saved. */
  unsaved?: WithProduct;
  imagesEnabled: boolean;
  busy: boolean;
  onFailed(isFailed: boolean): void;
};

/** The photo of a product in its form: the stored one, one just chosen, an address of older products, or none. */
export function useProductPhoto({ item, unsaved, imagesEnabled, busy, onFailed }: Options) {
  const isStored = Boolean(item?.image_id);
  const [address, setAddress] = useState((unsaved?.product ?? productFields(item)).imageUrl);
  const [picked, setPicked] = useState(() => shownPhoto(unsaved?.photo));
  const [isRemoved, setRemoved] = useState(unsaved?.photo === null);
  const [preparing, setPreparing] = useState(false);
  /** The file that must not stay behind. */
  const file = useRef<PickedPhoto | null>(null);
  /** Which choosing counts: what an earlier one brings goes at once. */
  const turn = useRef(0);
  const isPicking = useRef(false);
  const locked = busy || preparing;

  function hold(photo: PickedPhoto | null) {
    void discardCatalogPhoto(file.current);
    file.current = photo;
    setPicked(photo);
  }

  useEffect(
    () => () => {
      turn.current += 1;
      void discardCatalogPhoto(file.current);
    },
    [],
  );

  async function choose() {
    if (!imagesEnabled || locked || isPicking.current) return;
    turn.current += 1;
    const mine = turn.current;
    isPicking.current = true;
    setPreparing(true);
    onFailed(false);
    const photo = await pickCatalogPhoto().catch(() => undefined);
    isPicking.current = false;
    if (mine !== turn.current) return void discardCatalogPhoto(photo);
    setPreparing(false);
    if (photo) {
      hold(photo);
      setAddress(null);
    } else if (photo === undefined) onFailed(true);
  }

  function typeAddress(text: string) {
    if (locked || (isStored && !imagesEnabled)) return;
    hold(null);
    setRemoved(isStored && text === '');
    setAddress(text || null);
  }

  function remove() {
    turn.current += 1;
    hold(null);
    setRemoved(isStored);
    setAddress(null);
  }

  /** What the change says of the photo: nothing while it stays as it is. */
  const choice: CatalogPhoto | null | undefined = picked
    ? { base64: picked.base64 }
    : isRemoved
      ? null
      : undefined;
  const showsStored = isStored && choice === undefined && address === null;
  return {
    address,
    choice,
    preparing,
    showsStored,
    /** What shows in place of the stored one. */
    preview: picked?.uri ?? address,
    isStored,
    choose,
    typeAddress,
    remove,
  };
}

/** A photo of which there is no file any more. */
function shownPhoto(photo?: CatalogPhoto | null): PickedPhoto | null {
  return photo ? { ...photo, uri: jpegUri(photo.base64) } : null;
}

export type ProductPhoto = ReturnType<typeof useProductPhoto>;
