// Study sets and what belongs to them: notes, cards, quizzes, plans.

import type { CardState } from '@ruvo/protocol/learning/card-state';
import type { EduExportFormat, EduExportKind } from '@ruvo/protocol/learning/school-records';
import type {
  AnswerReply,
  DueCards,
  FinishReply,
  Quiz,
  QuizAttempt,
  StudyDeck,
  StudyNotes,
  StudyPlan,
  StudySet,
} from '@ruvo/protocol/learning/study-answers';
import type { PlanItem } from '@ruvo/protocol/learning/study-records';
import { query } from '../calls/query-string';
import { del, patch, path, post, put } from '../calls/request-options';
import type { EduCalls } from './edu-calls';
import { type Needs, readAs } from './read-as';

interface Rating {
  cardId: string;
  /**
   * The type alone holds the range from 1 to 4; review() sends the number without checking it.
   */
  rating: 1 | 2 | 3 | 4;
  /** Spent on the card. */
  durationMs: number;
}

/** A question's id with the answer as the service takes it. */
interface QuizAnswer {
  questionId: string;
  response: unknown;
}

/**
 * The id and title that sets, notes, decks, quizzes and plans share. `as const` keeps both typed
 * as '', without which the objects that spread it would not fit Needs.
 */
const NAMED = { id: '', title: '' } as const;
const PLAN: Needs = { ...NAMED, items: [NAMED] };
/**
 * Choices are optional, for cards that have just two sides. They need only a text here, whereas
 * those of a QUESTION need an id too.
 */
const CARD: Needs = { id: '', front_md: '', back_md: '', 'choices?': [{ md: '' }] };
const QUESTION: Needs = { id: '', prompt_md: '', 'choices?': [{ id: '', md: '' }] };
/**
 * All six lists have to be present, though each may be empty. A source without a kind is dropped
 * alone, but if no source in a filled list is readable, the whole set is rejected.
 */
const SET: Needs = {
  ...NAMED,
  sources: [{ ...NAMED, kind: '' }],
  notes: [{ ...NAMED, depth: '', citations: [] }],
  decks: [NAMED],
  quizzes: [NAMED],
  plans: [PLAN],
};

/**
 * Shared by the three export methods, so that a link and a download ask for the same thing. It
 * leaves out /v1, which exportUrl adds by hand and the calls add themselves. `withKey` turns into
 * 1 or 0, so the choice is stated either way.
 */
const exportPath = (kind: EduExportKind, id: string, format: EduExportFormat, withKey: boolean) =>
  `/edu/export/${kind}${path`/${id}`}${query({ format, key: withKey ? 1 : 0 })}`;

/**
 * These methods are spread first in eduApi, so one of the same name in another topic would replace
 * the one here.
 */
