export { Creating as default } from '#/features/sign-in/Creating';
