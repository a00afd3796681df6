/** What the app uses of the identity provider's client, on the phone and in the preview alike. */
export type IdentityClient = {
  /** The signed-in person's subject, or null. */
  subject: string | null;
  /** The stored credentials are still being read. */
  loading: boolean;
  signIn(request: { scope: string; audience: string; scheme: string }): Promise<void>;
  closeBrowserSession(scheme: string): Promise<void>;
  /** The current access token, refreshed first when it has expired. */
  accessToken(): Promise<string>;
  clearCredentials(): Promise<void>;
};
