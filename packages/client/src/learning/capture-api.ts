// Photos on their way from a phone to whatever collects them, and stored files.

import type { CaptureSession, PublicCapture } from '@ruvo/protocol/learning/study-answers';
import { query } from '../calls/query-string';
import { del, path, post } from '../calls/request-options';
import type { RequestOptions } from '../client-options';
import type { EduCalls } from './edu-calls';
import { readAs } from './read-as';

/** Whoever has the token of a session may use it, signed in or not. */
const WITHOUT_SIGN_IN = { auth: false } as const;

const bytes = (body: BodyInit, contentType: string, signal?: AbortSignal): RequestOptions => ({
  method: 'POST',
  headers: { 'content-type': contentType },
  body,
  signal,
  // Photos come from phones, often from where the signal is weak.
  isLong: true,
});

export const captureApi = ({ api, raw }: EduCalls) => ({
  createCapture(target: { kind: string; id: string }): Promise<CaptureSession> {
    return readAs({ id: '', token: '' }, api('/capture', post({ target })));
  },

  capture(id: string): Promise<{ items: { id: string; blob: string }[] }> {
    return readAs({ items: [{ id: '', blob: '' }] }, api(path`/capture/${id}`));
  },

  closeCapture(id: string): Promise<unknown> {
    return api(path`/capture/${id}`, del());
  },

  consumeCapture(id: string, itemIds: readonly string[]): Promise<unknown> {
    return api(path`/capture/${id}/consume`, post({ itemIds }));
  },

  capturePublic(token: string): Promise<PublicCapture> {
    return readAs({ status: '' }, api(path`/capture/t/${token}`, WITHOUT_SIGN_IN));
  },

  captureUpload(
    token: string,
    photo: BodyInit,
    contentType: string,
    signal?: AbortSignal,
  ): Promise<{ itemId: string }> {
    const options = { ...bytes(photo, contentType, signal), ...WITHOUT_SIGN_IN };
    return readAs({ itemId: '' }, api(path`/capture/t/${token}/items`, options));
  },

  captureDelete(token: string, itemId: string): Promise<unknown> {
    return api(path`/capture/t/${token}/items/${itemId}`, { ...del(), ...WITHOUT_SIGN_IN });
  },

  captureDone(token: string): Promise<unknown> {
    return api(path`/capture/t/${token}/done`, { ...post(), ...WITHOUT_SIGN_IN });
  },

  // Files

  uploadBlob(body: BodyInit, contentType: string, name: string, signal?: AbortSignal): Promise<unknown> {
    return api(`/blobs${query({ name })}`, bytes(body, contentType, signal));
  },

  /** A query carries its own right to the file. */
  blob(key: string, access?: object): Promise<Response> {
    const address = key.split('/').map(encodeURIComponent).join('/');
    return raw(`/blobs/${address}${query(access ?? {})}`, access && WITHOUT_SIGN_IN);
  },
});
