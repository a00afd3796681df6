/** What the app uses of the identity provider's client, on the phone and in the preview alike. */
export type IdentityClient = {
  /** The signed-in person's subject, or null. */
  subject: string | null;
  /** The stored credentials are still being read. */
  loading: boolean;
  signIn(request: SignInRequest): Promise<void>;
  /** Ends what the provider's page in the browser remembers; fails when somebody leaves that page too early. */
  closeBrowserSession(scheme: string): Promise<void>;
  /** The current access token, refreshed first when it has expired. */
  accessToken(): Promise<string>;
  clearCredentials(): Promise<void>;
};

export type SignInRequest = {
  scope: string;
  audience: string;
  scheme: string;
  /** The provider asks who is there, though its page may still know the last person. */
  asksAnew?: boolean;
};
