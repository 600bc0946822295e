export { Scan as default } from '#/features/files/scan/Scan';
