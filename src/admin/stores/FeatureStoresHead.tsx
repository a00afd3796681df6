import { Heading } from '#/ui/Card';
import { Text } from '#/ui/kit';
import { Failure, Notice } from '#/ui/Notice';
import { Spinner } from '#/ui/Spinner';
import { prose } from '#/ui/theme';
import type { FeatureStores } from './useFeatureStores';

type Props = { title: string; about: string; state: FeatureStores };

/** What both tools over the stores' functions begin with. */
export function FeatureStoresHead({ title, about, state }: Props) {
  const { stores, loading, failure, read } = state;
  return (
    <>
      <Heading message={title} />
      <Text message={about} style={prose} />
      {loading && !stores ? <Spinner accessibilityMessage="Caricamento" /> : null}
      <Failure message={failure} onRetry={read} />
    </>
  );
}

type NoticeProps = { state: FeatureStores; merchantId: string };

/** How a store's last change ended, told where it was made. */
export function StoreNotice({ state: { notice }, merchantId }: NoticeProps) {
  if (notice?.merchantId !== merchantId) return null;
  return <Notice kind={notice.isFailure ? 'error' : 'good'} message={notice.text} />;
}
