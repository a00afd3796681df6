import type { Reading } from '#/core/screen/useReading';
import { Notice } from '#/ui/Notice';
import { Spinner } from '#/ui/Spinner';

type Props = {
  reading: Pick<Reading<unknown>, 'value' | 'failure' | 'loading'>;
  message(failure: unknown): string;
};

/** How it goes with a report that has its own button to read it again. */
export function ReportState({ reading: { value, failure, loading }, message }: Props) {
  return (
    <>
      {loading && value === undefined ? <Spinner accessibilityMessage="Caricamento" /> : null}
      {failure ? <Notice message={message(failure)} /> : null}
    </>
  );
}
