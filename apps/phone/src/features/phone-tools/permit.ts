import type { Proceed } from './handler';

/** Asks for the system's permission. Somebody may think about it for longer than the call lasts. */
export async function permit(ask: () => Promise<boolean>, what: string, proceed: Proceed): Promise<void> {
  if (!(await ask())) throw new Error(`permission_denied: ${what}`);
  proceed();
}
