// Classes, their members and what is handed out there.

import type { Assignment, ClassMember, SchoolClass } from '@ruvo/protocol/learning/class-answers';
import type { RubricItem } from '@ruvo/protocol/learning/grading-records';
import { del, patch, path, post, put } from '../calls/request-options';
import type { EduCalls } from './edu-calls';
import { type Needs, readAs, readRowsAs } from './read-as';

/**
 * Of these members, invites() asks readAs only for `classId` and `name`.
 */
export interface ClassInvite {
  classId: string;
  name: string;
  teacher?: string;
  subject?: string;
  /** "ta" helps to teach, everybody else learns. */
  role: string;
}

/**
 * Shared by class() and join(), so both hold a class to the same members.
 */
const CLASS: Needs = { id: '', name: '', policy: {} };
const RUBRIC_ITEM: Needs = { questionId: '', label: '' };

/**
 * Methods that promise a named type pass their answer through readAs or readRowsAs. Those that
 * promise `unknown` hand it on unchecked, and the caller has to look before reading a member. The
 * `path` tag encodes the ids put into it, so an id holding a slash stays a single segment.
 */
export const classApi = ({ api, raw }: EduCalls) => ({
  classes(): Promise<unknown> {
    return api('/edu/classes');
  },

  createClass(body?: object): Promise<unknown> {
    return api('/edu/classes', post(body));
  },

  class(id: string): Promise<SchoolClass> {
    return readAs(CLASS, api(path`/edu/classes/${id}`));
  },

  // Left out, the changes are an empty object, so a body is sent in either case.
  updateClass(id: string, changes: object = {}): Promise<unknown> {
    return api(path`/edu/classes/${id}`, patch(changes));
  },

  deleteClass(id: string): Promise<unknown> {
    return api(path`/edu/classes/${id}`, del());
  },

  rotateJoinCode(id: string): Promise<unknown> {
    return api(path`/edu/classes/${id}/join-code/rotate`, post());
  },

  join(code: string): Promise<SchoolClass> {
    return readAs(CLASS, api('/edu/join', post({ code })));
  },

  members(classId: string): Promise<ClassMember[]> {
    return readAs([{ userId: '', name: '' }], api(path`/edu/classes/${classId}/members`));
  },

  // All addresses go out in one request and share one role; "ta" has to be asked for.
  invite(classId: string, emails: readonly string[], role = 'student'): Promise<unknown> {
    return api(path`/edu/classes/${classId}/invites`, post({ emails, role }));
  },

  invites(): Promise<ClassInvite[]> {
    return readAs([{ classId: '', name: '' }], api('/edu/invites'));
  },

  answerInvite(classId: string, decision: 'accept' | 'decline'): Promise<unknown> {
    // The decision stands outside the `path` tag, which is fine for two fixed words but would
    // leave free text unencoded.
    return api(`${path`/edu/classes/${classId}`}/invite/${decision}`, post());
  },

  removeMember(classId: string, userId: string): Promise<unknown> {
    return api(path`/edu/classes/${classId}/members/${userId}`, del());
  },

  materials(classId: string): Promise<unknown> {
    return api(path`/edu/classes/${classId}/materials`);
  },

  addMaterial(classId: string, body?: object): Promise<unknown> {
    return api(path`/edu/classes/${classId}/materials`, post(body));
  },

  // Addressed by the material's id alone, without its class, unlike materials() and addMaterial().
  setMaterialPublished(materialId: string, published: boolean): Promise<unknown> {
    return api(path`/edu/materials/${materialId}`, patch({ published }));
  },

  // Assignments

  assignments(classId: string): Promise<Assignment[]> {
    return readAs([{ id: '', title: '' }], api(path`/edu/classes/${classId}/assignments`));
  },

  createAssignment(classId: string, body?: object): Promise<unknown> {
    return api(path`/edu/classes/${classId}/assignments`, post(body));
  },

  assignment(id: string): Promise<Assignment> {
    // A single assignment must bring its questions as well; the rows of assignments() are asked
    // only for `id` and `title`.
    const questions = [{ id: '', label: '', prompt_md: '' }] as const;
    return readAs({ id: '', title: '', questions }, api(path`/edu/assignments/${id}`));
  },

  updateAssignment(id: string, changes: object = {}): Promise<unknown> {
    return api(path`/edu/assignments/${id}`, patch(changes));
  },

  deleteAssignment(id: string): Promise<unknown> {
    return api(path`/edu/assignments/${id}`, del());
  },

  publishAssignment(id: string, body?: object): Promise<unknown> {
    return api(path`/edu/assignments/${id}/publish`, post(body));
  },

  // Uses `raw` because the answer is a PDF: the caller gets the Response and reads its body.
  templatePdf(id: string): Promise<Response> {
    return raw(path`/edu/assignments/${id}/template.pdf`);
  },

  rubric(assignmentId: string): Promise<RubricItem[]> {
    // The rows may come as a bare list or under `items`. Rows that lack a needed member are
    // dropped, so one bad row doesn't cost the others: `[null, row, {}]` gives `[row]`.
    return readRowsAs(RUBRIC_ITEM, api(path`/edu/assignments/${assignmentId}/rubric`), 'items');
  },

  // Sends the list under `items` and reads the answer as rubric() does, so a caller can use the
  // result in place of another fetch.
  putRubric(assignmentId: string, items: readonly object[]): Promise<RubricItem[]> {
    const answer = api(path`/edu/assignments/${assignmentId}/rubric`, put({ items }));
    return readRowsAs(RUBRIC_ITEM, answer, 'items');
  },

  updateRubricItem(itemId: string, changes: object = {}): Promise<unknown> {
    return api(path`/edu/rubric-items/${itemId}`, patch(changes));
  },
});
