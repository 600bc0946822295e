export { AuthCallback as default } from '#/features/sign-in/AuthCallback';
