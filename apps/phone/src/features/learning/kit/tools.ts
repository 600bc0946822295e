// What people learn with. Each tool has a colour of its own, wherever it is shown.

import type { IconName } from '#/design/icons/Icon';
import { isDark } from '#/design/theme';

/**
 * Keeps one table of the learning tools with their icons, labels and colours, and small lookups
 * over it. The type of a tool and the list of tools both come from the table's keys, so a new
 * entry reaches them without further changes.
 */
interface Tool {
  icon: IconName;
  label: string;
  light: { tile: string; ink: string };
  /**
   * Serves as the ink and, made faint, as the tile, so it has to be a hex colour of six digits.
   */
  dark: string;
}

/**
 * Shared by notes and plan: a change here recolours both.
 */
const VIOLET = { light: { tile: '#F1E8FF', ink: '#7A4FD0' }, dark: '#C7A6FF' };
const GREEN = { light: { tile: '#E5F8D0', ink: '#477F10' }, dark: '#A6E36B' };

const TOOLS = {
  notes: { ...VIOLET, icon: 'document-text-outline', label: 'Notes' },
  cards: {
    light: { tile: '#FFF5BF', ink: '#8F7200' },
    dark: '#F2D35B',
    icon: 'albums-outline',
    label: 'Flashcards',
  },
  quiz: { ...GREEN, icon: 'checkmark-done-outline', label: 'Quizzes' },
  test: { ...GREEN, icon: 'timer-outline', label: 'Tests' },
  tutor: {
    light: { tile: '#DAF5F6', ink: '#0B8792' },
    dark: '#6FD8DF',
    icon: 'chatbubble-ellipses-outline',
    label: 'Ask Ruvo',
  },
  grading: {
    light: { tile: '#FFE4DC', ink: '#BE4B2A' },
    dark: '#FF9C82',
    icon: 'create-outline',
    label: 'Grading',
  },
  capture: {
    light: { tile: '#E0EDFF', ink: '#2C68CF' },
    dark: '#8DB8FF',
    icon: 'camera-outline',
    label: 'Capture',
  },
  plan: { ...VIOLET, icon: 'calendar-outline', label: 'Plan' },
} as const satisfies Record<string, Tool>;

export type LearnTool = keyof typeof TOOLS;
/**
 * In the order in which the table is written.
 */
export const LEARN_TOOLS = Object.keys(TOOLS) as LearnTool[];

/** For the scheme that is shown now. */
export function toolColors(tool: LearnTool): { tile: string; ink: string } {
  const { light, dark } = TOOLS[tool];
  // The added 26 is a hex alpha of 38 in 255, about 15 %: '#C7A6FF' gives the tile '#C7A6FF26'.
  // The scheme is read at each call, so a result kept from earlier may belong to the other one.
  return isDark ? { tile: `${dark}26`, ink: dark } : light;
}

export const toolIcon = (tool: LearnTool): IconName => TOOLS[tool].icon;
export const toolLabel = (tool: LearnTool): string => TOOLS[tool].label;
