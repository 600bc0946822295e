export { redirectSystemPath } from '#/features/sign-in/return-link';