export const studyApi = ({ api, text }: EduCalls) => ({
  home(): Promise<unknown> {
    return api('/edu/home');
  },

  sets(): Promise<unknown> {
    return api('/edu/sets');
  },

  createSet(body?: object): Promise<unknown> {
    return api('/edu/sets', post(body));
  },

  set(id: string): Promise<StudySet> {
    return readAs(SET, api(path`/edu/sets/${id}`));
  },

  updateSet(id: string, changes: object = {}): Promise<unknown> {
    return api(path`/edu/sets/${id}`, patch(changes));
  },

  deleteSet(id: string): Promise<unknown> {
    return api(path`/edu/sets/${id}`, del());
  },

  addSource(setId: string, body?: object): Promise<unknown> {
    return api(path`/edu/sets/${setId}/sources`, post(body));
  },

  deleteSource(setId: string, sourceId: string): Promise<unknown> {
    return api(path`/edu/sets/${setId}/sources/${sourceId}`, del());
  },

  notes(id: string): Promise<StudyNotes> {
    // Each citation has to be a record, but nothing is asked of its members. The set's own list of
    // notes is read differently: it needs `depth` and no body.
    return readAs({ ...NAMED, bodyMd: '', citations: [{}] }, api(path`/edu/notes/${id}`));
  },

  updateNotes(id: string, changes: object = {}): Promise<unknown> {
    return api(path`/edu/notes/${id}`, patch(changes));
  },

  deleteNotes(id: string): Promise<unknown> {
    return api(path`/edu/notes/${id}`, del());
  },

  // Cards

  deck(id: string): Promise<StudyDeck> {
    return readAs({ ...NAMED, cards: [CARD] }, api(path`/edu/decks/${id}`));
  },

  createDeck(body?: object): Promise<unknown> {
    return api('/edu/decks', post(body));
  },

  updateDeck(id: string, changes: object = {}): Promise<unknown> {
    return api(path`/edu/decks/${id}`, patch(changes));
  },

  deleteDeck(id: string): Promise<unknown> {
    return api(path`/edu/decks/${id}`, del());
  },

  putCards(deckId: string, cards: readonly object[]): Promise<unknown> {
    return api(path`/edu/decks/${deckId}/cards`, put({ cards }));
  },

  importCards(deckId: string, body?: object): Promise<unknown> {
    return api(path`/edu/decks/${deckId}/import`, post(body));
  },

  // A row whose card doesn't fit CARD is dropped, while `counts` stays as the service sent it.
  // With five rows and one unreadable, four cards come back beside counts that may still include
  // the fifth.
  reviewDue(filter: { deckId?: string; limit?: number } = {}): Promise<DueCards> {
    return readAs(
      { cards: [{ card: CARD, deckId: '' }], counts: {} },
      api(`/edu/review/due${query(filter)}`),
    );
  },

  review(rating: Rating): Promise<{ state: CardState }> {
    // Of the new state, only `due` is checked, and it has to be a text.
    return readAs({ state: { due: '' } }, api('/edu/review', post(rating)));
  },

  // Quizzes

  quiz(id: string, { key = false }: { key?: boolean } = {}): Promise<Quiz> {
    const url = path`/edu/quizzes/${id}` + query({ key: key ? 1 : null });
    return readAs({ ...NAMED, questions: [QUESTION] }, api(url));
  },

  createQuiz(body?: object): Promise<unknown> {
    return api('/edu/quizzes', post(body));
  },

  updateQuiz(id: string, changes: object = {}): Promise<unknown> {
    return api(path`/edu/quizzes/${id}`, patch(changes));
  },

  deleteQuiz(id: string): Promise<unknown> {
    return api(path`/edu/quizzes/${id}`, del());
  },

  // Comes before answer() and finishAttempt(), which both take the id of the attempt given here,
  // not the quiz's id.
  startAttempt(quizId: string): Promise<QuizAttempt> {
    return readAs({ id: '', startedAt: '' }, api(path`/edu/quizzes/${quizId}/attempts`, post()));
  },

  answer(attemptId: string, answer: QuizAnswer): Promise<AnswerReply> {
    // Empty needs ask only that the answer be a record. The members of AnswerReply are not
    // checked, so a missing one shows up only where it is used.
    return readAs({}, api(path`/edu/attempts/${attemptId}/answer`, post(answer)));
  },

  finishAttempt(attemptId: string): Promise<FinishReply> {
    return readAs({}, api(path`/edu/attempts/${attemptId}/finish`, post()));
  },

  attempt(attemptId: string): Promise<unknown> {
    return api(path`/edu/attempts/${attemptId}`);
  },

  // Plans

  plan(id: string): Promise<StudyPlan> {
    return readAs(PLAN, api(path`/edu/plans/${id}`));
  },

  updatePlan(id: string, changes: { items?: readonly PlanItem[] } = {}): Promise<StudyPlan> {
    return readAs(PLAN, api(path`/edu/plans/${id}`, patch(changes)));
  },

  planToCalendar(id: string, provider: string): Promise<{ events: number; message?: string }> {
    // Needs can describe texts, lists and records but no numbers, so `events` is passed on
    // unchecked.
    return readAs({}, api(path`/edu/plans/${id}/calendar`, post({ provider })));
  },

  mastery(filter: object): Promise<unknown> {
    return api(`/edu/mastery${query(filter)}`);
  },

  // Exports

  exportUrl(kind: EduExportKind, id: string, format: EduExportFormat, withKey = false): string {
    // Sends nothing: it gives the path from /v1 on, for the same export that exportText would
    // fetch with these arguments.
    return `/v1${exportPath(kind, id, format, withKey)}`;
  },

  exportText(kind: EduExportKind, id: string, format: EduExportFormat, withKey = false): Promise<string> {
    return text(exportPath(kind, id, format, withKey));
  },

  // Has no format to choose, and goes through `api` rather than `text`, so its answer is left as
  // unknown.
  exportPdf(kind: EduExportKind, id: string, withKey = false): Promise<unknown> {
    return api(exportPath(kind, id, 'pdf', withKey));
  },
});
