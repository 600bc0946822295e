export interface ExportDownload {
  name: string;
  url: string;
  headers: Record<string, string>;
  /** How large it is, if that is known. */
  size?: number;
  /** Ends it. What has arrived by then is deleted. */
  signal: AbortSignal;
}
