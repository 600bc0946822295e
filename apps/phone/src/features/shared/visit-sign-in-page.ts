import { confirm } from '#/design/overlays/dialog';
import { openSignInPage } from '#/platform/sign-in-browser';
import type { SignInReturn } from '#/platform/sign-in-return';

/** `openSignInPage`. Where a browser stops the window because the last press is too long ago, its reader presses once more. */
export const visitSignInPage = (url: string, returnTo?: SignInReturn): Promise<string | null> =>
  openSignInPage(url, returnTo, () => confirm({ title: 'Open sign-in page', action: 'Open' }));
