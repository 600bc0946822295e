/** The places of the app to which sign-in pages lead back: those for the app itself, and those for services that it uses. */
export type SignInReturn = 'auth/callback' | 'connections' | 'shopify';
