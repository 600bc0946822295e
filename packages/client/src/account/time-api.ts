import type { ApiRequest } from '../client-options';

/** The calls of calendars, to-dos and automations. */
export class TimeApi {
  constructor(protected readonly api: ApiRequest) {}
}
