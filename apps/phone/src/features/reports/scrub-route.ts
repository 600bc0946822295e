const ID = /^[\da-f-]{8,}$|^[\w-]{16,}$|\d{3}/i;

/** A route without its query, and with ":id" for whatever may name a chat or a person. */
export function scrubRoute(route: string): string {
  const [path = ''] = route.split(/[?#]/, 1);
  return (
    path
      .split('/')
      .map((segment) => (ID.test(segment) ? ':id' : segment))
      .join('/') || '/'
  );
}

const PRIVATE = new Set(['sign-in', 'auth', 'payments', 'computers', 'activity', 'creating']);

/** Whether a picture of the screen may go with a report. */
export function screenshotAllowed(route: string): boolean {
  const [first = ''] = route.trim().replace(/^\/+/, '').split(/[/?#]/, 1);
  return !PRIVATE.has(first.toLowerCase());
}
