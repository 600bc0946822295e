import { useAsked } from './useAsked';

/** An export that ends in the phone's share sheet. */
export function useExport(run: () => Promise<unknown>) {
  const { busy, ask } = useAsked("Couldn't export", run);
  return { exporting: busy, start: () => void ask() };
}
