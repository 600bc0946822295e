// The calls of calendars, todos and automations.

import type { AutomationInput, AutomationPatch, SignalBody } from '@ruvo/protocol/time/automation-bodies';
import type { Automation, AutomationOccurrence, AutomationRun } from '@ruvo/protocol/time/automations';
import type {
  Calendar,
  CalendarEvent,
  CalendarSettings,
  CalendarStatus,
  RecurScope,
} from '@ruvo/protocol/time/calendar';
import type {
  CalendarPatch,
  CalendarSettingsPatch,
  EventInput,
  EventPatch,
  FindTimeBody,
  RsvpBody,
} from '@ruvo/protocol/time/calendar-bodies';
import type { TodoInput, TodoListInput, TodoPatch, TodosQuery } from '@ruvo/protocol/time/todo-bodies';
import type { Todo, TodoList, TodoSuggestion } from '@ruvo/protocol/time/todos';
import type { Trigger } from '@ruvo/protocol/time/triggers';
import { recordOf } from '@ruvo/protocol/values/json-record';
import { nonsense } from '../calls/errors';
import { qs } from '../calls/query-string';
import { del, patch, path, post } from '../calls/request-options';
import { OUTSIDE_LIMIT_MS, THINKING_LIMIT_MS } from '../calls/time-limit';
import type { ApiRequest } from '../client-options';

/** What the service read out of one line of text. */
export interface QuickParseResult {
  /**
   * The type doesn't tie this to the two optional fields, so a caller still has to check that the
   * matching one is there.
   */
  kind: 'todo' | 'event';
  todo?: TodoInput;
  event?: Partial<EventInput>;
}

export interface FindTimeSlot {
  start: string;
  end: string;
}

export interface PlanBlock extends FindTimeSlot {
  todoId: string;
  title: string;
}

export interface TriggerTest {
  ok: boolean;
  nextRuns?: string[];
  /** Earlier happenings on which it would have fired. */
  matches?: { text: string }[];
}

/** A change that can be taken back. */
export interface TimeChange {
  /**
   * What `undo` takes to reverse this change.
   */
  id: string;
}

interface EventsAsked {
  from: string;
  to: string;
  /**
   * Sent as one value joined by commas: ['a b', 'c'] goes out as a+b%2Cc.
   */
  calendars?: string[];
  q?: string;
  /** With the assistant's planned runs. */
  includeAi?: boolean;
}

/** A list as it comes, by itself or under its name. What is none doesn't say that there is nothing. */
function rows<Row>(answer: unknown, name: string): Row[] {
  const list = Array.isArray(answer) ? answer : recordOf(answer)[name];
  if (!Array.isArray(list)) throw nonsense();
  return list;
}

/**
 * Every call goes through the one function handed in, and nothing is kept between calls, so they
 * need no order among themselves. Failures of that function aren't caught here and reach the
 * caller as rejections.
 */
export class TimeApi {
  constructor(private readonly api: ApiRequest) {}

  /**
   * Checks only that a list came. What its rows hold is the caller's claim through `Row`, so a
   * changed row goes unnoticed here. Meant for plain GETs, as it passes no options on.
   */
  private async list<Row>(url: string, name: string): Promise<Row[]> {
    return rows(await this.api(url), name);
  }

  // The calendar

  calendarStatus(): Promise<CalendarStatus> {
    // The return type is a claim about the service: nothing here looks at the answer's shape,
    // unlike in the calls that go through `rows`.
    return this.api('/v1/calendar/status');
  }

  calendars(): Promise<Calendar[]> {
    return this.list('/v1/calendar/calendars', 'calendars');
  }

  updateCalendar(id: string, change: CalendarPatch): Promise<Calendar> {
    // The `path` tag escapes what is put in, so an id "ev 1" becomes ev%201 and stays one part of
    // the path. A plain template string would lose that.
    return this.api(path`/v1/calendar/calendars/${id}`, patch(change));
  }

