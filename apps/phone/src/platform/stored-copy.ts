/** A copy of a stored file on this device: its own folder, and its name there. */
export interface StoredCopy {
  folder: string;
  name: string;
}

export interface Download extends StoredCopy {
  url: string;
  headers: Record<string, string>;
  /** Ends it. What has arrived by then is deleted. */
  signal: AbortSignal;
}
