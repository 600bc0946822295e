/*
 * Maps the words that name a step's tool to names in the icon font, with a fallback for words it
 * doesn't know. The record is typed by ToolIcon, so a word in that union without an icon here
 * fails to compile, while toolIcon takes plain strings and checks them at run time.
 */
import type { ToolIcon } from '@ruvo/client/transcript/tool-descriptions';
import type { IconName } from '#/design/icons/Icon';

/** Icons of the icon font by the words in which steps are described. */
export const TOOL_ICON: Record<ToolIcon, IconName> = {
  globe: 'globe-outline',
  cursor: 'navigate-outline',
  keyboard: 'keypad-outline',
  scroll: 'swap-vertical-outline',
  camera: 'camera-outline',
  terminal: 'terminal-outline',
  code: 'code-slash-outline',
  file: 'document-outline',
  'file-edit': 'create-outline',
  search: 'search-outline',
  clock: 'time-outline',
  home: 'home-outline',
  music: 'musical-notes-outline',
  wrench: 'construct-outline',
  eye: 'eye-outline',
  link: 'link-outline',
  brain: 'bulb-outline',
  send: 'paper-plane-outline',
  mail: 'mail-outline',
  calendar: 'calendar-outline',
  card: 'card-outline',
  image: 'image-outline',
  laptop: 'laptop-outline',
  list: 'list-outline',
  sparkle: 'sparkles-outline',
  key: 'key-outline',
  github: 'logo-github',
  tabs: 'albums-outline',
  download: 'download-outline',
  chat: 'chatbubble-outline',
  undo: 'arrow-undo-outline',
};

/**
 * Looks at own keys only, so that a word such as 'toString' gets the fallback and not a member
 * inherited from Object.prototype. The same check is what makes the cast hold.
 */
export const toolIcon = (word: string): IconName =>
  Object.hasOwn(TOOL_ICON, word) ? TOOL_ICON[word as ToolIcon] : 'construct-outline';
