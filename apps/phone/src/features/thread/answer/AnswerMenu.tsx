/*
 * Builds the list of actions for one answer on each render and hands it to a Menu: copy, retry
 * where the caller gave a handler, and report. A report has to be confirmed first, and then opens
 * with the answer's id and the path of the current screen.
 */
import type { Turn } from '@ruvo/client/transcript/turns';
import { usePathname } from 'expo-router';
import { confirm } from '#/design/overlays/dialog';
import { Menu, type MenuAction } from '#/design/overlays/Menu';
import { openAnswerReport } from '#/features/reports/open-report';
import { copyText } from '#/platform/clipboard';

interface AnswerMenuProps {
  t: Turn;
  open: boolean;
  onClose: () => void;
  onRetry?: () => void;
}

export function AnswerMenu({ t, open, onClose, onRetry }: AnswerMenuProps) {
  const screen = usePathname();
  const actions: MenuAction[] = [
    { id: 'copy', icon: 'copy-outline', label: 'Copy', onPress: () => void copyText(t.text).catch(() => {}) },
  ];
  if (onRetry) {
    actions.push({
      id: 'retry',
      icon: 'refresh',
      label: 'Try again',
      hint: 'Sends your last message again',
      onPress: onRetry,
    });
  }
  actions.push({
    id: 'report',
    icon: 'flag-outline',
    label: 'Report this answer',
    danger: true,
    onPress: async () => {
      const isMeant = await confirm({
        title: 'Report this answer?',
        message:
          'Tell Ruvo AI this answer was wrong, unsafe or offensive. We send which answer it was, not what it said.',
        action: 'Report this answer',
        destructive: true,
      });
      // A falsy reply ends it here with nothing opened. The stored id goes first, and t.id takes
      // its place where the turn has none.
      if (isMeant) openAnswerReport(t.storedId ?? t.id, screen);
    },
  });
  return <Menu open={open} onClose={onClose} title="Ruvo's answer" actions={actions} />;
}
