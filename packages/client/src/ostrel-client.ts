// The one object through which the app reaches its servers: everything of the layers below, the realtime socket,
// the assistant's remote browser, and stored files and media.

import type { ScreensView } from '@ruvo/protocol/computers/computer-screens';
import type { BrowserFrame, BrowserInput, BrowserView } from '@ruvo/protocol/computers/remote-browser';
import {
  FILES_EDGE_PATH,
  type FilePathOptions,
  filePath,
  mediaJobPath,
} from '@ruvo/protocol/files/file-paths';
import type { FileLink } from '@ruvo/protocol/files/public-links';
import { recordOf } from '@ruvo/protocol/values/json-record';
import { nonsense } from './calls/errors';
import { qs } from './calls/query-string';
import { del, listIn, path, post } from './calls/request-options';
import { SessionsDomain } from './chats/sessions-domain';
import type { RequestOptions } from './client-options';
import { BROWSER_PATH } from './constants';
import type { FileInfo, FileQuery } from './files/file-types';
import { type UploadOptions, uploadFile } from './files/upload-file';
import type { UploadSource } from './files/upload-source';
import { type ConnectOptions, RealtimeConnection, type RealtimeHandle } from './socket/realtime';
import { readSse } from './streams/sse';
import { handViewEvent, type ViewHandlers } from './streams/view-events';
import type { ScreensStreamOptions } from './streams/watch-screens';

/** A media URL is not used any more this long before it expires. */
const MEDIA_URL_MARGIN_MS = 600_000;
const SEARCH_TEXT_MAX = 200;

let browserChecks: typeof import('@ruvo/protocol/computers/remote-browser') | undefined;

/** Called when a remote browser is first asked for. */
export async function loadBrowserChecks() {
  browserChecks ??= await import('@ruvo/protocol/computers/remote-browser');
  return browserChecks;
}

interface BrowserStreamOptions {
  onView?: (view: BrowserView) => void;
  onFrame?: (frame: BrowserFrame) => void;
  /** The tabs to watch; all when left out. */
  tabs?: string[];
  signal?: AbortSignal;
  onActivity?: () => void;
}

export class OstrelClient extends SessionsDomain {
  private readonly mediaUrls = new Map<string, { url: string; until: number; sameSignIn: () => boolean }>();

  /** Opens the realtime socket and keeps it until the handle is closed or the user signs out. */
  connect(options: ConnectOptions = {}): RealtimeHandle {
    return new RealtimeConnection(this, options);
  }

  /** Asks the server whether the sign-in is still good. If not, the call fails and the tokens are dropped. */
  async probeSession(): Promise<void> {
    if (!this.signedIn) return;
    await this.raw('api', '/v1/me').catch(() => {});
  }

  /** For downloads made outside the client. */
  async authHeaders(): Promise<Record<string, string>> {
    const token = await this.accessToken();
    return token ? { authorization: `Bearer ${token}` } : {};
  }

  // The assistant's remote browser

  async browserView(): Promise<BrowserView> {
    const { parseBrowserView } = await loadBrowserChecks();
    const answer = await this.edge(`${BROWSER_PATH}/view`);
    try {
      return parseBrowserView(answer);
    } catch {
      throw nonsense();
    }
  }

  /** One connection: whoever watches for longer opens it again. */
  async browserStream({
    tabs = [],
    signal,
    onActivity,
    onView,
    onFrame,
  }: BrowserStreamOptions = {}): Promise<void> {
    const { parseBrowserFrame, parseBrowserView } = await loadBrowserChecks();
    const query = tabs.length > 0 ? `?tabs=${tabs.map(encodeURIComponent).join(',')}` : '';
    const response = await this.openStream(`${BROWSER_PATH}/stream${query}`, { signal });
    onActivity?.();
    const handlers: ViewHandlers = {
      onView: (view) => onView?.(parseBrowserView(view)),
      onFrame: (frame) => onFrame?.(parseBrowserFrame(frame)),
    };
    await readSse(response, (event) => handViewEvent(event, handlers), signal, onActivity);
  }

  browserInput(input: BrowserInput): Promise<unknown> {
    return this.edge(`${BROWSER_PATH}/input`, post(input));
  }

  releaseBrowserTab(id: string): Promise<unknown> {
    return this.edge(BROWSER_PATH + path`/tabs/${id}/release`, post());
  }

  closeBrowserTab(id: string): Promise<unknown> {
    return this.edge(BROWSER_PATH + path`/tabs/${id}`, del());
  }

