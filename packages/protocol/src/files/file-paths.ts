// Where the file service answers.

/** On the edge base. All of the service's addresses lie below it. */
export const FILES_EDGE_PATH = '/u/ostrel-cloud/files';

export interface FilePathOptions {
  /** The image scaled to this width. */
  width?: number;
  thumb?: boolean;
  preview?: boolean;
  /** Ask for a download instead of something to show. */
  download?: boolean;
}

export function filePath(id: string, { width, thumb, preview, download }: FilePathOptions = {}): string {
  const path = `${FILES_EDGE_PATH}/${encodeURIComponent(id)}`;
  if (width) return `${path}/img?w=${Math.max(1, Math.round(width))}`;
  if (thumb) return `${path}/thumb`;
  if (preview) return `${path}/preview`;
  return download ? `${path}?download=1` : path;
}

/** A media job or a title card. */
export const mediaJobPath = (id: string) => `${FILES_EDGE_PATH}/media/${encodeURIComponent(id)}`;

// The same places as the service itself names them, without the edge's prefix.

export const fileMediaPath = (id: string) => `/ostrel-cloud/files/${encodeURIComponent(id)}`;
export const jobStreamPath = (id: string) => `/ostrel-cloud/files/media/${encodeURIComponent(id)}/stream`;
