// Short ways to write a call, its path, its method and its JSON body, and to read its answer.

import { listOf, recordOf } from '@ruvo/protocol/values/json-record';
import type { ApiRequest, RequestOptions } from '../client-options';

/** A path whose inserted values are percent-encoded, each as one segment. */
export const path = (texts: TemplateStringsArray, ...values: (string | number)[]): string =>
  String.raw({ raw: texts }, ...values.map(encodeURIComponent));

export const post = (json: object = {}): RequestOptions => ({ method: 'POST', json });
export const put = (json: object): RequestOptions => ({ method: 'PUT', json });
export const patch = (json: object): RequestOptions => ({ method: 'PATCH', json });
export const del = (json?: object): RequestOptions => ({ method: 'DELETE', json });

/** The list that an answer carries under a name, or an empty one. Its rows are taken as the server sends them. */
export const listIn = <Row>(answer: unknown, name: string): Row[] => listOf(recordOf(answer)[name]) as Row[];

/** The same calls, with this time limit where they name none. */
export const withLimit =
  (call: ApiRequest, limitMs: number): ApiRequest =>
  (url, options) =>
    call(url, { limitMs, ...options });