  async events({ from, to, calendars, q, includeAi }: EventsAsked): Promise<{
    events: CalendarEvent[];
    occurrences?: AutomationOccurrence[];
  }> {
    // Without `includeAi` the key is undefined and left out of the query altogether; include=false
    // is never sent.
    const query = qs({ from, to, calendars: calendars?.join(','), q, include: includeAi ? 'ai' : undefined });
    const answer = await this.api(`/v1/calendar/events${query}`);
    // Read apart from the events, because a bare list of events has no place for occurrences.
    const { occurrences } = recordOf(answer);
    // The key is there only if the service sent it. An empty list counts as sent, so a caller can
    // tell "none planned" from "not told". Unlike the events, the occurrences are only cast.
    return {
      events: rows(answer, 'events'),
      ...(occurrences ? { occurrences: occurrences as AutomationOccurrence[] } : {}),
    };
  }

  event(id: string): Promise<CalendarEvent | undefined> {
    return this.api(path`/v1/calendar/events/${id}`);
  }

  createEvent(event: EventInput): Promise<CalendarEvent> {
    return this.api('/v1/calendar/events', post(event));
  }

  updateEvent(
    id: string,
    change: EventPatch,
    scope: RecurScope = 'this',
  ): Promise<CalendarEvent | undefined> {
    // The scope travels in both the query and the body. It stands after the spread, so the
    // argument wins over a scope that `change` may carry: { title: 'x' } with 'all' sends
    // {"title":"x","scope":"all"}.
    return this.api(path`/v1/calendar/events/${id}` + qs({ scope }), patch({ ...change, scope }));
  }

  deleteEvent(id: string, scope: RecurScope = 'this', notifyGuests?: boolean): Promise<unknown> {
    // The scope is sent even when it is the default. `notifyGuests` left undefined stays out of
    // the query, while false goes out as notifyGuests=false: the two are different requests.
    return this.api(path`/v1/calendar/events/${id}` + qs({ scope, notifyGuests }), del());
  }

  rsvp(
    id: string,
    response: RsvpBody['response'],
    more: Omit<RsvpBody, 'response'> = {},
  ): Promise<CalendarEvent> {
    // `more` is spread last and would win over `response`; its type leaves that key out to prevent
    // this.
    return this.api(path`/v1/calendar/events/${id}/rsvp`, post({ response, ...more }));
  }

  async findTime(wanted: FindTimeBody): Promise<FindTimeSlot[]> {
    // What is wanted goes in a body, so this is a POST and can't use `list`, but the answer passes
    // the same check.
    return rows(await this.api('/v1/calendar/find-time', post(wanted)), 'slots');
  }

  sync(): Promise<unknown> {
    // Sets a time limit of its own for this call. It stands after the spread so that it holds
    // whatever `post` returns.
    return this.api('/v1/calendar/sync', { ...post(), limitMs: OUTSIDE_LIMIT_MS });
  }

  parse(text: string, tz?: string, now?: string): Promise<QuickParseResult> {
    // `tz` and `now` drop out of the JSON when they aren't given.
    return this.api('/v1/calendar/parse', { ...post({ text, tz, now }), limitMs: THINKING_LIMIT_MS });
  }

  updateSettings(change: CalendarSettingsPatch): Promise<CalendarSettings> {
    return this.api('/v1/calendar/settings', patch(change));
  }

  // Todos

  todos({ view, listId, date }: TodosQuery = {}): Promise<Todo[]> {
    return this.list(`/v1/todos${qs({ view, listId, date })}`, 'todos');
  }

  createTodo(todo: TodoInput): Promise<Todo> {
    return this.api('/v1/todos', post(todo));
  }

  updateTodo(id: string, change: TodoPatch): Promise<Todo | undefined> {
    return this.api(path`/v1/todos/${id}`, patch(change));
  }

  deleteTodo(id: string): Promise<unknown> {
    return this.api(path`/v1/todos/${id}`, del());
  }

  /** Puts it after `after` and before `before`. */
  reorderTodo(
    id: string,
    place: { before?: string | null; after?: string | null },
  ): Promise<Todo | undefined> {
    // The id goes in the body, not in the path. A neighbour that is null is sent as null, while
    // one left out doesn't appear at all: { after: 'a', before: null } for "t" sends
    // {"id":"t","after":"a","before":null}.
    return this.api('/v1/todos/reorder', post({ id, ...place }));
  }

