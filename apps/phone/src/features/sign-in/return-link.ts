import { isAnswered } from '#/platform/sign-in-browser';

/** Links from outside go where they lead, but for one that the sign-in screen itself waits for. */
export const redirectSystemPath = ({ path }: { path: string }) => (isAnswered(path) ? null : path);
