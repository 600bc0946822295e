export { Sessions as default } from '#/features/chats/Sessions';
