/*
 * Joins the phone's notification permission to the reminders: it reports the present answer, asks
 * for a new one, and syncs the reminders once they are allowed.
 */
import { offerSettings } from '#/features/shared/offer-settings';
import { usePhoneSays } from '#/features/shared/usePhoneSays';
import { syncReminders } from '#/features/time/reminders/sync-reminders';
import { askToNotify, notifyAccess } from '#/platform/notify-access';

/** Whether the phone lets the app remind of events, and what asks for that. */
export function useReminderAccess() {
  const { said, look } = usePhoneSays(notifyAccess, 'on');
  async function ask(): Promise<boolean> {
    const isAllowed = (await askToNotify()) === 'on';
    // Looks again, so that isAllowed follows the new answer.
    look();
    if (isAllowed) void syncReminders();
    return isAllowed;
  }
  return {
    isAllowed: said === 'on',
    ask,
    askAgain: async () => {
      // A phone may not show its own dialog again after a refusal, so the way through Settings is
      // offered next.
      if (await ask()) return;
      await offerSettings(
        'Notifications are off for Ruvo AI',
        'Allow notifications in Settings so Ruvo AI can remind you of events.',
      );
    },
  };
}
