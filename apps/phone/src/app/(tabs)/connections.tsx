export { Connections as default } from '#/features/connections/tab/Connections';