  todoLists(): Promise<TodoList[]> {
    return this.list('/v1/todo-lists', 'lists');
  }

  createTodoList(list: TodoListInput): Promise<TodoList> {
    return this.api('/v1/todo-lists', post(list));
  }

  updateTodoList(id: string, change: Partial<TodoListInput>): Promise<TodoList> {
    return this.api(path`/v1/todo-lists/${id}`, patch(change));
  }

  /** Has the assistant do it. */
  runTodo(id: string): Promise<unknown> {
    return this.api(path`/v1/todos/${id}/run`, post());
  }

  todoSuggestions(): Promise<TodoSuggestion[]> {
    return this.list('/v1/todos/suggestions', 'suggestions');
  }

  acceptTodoSuggestion(id: string): Promise<unknown> {
    return this.api(path`/v1/todos/suggestions/${id}/accept`, post());
  }

  dismissTodoSuggestion(id: string): Promise<unknown> {
    return this.api(path`/v1/todos/suggestions/${id}/dismiss`, post());
  }

  planDay(date: string, todoIds?: string[]): Promise<{ blocks: PlanBlock[] }> {
    return this.api('/v1/todos/plan-day', { ...post({ date, todoIds }), limitMs: THINKING_LIMIT_MS });
  }

  // Automations

  automations({ agentId }: { agentId?: string } = {}): Promise<Automation[]> {
    return this.list(`/v1/automations${qs({ agentId })}`, 'automations');
  }

  automation(id: string): Promise<Automation> {
    return this.api(path`/v1/automations/${id}`);
  }

  createAutomation(automation: AutomationInput): Promise<Automation> {
    return this.api('/v1/automations', post(automation));
  }

  updateAutomation(id: string, change: AutomationPatch): Promise<Automation> {
    return this.api(path`/v1/automations/${id}`, patch(change));
  }

  deleteAutomation(id: string): Promise<unknown> {
    return this.api(path`/v1/automations/${id}`, del());
  }

  rotateAutomationWebhook(id: string): Promise<unknown> {
    return this.api(path`/v1/automations/${id}/webhook/rotate`, post());
  }

  pauseAutomation(id: string): Promise<Automation> {
    return this.api(path`/v1/automations/${id}/pause`, post());
  }

  resumeAutomation(id: string): Promise<Automation> {
    return this.api(path`/v1/automations/${id}/resume`, post());
  }

  runAutomation(id: string): Promise<unknown> {
    return this.api(path`/v1/automations/${id}/run`, post());
  }

  /** The run as it stands then: it may have ended before. */
  cancelAutomationRun(id: string, runId: string): Promise<AutomationRun> {
    // Both ids are escaped separately. `cancelAutomation` names no run and only returns what the
    // service answers.
    return this.api(path`/v1/automations/${id}/runs/${runId}/cancel`, post());
  }

  cancelAutomation(id: string): Promise<unknown> {
    return this.api(path`/v1/automations/${id}/cancel`, post());
  }

  /** For one that isn't saved yet, the id is "draft". */
  testAutomation(id: string, trigger?: Trigger): Promise<TriggerTest> {
    // A draft has to bring its trigger along. Without one the key drops out of the JSON and the
    // body says nothing about it.
    return this.api(path`/v1/automations/${id}/test`, post({ trigger }));
  }

  automationRuns(id: string, limit = 50): Promise<AutomationRun[]> {
    // The limit is always in the query, also when the caller names none: limit=50.
    return this.list(path`/v1/automations/${id}/runs` + qs({ limit }), 'runs');
  }

  occurrences(from: string, to: string): Promise<AutomationOccurrence[]> {
    return this.list(`/v1/automations/occurrences${qs({ from, to })}`, 'occurrences');
  }

  /** Tells of something here that automations wait for. */
  signal(news: SignalBody): Promise<unknown> {
    return this.api('/v1/automations/signal', post(news));
  }

  // Changes to all of them

  changes(entity?: string): Promise<TimeChange[]> {
    return this.list(`/v1/changes${qs({ entity })}`, 'changes');
  }

  undo(changeId: string): Promise<unknown> {
    return this.api(path`/v1/changes/${changeId}/undo`, post());
  }
}
