/** The provider's part of the phone, which tests don't have: nobody is signed in there. */
export const useIdentity = () => ({ subject: null, loading: false });
export const tokenWithoutScreen = jest.fn(async () => null);
