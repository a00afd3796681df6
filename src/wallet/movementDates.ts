import { dateFormatter } from '#/core/formats/formatter';
import { monthNames } from '#/core/formats/monthNames';
import { twoDigits } from '#/core/formats/twoDigits';

const month = (date: Date) => monthNames[date.getMonth()] as string;
const timeOf = (date: Date) =>
  `${date.getFullYear()}, ${twoDigits(date.getHours())}:${twoDigits(date.getMinutes())}`;

/** A writer of dates in the phone's time zone that leaves empty what is none. */
function written(write: (date: Date) => string) {
  return (iso: string) => {
    const date = new Date(iso);
    return Number.isNaN(date.getTime()) ? '' : write(date);
  };
}

export const walletRowDate = written(
  (date) => `${twoDigits(date.getDate())} ${month(date).slice(0, 3)} ${timeOf(date)}`,
);

export const walletLongDate = written((date) => `${date.getDate()} ${month(date)} ${timeOf(date)}`);

const localDate = dateFormatter({
  day: '2-digit',
  month: '2-digit',
  year: 'numeric',
  hour: '2-digit',
  minute: '2-digit',
});

/** As the app's language writes it, for the search and the spreadsheet. */
export const walletDate = written((date) => localDate(date).replace(',', ''));
