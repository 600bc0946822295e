import { recordOf } from '@ruvo/protocol/values/json-record';
import { readRows } from '../calls/read-rows';
import type { ApiRequest } from '../client-options';

/** What the calls of an organization are built with. */
export interface OrgCalls {
  api: ApiRequest;
  /** The list that the answer has under this name. */
  rows<Row = unknown>(path: string, name: string, read?: (row: unknown) => Row | null): Promise<Row[]>;
  /** The answer of a GET, its body unread. */
  download(path: string): Promise<Response>;
}

export const orgCalls = (api: ApiRequest, download: OrgCalls['download']): OrgCalls => ({
  api,
  download,
  rows: async <Row>(path: string, name: string, read = (row: unknown) => row as Row | null) =>
    readRows(recordOf(await api(path))[name], read),
});
