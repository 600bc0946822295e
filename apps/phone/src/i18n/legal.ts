// What people agree to by signing in, and where they can read it.

import { buildConfig } from '#/platform/build-config';

/** In years. */
export const MIN_AGE = 16;

/** `{terms}` and `{privacy}` are links to the pages of that name. */
export const CONSENT_TEXT =
  'By continuing you agree to the {terms} and the {privacy}, and you confirm you are {age} or older. Ruvo AI sends what you ask it to do, including relevant parts of your chats, files and connected apps, to AI providers that process it for you (Anthropic through AWS). Details are in the Privacy Policy.';

const { termsUrl = '', privacyUrl = '', schoolsUrl = '' } = buildConfig;

export const TERMS_URL = termsUrl;
export const PRIVACY_URL = privacyUrl;
/** What the service offers to schools. */
export const SCHOOLS_URL = schoolsUrl;

export const legalLinks = [
  { id: 'terms', label: 'Terms', url: TERMS_URL },
  { id: 'privacy', label: 'Privacy Policy', url: PRIVACY_URL },
] as const;

/** Whether shaking the phone reports a problem, until its owner chooses. */
export const SHAKE_DEFAULT_ON = false;

/** For texts that a server wrote, before they are shown. Only other platforms than this one need changes in them. */
export const sanitizeServerCopy = (text: string, _platform: string, _errorCode?: string): string => text;
