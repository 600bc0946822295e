/** A phone's screen reader finds by itself where to go on. */
export const useHeir = (_news?: unknown) => ({});
