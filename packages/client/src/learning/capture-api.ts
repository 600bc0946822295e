// Photos on their way from a phone to whatever collects them, and stored files.

import type { CaptureSession, PublicCapture } from '@ruvo/protocol/learning/study-answers';
import { query } from '../calls/query-string';
import { del, path, post } from '../calls/request-options';
import type { RequestOptions } from '../client-options';
import { StudyApi } from './study-api';

/** Whoever has the token of a session may use it, signed in or not. */
const WITHOUT_SIGN_IN = { auth: false } as const;

const bytes = (body: BodyInit, contentType: string, signal?: AbortSignal): RequestOptions => ({
  method: 'POST',
  headers: { 'content-type': contentType },
  body,
  signal,
});

export class CaptureApi extends StudyApi {
  createCapture(target: { kind: string; id: string }): Promise<CaptureSession> {
    return this.api('/capture', post({ target }));
  }

  capture(id: string): Promise<{ items: { id: string; blob: string }[] }> {
    return this.api(path`/capture/${id}`);
  }

  closeCapture(id: string): Promise<unknown> {
    return this.api(path`/capture/${id}`, del());
  }

  consumeCapture(id: string, itemIds: readonly string[]): Promise<unknown> {
    return this.api(path`/capture/${id}/consume`, post({ itemIds }));
  }

  capturePublic(token: string): Promise<PublicCapture> {
    return this.api(path`/capture/t/${token}`, WITHOUT_SIGN_IN);
  }

  captureUpload(
    token: string,
    photo: BodyInit,
    contentType: string,
    signal?: AbortSignal,
  ): Promise<{ itemId: string }> {
    const options = { ...bytes(photo, contentType, signal), ...WITHOUT_SIGN_IN };
    return this.api(path`/capture/t/${token}/items`, options);
  }

  captureDelete(token: string, itemId: string): Promise<unknown> {
    return this.api(path`/capture/t/${token}/items/${itemId}`, { ...del(), ...WITHOUT_SIGN_IN });
  }

  captureDone(token: string): Promise<unknown> {
    return this.api(path`/capture/t/${token}/done`, { ...post(), ...WITHOUT_SIGN_IN });
  }

  // Files

  uploadBlob(body: BodyInit, contentType: string, name: string, signal?: AbortSignal): Promise<unknown> {
    return this.api(`/blobs${query({ name })}`, bytes(body, contentType, signal));
  }

  /** A query carries its own right to the file. */
  blob(key: string, access?: object): Promise<Response> {
    const address = key.split('/').map(encodeURIComponent).join('/');
    return this.raw(`/blobs/${address}${query(access ?? {})}`, access && WITHOUT_SIGN_IN);
  }
}
