// Short ways to write a call: its path, its method and its JSON body.

import type { RequestOptions } from './client-options';

/** A path whose inserted values are percent-encoded, each as one segment. */
export const path = (texts: TemplateStringsArray, ...values: (string | number)[]): string =>
  String.raw({ raw: texts }, ...values.map(encodeURIComponent));

export const post = (json: object = {}): RequestOptions => ({ method: 'POST', json });
export const put = (json: object): RequestOptions => ({ method: 'PUT', json });
export const patch = (json: object): RequestOptions => ({ method: 'PATCH', json });
export const del = (json?: object): RequestOptions => ({ method: 'DELETE', json });
