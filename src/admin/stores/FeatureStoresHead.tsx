import { Heading } from '#/ui/Card';
import { Text } from '#/ui/kit';
import { Failure, Notice } from '#/ui/Notice';
import { Spinner } from '#/ui/Spinner';
import { prose } from '#/ui/theme';
import type { FeatureStores } from './useFeatureStores';

type Props = { title: string; about: string; state: FeatureStores };

/** What both tools over the stores' functions begin with. */
export function FeatureStoresHead({ title, about, state }: Props) {
  const { stores, loading, failure, read, notice } = state;
  return (
    <>
      <Heading message={title} />
      <Text message={about} style={prose} />
      {loading && !stores ? <Spinner accessibilityMessage="Caricamento" /> : null}
      <Failure message={failure} onRetry={read} />
      <Notice kind={notice?.isFailure ? 'error' : 'good'} message={notice?.text ?? ''} />
    </>
  );
}
