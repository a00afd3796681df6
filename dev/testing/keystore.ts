/** What the phone's keystore holds in a test that says `jest.mock('#/platform/secureStorage')`. */
export const keystore = new Map<string, string>();
