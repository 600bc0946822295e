// The starters that are built in: what an empty chat suggests.

import type { Interest } from '../account/interests';

/**
 * The list is needed at run time as well as for the type: readStarter looks up the icon from a
 * model's reply in it and falls back to 'search' when it isn't there. A name added here is
 * therefore accepted from a model at once.
 */
export const STARTER_ICONS = [
  'search',
  'plane',
  'compose',
  'file',
  'brain',
  'home',
  'globe',
  'code',
  'inbox',
  'calendar',
  'chat',
  'github',
  'cards',
  'quiz',
  'chart',
  'grade',
  'school',
] as const;
export type StarterIcon = (typeof STARTER_ICONS)[number];

/** What a press does: it sends the text, or writes it into the field, maybe with something to attach. */
type StarterAction = 'send' | 'prefill' | 'attach' | 'grade-files' | 'grade-lms';

/**
 * The common shape of built-in starters, of those read from a model's reply and of those handed to
 * pickStarters as the server's. Built-in ones get it through starterOf, which drops the fields
 * that only steer the choice.
 */
export interface Starter {
  /**
   * The catalog id for a built-in starter, "m:" and a hash of the text for one from a model.
   * pickStarters compares keys with catalog ids to skip repeats and to spot an anchor.
   */
  key: string;
  icon: StarterIcon;
  action: StarterAction;
  label: string;
  text: string;
  /** Where other clients keep the translations of a built-in one. */
  i18n?: string;
  /** The service that has to be connected first. */
  connect?: { id: string; name: string };
  /** The id of the connection that the text relies on. */
  uses?: string;
}

export interface CatalogStarter {
  id: string;
  icon: StarterIcon;
  action: StarterAction;
  /**
   * One match with the user's interests is enough: 'summarize' serves somebody who chose just
   * 'work'.
   */
  interests: readonly Interest[];
  /** Services of which one must be connected. */
  needs?: readonly string[];
  /**
   * An entry with a role is refused by the general passes of pickStarters and comes up through its
   * branch for that role.
   */
  role?: 'student' | 'teacher';
  i18n: string;
  en: { label: string; text: string };
}

type Words = [label: string, text: string];
type Look = [icon: StarterIcon, action: StarterAction];

/**
 * The field needs is left out altogether when it isn't given, and its absence is part of what
 * makes an entry general for pickStarters. The translation key follows from the id, so 'trip'
 * gives "chat.empty.starters.trip", and renaming an id changes that key too.
 */
const starter = (
  id: string,
  [icon, action]: Look,
  [label, text]: Words,
  interests: readonly Interest[],
  needs?: readonly string[],
): CatalogStarter => ({
  id,
  icon,
  action,
  interests,
  ...(needs && { needs }),
  i18n: `chat.empty.starters.${id}`,
  en: { label, text },
});

/**
 * The spread has to come first, since i18n replaces the one that starter has set: 'studentQuiz'
 * ends up with "learn.chat.suggestions.studentQuiz". No needs are passed, so these entries don't
 * depend on a connection.
 */
const forRole = (role: 'student' | 'teacher', id: string, look: Look, words: Words): CatalogStarter => ({
  ...starter(id, look, words, ['school']),
  role,
  i18n: `learn.chat.suggestions.${id}`,
});

/**
 * Either one is enough for the email and calendar starters, as needs asks for one match, not for
 * all.
 */
const MAILBOXES = ['google', 'microsoft'];

/** Their order counts when some are picked. */
export const STARTERS: readonly CatalogStarter[] = [
  starter(
    'research',
    ['search', 'send'],
    ['Research', 'Research e-bikes for my commute and compare the top three'],
    ['research'],
  ),
  starter(
    'trip',
    ['plane', 'send'],
    ['Plan a trip', 'Plan 3 days in Lisbon: where to stay, what to see and rough costs'],
    ['travel'],
  ),
  starter(
    'write',
    ['compose', 'send'],
    ['Write something', 'Write a short, friendly email asking my landlord to fix a leaky tap'],
    ['writing'],
  ),
  starter(
    'sheet',
    ['file', 'send'],
    ['Make a spreadsheet', 'Make a monthly budget spreadsheet I can download and edit'],
    ['files', 'work'],
  ),
  starter(
    'summarize',
    ['file', 'attach'],
    ['Summarize a file', 'Summarize this file in five bullet points'],
    ['files', 'school', 'work'],
  ),
  starter(
    'explain',
    ['brain', 'send'],
    ['Explain something', 'Explain how compound interest works with a simple example'],
    ['school'],
  ),
  starter(
    'meals',
    ['home', 'send'],
    ['Plan meals', 'Plan five easy weeknight dinners and a shopping list'],
    ['home'],
  ),
  starter(
    'script',
    ['code', 'send'],
    ['Write a script', 'Write a Python script that renames my photos by the date they were taken'],
    ['coding'],
  ),
  starter(
    'news',
    ['globe', 'send'],
    ['Catch up on news', "Give me a short brief of this week's biggest tech news"],
    ['research'],
  ),
  starter(
    'email',
    ['inbox', 'send'],
    ['Catch up on email', 'Catch me up on my inbox and draft the replies'],
    ['email'],
    MAILBOXES,
  ),
  starter(
    'calendar',
    ['calendar', 'send'],
    ['Check my week', "What's on my calendar this week? Flag any clashes"],
    ['email'],
    MAILBOXES,
  ),
  starter(
    'slack',
    ['chat', 'send'],
    ['Catch up on Slack', 'Summarize what I missed in Slack today'],
    ['work'],
    ['slack'],
  ),
  starter(
    'prs',
    ['github', 'send'],
    ['Review my PRs', 'List my open pull requests and what each one needs from me'],
    ['coding'],
    ['github'],
  ),
  starter(
    'flight',
    ['plane', 'send'],
    ['Book a flight', 'Find me a flight to Lisbon next Friday, window seat'],
    ['travel'],
    ['duffel'],
  ),
  forRole('student', 'studentCards', ['cards', 'send'], ['Flashcards', 'Make flashcards from my notes']),
  forRole('student', 'studentQuiz', ['quiz', 'prefill'], ['Quiz', 'Quiz me on ']),
  forRole('student', 'studentGraph', ['chart', 'send'], ['Graph', 'Graph a function']),
  forRole('teacher', 'teacherQuiz', ['quiz', 'send'], ['Quiz', 'Make a quiz with answer key']),
  forRole('teacher', 'teacherGrade', ['grade', 'grade-files'], ['Grade', 'Grade a stack of worksheets']),
  forRole(
    'teacher',
    'teacherClassroom',
    ['school', 'grade-lms'],
    ['Classroom', 'Grade my Google Classroom assignment'],
  ),
];

/**
 * Undefined for an id that isn't built in, such as the "m:" key of a model's starter.
 */
export const catalogStarter = (id: string): CatalogStarter | undefined =>
  STARTERS.find((entry) => entry.id === id);

/** The services behind an interest. */
export const INTEREST_APPS: Partial<Record<Interest, readonly string[]>> = {
  email: MAILBOXES,
  work: ['slack'],
  coding: ['github'],
};
