/** What the phone's keystore holds in a test. */
export const keystore = new Map<string, string>();
