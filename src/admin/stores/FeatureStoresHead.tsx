/*
 * Draws the shared top of the tools over stores' functions: title with reload, explanation,
 * first-load spinner, failure, and the result of the last change. That result belongs beside its
 * store, through StoreNotice, and moves up here only when the store isn't in the list.
 */
import { Text } from '#/ui/kit';
import { Failure, Notice } from '#/ui/Notice';
import { SectionHead } from '#/ui/SectionHead';
import { Spinner } from '#/ui/Spinner';
import { prose } from '#/ui/theme';
import type { FeatureStores } from './useFeatureStores';

type Props = { title: string; about: string; state: FeatureStores };

/** What both tools over the stores' functions begin with. */
export function FeatureStoresHead({ title, about, state }: Props) {
  const { stores, loading, failure, read, notice } = state;
  // Undefined while no stores are loaded, which also lets the notice show in the head.
  const isListed = stores?.some(({ merchantId }) => merchantId === notice?.merchantId);
  return (
    <>
      <SectionHead busy={loading} onRead={read} title={title} />
      <Text message={about} style={prose} />
      {loading && !stores ? <Spinner accessibilityMessage="Caricamento" /> : null}
      <Failure message={failure} onRetry={read} />
      {notice && !isListed ? <StoreNotice merchantId={notice.merchantId} state={state} /> : null}
    </>
  );
}

type NoticeProps = { state: FeatureStores; merchantId: string };

/** How a store's last change ended, told where it was made. */
export function StoreNotice({ state: { notice }, merchantId }: NoticeProps) {
  // With no notice at all the left side is undefined, so this covers that case too.
  if (notice?.merchantId !== merchantId) return null;
  return <Notice kind={notice.isFailure ? 'error' : 'good'} message={notice.text} />;
}