  activateBrowserTab(id: string): Promise<unknown> {
    return this.edge(BROWSER_PATH + path`/tabs/${id}/activate`, post());
  }

  // The screens of paired computers

  screensView(sessionId?: string): Promise<ScreensView> {
    return this.screens.view(sessionId);
  }

  streamScreens(options: ScreensStreamOptions): Promise<void> {
    const { kicks, random } = this.opts;
    return this.screens.stream({ clock: this.clock, kicks, random, ...options });
  }

  // Stored files and their links

  fileMeta(id: string): Promise<FileInfo> {
    return this.edge(`${filePath(id)}/meta`);
  }

  async listFiles(query: FileQuery & { signal?: AbortSignal } = {}): Promise<FileInfo[]> {
    return (await this.listFilesPage(query)).files;
  }

  /** `more` says whether older files follow. */
  async listFilesPage({ signal, ...query }: FileQuery & { signal?: AbortSignal } = {}): Promise<{
    files: FileInfo[];
    more: boolean;
  }> {
    const answer = await this.edge(FILES_EDGE_PATH + fileQuery(query), { signal });
    if (Array.isArray(answer)) return { files: answer, more: false };
    return { files: listIn(answer, 'files'), more: recordOf(answer).more === true };
  }

  uploadFile(source: UploadSource, options?: UploadOptions): Promise<FileInfo> {
    return uploadFile(this, source, options);
  }

  deleteFile(id: string): Promise<unknown> {
    return this.edge(filePath(id), del());
  }

  restoreFile(id: string): Promise<unknown> {
    return this.edge(`${filePath(id)}/restore`, post());
  }

  createFileLink(id: string, { expiresInDays }: { expiresInDays?: number } = {}): Promise<FileLink> {
    return this.edge(`${filePath(id)}/links`, post({ expiresInDays: expiresInDays || undefined }));
  }

  /** Of one file, or of all. */
  async listFileLinks(id?: string): Promise<FileLink[]> {
    return listIn(await this.edge(`${id ? filePath(id) : FILES_EDGE_PATH}/links`), 'links');
  }

  revokeFileLink(linkId: string): Promise<unknown> {
    return this.edge(FILES_EDGE_PATH + path`/links/${linkId}`, del());
  }

  /** The stored file behind a path on the assistant's machine. */
  resolveFile(mediaPath: string): Promise<FileInfo> {
    return this.edge(`${FILES_EDGE_PATH}/resolve`, post({ path: mediaPath }));
  }

  /** The answer with the file, unread. */
  fetchFile(
    id: string,
    { signal, headers, ...options }: FilePathOptions & Pick<RequestOptions, 'signal' | 'headers'> = {},
  ): Promise<Response> {
    return this.raw('edge', filePath(id, options), { signal, headers });
  }

  fileUrl(id: string, options?: FilePathOptions): string {
    return this.opts.edgeUrl + filePath(id, options);
  }

  // Media

  /**
   * A URL that works for a while without a token. It is remembered for this sign-in only: another account's file may
   * have the same path.
   */
  async mediaUrl(mediaPath: string): Promise<string> {
    const known = this.mediaUrls.get(mediaPath);
    if (known?.sameSignIn() && known.until > this.clock.now()) return known.url;
    const sameSignIn = this.markSignIn();
    const answer = await this.edge<{ url: string; expiresAt: string }>(
      '/u/edge/media-url',
      post({ path: mediaPath }),
    );
    const url = this.opts.edgeUrl + answer.url;
    const until = Date.parse(answer.expiresAt) - MEDIA_URL_MARGIN_MS;
    this.mediaUrls.set(mediaPath, { url, until, sameSignIn });
    return url;
  }

  mediaJob(id: string, signal?: AbortSignal): Promise<unknown> {
    return this.edge(mediaJobPath(id), { signal });
  }

  cancelMediaJob(id: string): Promise<unknown> {
    return this.edge(mediaJobPath(id), del());
  }

  titleCard(id: string, signal?: AbortSignal): Promise<unknown> {
    return this.mediaJob(id, signal);
  }

  /** The answer with the image, unread. */
  titleCardImage(id: string, signal?: AbortSignal): Promise<Response> {
    return this.raw('edge', `${mediaJobPath(id)}/image`, { signal });
  }
}

const fileQuery = ({ sessionId, direction, q, kinds, before, beforeId, limit }: FileQuery) =>
  qs({
    session: sessionId,
    direction,
    q: q?.trim().slice(0, SEARCH_TEXT_MAX),
    kind: kinds?.join(','),
    before,
    beforeId: before && beforeId,
    limit: limit || undefined,
  });
