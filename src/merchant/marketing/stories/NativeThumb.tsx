import { useReading } from '#/core/screen/useReading';
import { storyMedia } from '#/home/stories/stories';
import { Text } from '#/ui/kit';
import { Spinner } from '#/ui/Spinner';
import { smallPrint } from '#/ui/theme';
import type { StoreAccess } from '../../storeRequest';
import { StoryImage } from './StoryImage';

type Props = StoreAccess & {
  storyId: string;
  /** Another text asks again for a picture that didn't come. */
  refreshKey: string;
};

/** The small picture of a story whose photo the service keeps. */
export function NativeThumb({ origin, getToken, actorId, storeId, storyId, refreshKey }: Props) {
  const about = [origin, getToken, actorId, storeId, storyId] as const;
  const { value, failure } = useReading<string>({
    about,
    again: [refreshKey],
    read: async (_, held) => held ?? storyMedia(...about, 'thumbnail'),
  });
  if (failure) return <Text message="Anteprima non disponibile." style={smallPrint} />;
  return value ? <StoryImage uri={value} /> : <Spinner accessibilityMessage="Caricamento anteprima" />;
}
