/** A file that somebody has chosen on this device. */
export interface PickedFile {
  /** Where it can be read and shown. */
  uri: string;
  name: string;
  /** Bytes, where they are known. */
  size?: number;
  mime?: string;
  /** The file itself, in a browser. */
  blob?: Blob;
}

export interface Picture {
  uri: string;
  /** Pixels; 0 when nobody knows. */
  width: number;
  height: number;
  /** The file itself, in a browser. */
  blob?: Blob;
}

/** One side, in pixels. The other follows. */
export type Resize = { width: number } | { height: number };
