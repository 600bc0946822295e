import { router } from 'expo-router';
import type { StudyPlace } from '#/features/chat/chat-slots';

/** Begins a chat about a study set, a class or an assignment. */
export const askRuvo = (place: StudyPlace) =>
  router.navigate({ pathname: '/session/[id]', params: { id: 'new', ...place } });
