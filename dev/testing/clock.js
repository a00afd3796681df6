// Plain JavaScript, since the unit tests' own machinery loads it too.

// The tests' phones are where the stores are, wherever this machine is.
process.env.TZ = 'Europe/Brussels';

/** A Friday: every store is open, and takes orders for lunch and for the evening. */
const atLunch = '2027-01-08T12:10';

/** When every test begins, unless it says otherwise. */
const begin = process.env.TEST_DATE || atLunch;

/** By how many milliseconds a clock that shows this time is ahead of the machine's. */
function aheadAt(time) {
  const ahead = Date.parse(time) - Date.now();
  if (Number.isNaN(ahead)) throw new Error(`TEST_DATE is a time as ${atLunch}, not ${time}.`);
  return ahead;
}

/** What a program runs before all else to have such a clock, which goes on from there. */
const clockAhead = (milliseconds) => `{
  const { now } = Date;
  Date.now = () => now() + ${milliseconds};
  globalThis.Date = new Proxy(Date, {
    construct: (date, given, asked) => Reflect.construct(date, given.length > 0 ? given : [Date.now()], asked),
  });
}`;

module.exports = { atLunch, begin, aheadAt, clockAhead };
