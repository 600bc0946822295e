// What the assistant fetches and converts on its machine, and the cards that name a film or a series.

export const DOWNLOAD_SCHEME = 'ostrel-download:';
export const TITLE_SCHEME = 'ostrel-title:';
export const MEDIA_JOB_RE = /^m_[0-9a-f]{10}$/;
export const TITLE_CARD_RE = /^w_[0-9a-f]{10}$/;

export interface MediaJob {
  state?: string;
  progress?: { convertPct?: number; done?: number; total?: number };
}

export const ostrelDownloadId = (href?: string | null) => idIn(href, DOWNLOAD_SCHEME, MEDIA_JOB_RE);
export const ostrelTitleId = (href?: string | null) => idIn(href, TITLE_SCHEME, TITLE_CARD_RE);

function idIn(href: string | null | undefined, scheme: string, form: RegExp): string | null {
  if (!href?.startsWith(scheme)) return null;
  const id = href.slice(scheme.length).split(/[?#]/, 1)[0] ?? '';
  return form.test(id) ? id : null;
}

/** Null while nobody knows. */
export function downloadPercent({ state, progress = {} }: MediaJob): number | null {
  const { convertPct, done = 0, total } = progress;
  if (state === 'converting') return typeof convertPct === 'number' ? convertPct : null;
  return total ? Math.min(100, Math.max(0, Math.floor((100 * done) / total))) : null;
}

/** Where a title can be watched. */
export function safeProviderUrl(url?: string | null): string | null {
  try {
    const { protocol, href } = new URL(url ?? '');
    return protocol === 'https:' ? href : null;
  } catch {
    return null;
  }
}

/** The player that sets no cookies before it is pressed. */
export const trailerEmbedUrl = (videoId?: string | null): string | null =>
  /^[\w-]{11}$/.test(videoId ?? '')
    ? `https://www.youtube-nocookie.com/embed/${videoId}?autoplay=1&rel=0`
    : null;
