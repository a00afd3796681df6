import { dateFormatter } from './formatter';

const dateAndTime = dateFormatter({
  day: 'numeric',
  month: 'short',
  year: 'numeric',
  hour: '2-digit',
  minute: '2-digit',
});

/** A moment of the network's records, by the phone's own clock; "—" for none. */
export function snapshotTime(at: string | null): string {
  return at === null ? '—' : dateAndTime(new Date(at));
}
