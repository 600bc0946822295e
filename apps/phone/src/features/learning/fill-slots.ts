import { captureRoute } from '@ruvo/protocol/learning/study-routes';
import { type Href, router } from 'expo-router';
import { chatSlots } from '#/features/chat/chat-slots';
import { openClassCode } from '#/state/class-codes';
import { isOnline, subscribeOnline } from '#/state/connection/online';
import { studyViews } from '#/state/link-views';
import { onAccountEvent, onResync } from '#/state/registries';
import { EduLinkCard } from './chat-cards/EduLinkCard';
import { noteChange } from './edu';
import { openItem } from './open-item';
import { useStudyMode } from './study-mode/useStudyMode';

/** Shows study items in answers, and what a chat is about above its composer. */
export function fillStudySlots() {
  // Each is read when it is first used.
  studyViews.fill({
    get EduLinkCard() {
      return EduLinkCard;
    },
    openItem,
  });
  chatSlots.useStudy = useStudyMode;
  // The assistant, a teacher or another device may have changed something.
  onAccountEvent('edu', noteChange);
  onResync(noteChange);
  subscribeOnline(() => isOnline() && noteChange());
  openClassCode.fill((token) => router.replace(captureRoute(token) as Href));
}
