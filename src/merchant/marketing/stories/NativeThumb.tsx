import { useReading } from '#/core/screen/useReading';
import { storyMedia } from '#/home/stories/stories';
import { Text } from '#/ui/kit';
import { Spinner } from '#/ui/Spinner';
import { smallPrint } from '#/ui/theme';
import type { StoreAccess } from '../../storeRequest';
import { StoryImage } from './StoryImage';

/** The small picture of a story whose photo the service keeps. */
export function NativeThumb({
  origin,
  getToken,
  actorId,
  storeId,
  storyId,
}: StoreAccess & { storyId: string }) {
  const about = [origin, getToken, actorId, storeId, storyId] as const;
  const { value, failure } = useReading({ about, read: () => storyMedia(...about, 'thumbnail') });
  if (failure) return <Text message="Anteprima non disponibile." style={smallPrint} />;
  return value ? <StoryImage uri={value} /> : <Spinner accessibilityMessage="Caricamento anteprima" />;
}
