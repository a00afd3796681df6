import { dayAndMonth } from '#/core/formats/dayAndMonth';
import { dateFormatter } from '#/core/formats/formatter';
import { monthNames } from '#/core/formats/monthNames';
import { twoDigits } from '#/core/formats/twoDigits';
import { asWritten, type Translate } from '#/i18n/filled';

const timeOf = (date: Date) =>
  `${date.getFullYear()}, ${twoDigits(date.getHours())}:${twoDigits(date.getMinutes())}`;

/** A writer of dates in the phone's time zone that leaves empty what is none. */
function written(write: (date: Date, t: Translate) => string) {
  return (iso: string, t: Translate = asWritten) => {
    const date = new Date(iso);
    return Number.isNaN(date.getTime()) ? '' : write(date, t);
  };
}

export const walletRowDate = written(
  (date, t) => `${dayAndMonth(date, twoDigits(date.getDate()), t)} ${timeOf(date)}`,
);

export const walletLongDate = written(
  (date, t) => `${date.getDate()} ${t(monthNames[date.getMonth()] as string)} ${timeOf(date)}`,
);

const localDate = dateFormatter({
  day: '2-digit',
  month: '2-digit',
  year: 'numeric',
  hour: '2-digit',
  minute: '2-digit',
});

/** As the app's language writes it, for the search and the spreadsheet. */
export const walletDate = written((date) => localDate(date).replace(',', ''));
