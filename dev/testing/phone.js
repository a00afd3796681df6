const { runInContext } = require('node:vm');
const { testEnvironment } = require('jest-expo/android/jest-preset');
const { aheadAt, begin, clockAhead } = require('./clock');

/** Where unit tests run: a phone on which it is the tests' moment as their file begins. */
module.exports = class extends require(testEnvironment) {
  constructor(...given) {
    super(...given);
    const ahead = aheadAt(begin);
    runInContext(clockAhead(ahead), this.getVmContext());
    const timers = this.fakeTimersModern;
    const useFakeTimers = timers.useFakeTimers.bind(timers);
    timers.useFakeTimers = (options) => useFakeTimers({ now: Date.now() + ahead, ...options });
  }
};
