/*
 * Holds the tips as plain data, which both onboarding sheets go through in this order.
 */
import type { Href } from 'expo-router';
import type { IconName } from '#/design/icons/Icon';

export interface Tip {
  /**
   * Serves as the React key of its row, so it must differ from tip to tip.
   */
  id: string;
  icon: IconName;
  title: string;
  /**
   * Shown in TipsSheet only; InterestsSheet makes do with icon and title.
   */
  body: string;
  /** Where it can be tried. */
  action?: { label: string; place: Href };
}

/**
 * Leaving out action makes a row that can't be pressed.
 */
export const TIPS: readonly Tip[] = [
  {
    id: 'ask',
    icon: 'chatbubble-ellipses-outline',
    title: 'Ask anything',
    body: 'Type or hold the mic on Home. Ruvo browses, plans and writes. You choose what it asks about first.',
  },
  {
    id: 'scan',
    icon: 'scan-outline',
    title: 'Scan with the camera',
    body: 'Scan a page or a code from the Home bar and Ruvo starts from it.',
    action: { label: 'Open scanner', place: '/scan' },
  },
  {
    id: 'computer',
    icon: 'laptop-outline',
    title: 'Let Ruvo use your computer',
    body: 'Add a Mac or PC for Ruvo in Settings. You choose what it asks about first.',
    action: { label: 'Open Computers', place: '/computers' },
  },
];
