// Where the app shows study items.

/** Null for a kind that has no screen. */
export function eduRoute(kind: string, id: string): string | null {
  switch (kind) {
    case 'quiz':
    case 'test':
      return `/learn/quiz/${id}`;
    case 'deck':
      return `/learn/review?deckId=${id}`;
    case 'notes':
    case 'plan':
    case 'set':
      return `/learn/${kind}/${id}`;
    // A batch is an assignment without a class.
    case 'assignment':
    case 'batch':
      return `/learn/grade/${id}`;
    default:
      return null;
  }
}

export const captureRoute = (token: string) => `/learn/capture/${encodeURIComponent(token)}`;
