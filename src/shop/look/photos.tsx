import { createContext, type ReactNode, useContext, useEffect, useMemo, useState } from 'react';
import type { ImageResizeMode, ImageStyle, StyleProp, ViewStyle } from 'react-native';
import { holding, object } from '#/core/checks/check';
import { jpegUri, wholeJpegBase64 } from '#/core/pictures/jpeg';
import type { GetToken } from '#/core/requests/exchange';
import { isHttpsUrl } from '#/core/requests/httpsUrl';
import { shopRequest } from '#/core/requests/shopRequest';
import { TaskQueue } from '#/core/requests/taskQueue';
import { ActivityIndicator, Image, Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { colours } from '#/ui/theme';
import type { CatalogItem } from '../service/pricing';

/** Asks for three photos at a time, in the order of the menu. */
export class ImageQueue extends TaskQueue {
  constructor() {
    super(3, 'IMAGE_ABORTED');
  }
}

type Service = { origin?: string; getToken?: GetToken; actorId?: string };

/** For whom photos are asked, and the one line in which they wait. */
type ImageScope = { origin: string; getToken: GetToken; actorId?: string; queue: ImageQueue };

const SharedScope = createContext<ImageScope | null>(null);

function useImageScope({ origin, getToken, actorId }: Service): ImageScope | null {
  // A new scope is a new queue: the photos load again, and those of the old one are given up.
  const scope = useMemo(
    () => (origin && getToken ? { origin, getToken, actorId, queue: new ImageQueue() } : null),
    [origin, getToken, actorId],
  );
  useEffect(() => () => scope?.queue.cancelAll(), [scope]);
  return scope;
}

type ProviderProps = { origin: string; getToken: GetToken; actorId?: string; children: ReactNode };

/** All the photos below it are asked for one person, a few at a time. */
export function CatalogImageProvider({ children, ...service }: ProviderProps) {
  return <SharedScope value={useImageScope(service)}>{children}</SharedScope>;
}

type ImageProps = Service & {
  item: CatalogItem;
  style?: StyleProp<ViewStyle & ImageStyle>;
  /** How the photo fills its box. */
  mode?: ImageResizeMode;
  variant?: PhotoVariant;
  /** It is too far from the screen to be asked for. */
  isFar?: boolean;
};

/** The photo of an item, or what stands in its place. */
export function CatalogProductImage({
  item,
  style,
  mode = 'cover',
  variant = 'thumbnail',
  isFar = false,
  ...own
}: ImageProps) {
  const { name } = item;
  const { state, address, fail, retry } = usePhoto(item, variant, useScope(own), isFar);
  if (address) {
    return (
      <Image
        accessibilityLabel={`Foto di ${name}`}
        accessible
        onError={fail}
        resizeMode={mode}
        source={{ uri: address }}
        style={[style, styles.photo]}
      />
    );
  }
  const failed = state === 'error';
  return (
    <View
      accessibilityLabel={failed ? 'Foto non disponibile' : `Foto di ${name}`}
      style={[style, styles.frame, styles.placeholder]}
    >
      {failed ? (
        <Pressable
          accessibilityLabel={`Riprova foto di ${name}`}
          accessibilityRole="button"
          hitSlop={8}
          onPress={retry}
          style={styles.retry}
        >
          <Text message="Foto non disponibile" style={styles.caption} />
          <Text message="Riprova" style={[styles.caption, styles.again]} />
        </Pressable>
      ) : isFar ? null : state === 'loading' ? (
        <ActivityIndicator accessibilityMessage="Caricamento foto" color={colours.muted} />
      ) : (
        <Text message="Nessuna foto" style={styles.caption} />
      )}
    </View>
  );
}

/** The shared scope, unless this photo is asked for somebody else. */
function useScope({ origin, getToken, actorId }: Service): ImageScope | null {
  const shared = useContext(SharedScope);
  const wanted = {
    origin: origin ?? shared?.origin,
    getToken: getToken ?? shared?.getToken,
    actorId: actorId ?? shared?.actorId,
  };
  const isShared =
    wanted.origin === shared?.origin &&
    wanted.getToken === shared?.getToken &&
    wanted.actorId === shared?.actorId;
  const own = useImageScope(isShared ? {} : wanted);
  return isShared ? shared : own;
}

type Load = { scope: ImageScope | null; key: string; attempt: number };
type Outcome = Load & { address: string | null };

function usePhoto(item: CatalogItem, variant: PhotoVariant, scope: ImageScope | null, isFar: boolean) {
  const { punto_vendita_id: storeId, id: itemId, image_id: imageId } = item;
  const isServed = imageId !== null && imageId !== undefined;
  const legacy = isServed || isFar ? null : legacyAddress(item.image_url);
  const key = JSON.stringify([storeId, itemId, imageId ?? null, variant, legacy]);
  const [attempt, setAttempt] = useState(0);
  const [outcome, setOutcome] = useState<Outcome | null>(null);

  useEffect(() => {
    if (!isServed || isFar) return;
    const loading = new AbortController();
    const end = (address: string | null) => {
      if (!loading.signal.aborted) setOutcome({ scope, key, attempt, address });
    };
    readPhoto(scope, { storeId, itemId, imageId, variant }, loading.signal).then(end, () => end(null));
    return () => loading.abort();
  }, [scope, key, attempt, isServed, isFar, storeId, itemId, imageId, variant]);

  const isCurrent = outcome?.scope === scope && outcome.key === key && outcome.attempt === attempt;
  const address = isCurrent ? outcome.address : legacy;
  const state = isCurrent && !address ? 'error' : isServed || legacy ? 'loading' : 'none';
  return {
    state,
    address,
    /** The photo came, but can't be shown. */
    fail: () => setOutcome({ scope, key, attempt, address: null }),
    retry: () => setAttempt(attempt + 1),
  };
}

function legacyAddress(url: unknown): string | null {
  return typeof url === 'string' && url.length <= 5000 && isHttpsUrl(url) ? url : null;
}

const photoReply = {
  thumbnail: object({ base64: wholeJpegBase64(64_000) }),
  full: object({ base64: wholeJpegBase64(512_000) }),
};

type PhotoVariant = keyof typeof photoReply;

type Wanted = { storeId: string; itemId: string; imageId: string; variant: PhotoVariant };

async function readPhoto(scope: ImageScope | null, wanted: Wanted, signal: AbortSignal): Promise<string> {
  const { storeId, itemId, imageId } = wanted;
  if (!scope?.actorId || !storeId || !itemId || !imageId) throw new Error('INVALID_IMAGE');
  const { origin, getToken, actorId, queue } = scope;
  const body = { action: 'catalogImage', ...wanted };
  const reply = await queue.run((job) => shopRequest(origin, getToken, body, actorId, job), signal);
  const isAsked = holding({ ...wanted, mimeType: 'image/jpeg' })(reply);
  if (!isAsked || !photoReply[wanted.variant](reply)) throw new Error('INVALID_IMAGE');
  return jpegUri(reply.base64);
}

const styles = StyleSheet.create({
  frame: { overflow: 'hidden' },
  // The box's ground is dark, and nothing converts it on an image for the light theme.
  photo: { backgroundColor: 'transparent' },
  placeholder: { alignItems: 'center', justifyContent: 'center' },
  retry: { alignItems: 'center', gap: 2, justifyContent: 'center', padding: 4 },
  caption: { color: colours.muted, fontSize: 11, textAlign: 'center' },
  again: { color: colours.text, fontWeight: '700' },
});
