import { SOCIAL_PROVIDER_NAMES, socialProvidersFor } from '@ruvo/protocol/connections/social-sign-in';

/** The accounts with which a site lets people sign in. */
export const socialOffers = (site: string) =>
  socialProvidersFor(site).map((id) => ({ id, name: SOCIAL_PROVIDER_NAMES[id] }));
