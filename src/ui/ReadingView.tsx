import { type ReactNode, useState } from 'react';
import { apiMessage } from '#/core/requests/apiError';
import type { Reading } from '#/core/screen/useReading';
import { Text } from './kit';
import { Failure } from './Notice';
import { Spinner } from './Spinner';
import { prose } from './theme';

type Props<T> = {
  reading: Pick<Reading<T>, 'value' | 'failure' | 'loading'> & { read(): unknown };
  /** What a screen reader says while there is nothing to show yet. */
  waiting?: string;
  /** The text for a failure. */
  message?(failure: unknown): string;
  retryMessage?: string;
  /** Stands in place of an empty value: a text, or a look of the area's own. */
  empty?: ReactNode;
  /** An empty list is empty, and nothing else, unless told otherwise. */
  isEmpty?(value: T): boolean;
  children(value: T): ReactNode;
};

const isEmptyList = (value: unknown) => Array.isArray(value) && value.length === 0;

/**
 * What a screen reads, in each of its states: a spinner until it is there, then itself or the word that there is
 * nothing; and a failure with the way to try again, above what was read before if the reading kept it.
 */
export function ReadingView<T>({ reading, empty, isEmpty = isEmptyList, children, ...texts }: Props<T>) {
  const { value, failure, loading, read } = reading;
  const { waiting = 'Caricamento', message = apiMessage, retryMessage } = texts;
  const [retrying, setRetrying] = useState(false);

  async function retry() {
    setRetrying(true);
    await read();
    setRetrying(false);
  }

  return (
    <>
      {loading && (retrying || value === undefined) ? <Spinner accessibilityMessage={waiting} /> : null}
      {failure ? <Failure message={message(failure)} onRetry={retry} retryMessage={retryMessage} /> : null}
      {value === undefined ? null : empty && isEmpty(value) ? <Empty>{empty}</Empty> : children(value)}
    </>
  );
}

function Empty({ children }: { children: ReactNode }) {
  return typeof children === 'string' ? <Text message={children} style={prose} /> : children;
}
