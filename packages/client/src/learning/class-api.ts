// Classes, their members and what is handed out there.

import type { Assignment, ClassMember, SchoolClass } from '@ruvo/protocol/learning/class-answers';
import type { RubricItem } from '@ruvo/protocol/learning/grading-records';
import { listOf, recordOf } from '@ruvo/protocol/values/json-record';
import { del, patch, path, post, put } from '../calls/request-options';
import { CaptureApi } from './capture-api';

export interface ClassInvite {
  classId: string;
  name: string;
  teacher?: string;
  subject?: string;
  /** "ta" helps to teach, everybody else learns. */
  role: string;
}

/** Some servers send a list by itself, others under a name. */
export const rowsIn = <Row>(answer: unknown, name: string): Row[] =>
  (Array.isArray(answer) ? answer : listOf(recordOf(answer)[name])) as Row[];

export class ClassApi extends CaptureApi {
  classes(): Promise<unknown> {
    return this.api('/edu/classes');
  }

  createClass(body?: object): Promise<unknown> {
    return this.api('/edu/classes', post(body));
  }

  class(id: string): Promise<SchoolClass> {
    return this.api(path`/edu/classes/${id}`);
  }

  updateClass(id: string, changes: object = {}): Promise<unknown> {
    return this.api(path`/edu/classes/${id}`, patch(changes));
  }

  deleteClass(id: string): Promise<unknown> {
    return this.api(path`/edu/classes/${id}`, del());
  }

  rotateJoinCode(id: string): Promise<unknown> {
    return this.api(path`/edu/classes/${id}/join-code/rotate`, post());
  }

  join(code: string): Promise<SchoolClass> {
    return this.api('/edu/join', post({ code }));
  }

  members(classId: string): Promise<ClassMember[]> {
    return this.api(path`/edu/classes/${classId}/members`);
  }

  invite(classId: string, emails: readonly string[], role = 'student'): Promise<unknown> {
    return this.api(path`/edu/classes/${classId}/invites`, post({ emails, role }));
  }

  invites(): Promise<ClassInvite[]> {
    return this.api('/edu/invites');
  }

  answerInvite(classId: string, decision: 'accept' | 'decline'): Promise<unknown> {
    return this.api(`${path`/edu/classes/${classId}`}/invite/${decision}`, post());
  }

  removeMember(classId: string, userId: string): Promise<unknown> {
    return this.api(path`/edu/classes/${classId}/members/${userId}`, del());
  }

  materials(classId: string): Promise<unknown> {
    return this.api(path`/edu/classes/${classId}/materials`);
  }

  addMaterial(classId: string, body?: object): Promise<unknown> {
    return this.api(path`/edu/classes/${classId}/materials`, post(body));
  }

  setMaterialPublished(materialId: string, published: boolean): Promise<unknown> {
    return this.api(path`/edu/materials/${materialId}`, patch({ published }));
  }

  // Assignments

  assignments(classId: string): Promise<Assignment[]> {
    return this.api(path`/edu/classes/${classId}/assignments`);
  }

  createAssignment(classId: string, body?: object): Promise<unknown> {
    return this.api(path`/edu/classes/${classId}/assignments`, post(body));
  }

  assignment(id: string): Promise<Assignment> {
    return this.api(path`/edu/assignments/${id}`);
  }

  updateAssignment(id: string, changes: object = {}): Promise<unknown> {
    return this.api(path`/edu/assignments/${id}`, patch(changes));
  }

  deleteAssignment(id: string): Promise<unknown> {
    return this.api(path`/edu/assignments/${id}`, del());
  }

  publishAssignment(id: string, body?: object): Promise<unknown> {
    return this.api(path`/edu/assignments/${id}/publish`, post(body));
  }

  templatePdf(id: string): Promise<Response> {
    return this.raw(path`/edu/assignments/${id}/template.pdf`);
  }

  async rubric(assignmentId: string): Promise<RubricItem[]> {
    return rowsIn(await this.api(path`/edu/assignments/${assignmentId}/rubric`), 'items');
  }

  async putRubric(assignmentId: string, items: readonly object[]): Promise<RubricItem[]> {
    return rowsIn(await this.api(path`/edu/assignments/${assignmentId}/rubric`, put({ items })), 'items');
  }

  updateRubricItem(itemId: string, changes: object = {}): Promise<unknown> {
    return this.api(path`/edu/rubric-items/${itemId}`, patch(changes));
  }
}
