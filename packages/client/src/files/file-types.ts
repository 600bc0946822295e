// The file service's records, as far as the app reads them.

export interface FileInfo {
  id: string;
  name: string;
  mime: string;
  /** Bytes. */
  size: number;
  kind: string;
  hasThumb?: boolean;
  /** Of a document; slides and sheets count as pages. */
  pages?: number;
  /** Of an image, in pixels. */
  width?: number;
  height?: number;
  /** An ISO date. */
  createdAt?: string;
}

export interface FileQuery {
  sessionId?: string;
  /** The one that file records carry, such as "in". */
  direction?: string;
  /** Words to search for. */
  q?: string;
  kinds?: string[];
  /** The last file of the page before. */
  before?: string;
  beforeId?: string;
  limit?: number;
}
