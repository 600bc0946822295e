export { Computers as default } from '#/features/computers/Computers';
