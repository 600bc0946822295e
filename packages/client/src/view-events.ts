import type { SseEvent } from './sse';
import { attempt } from './tell';

/** Who looks at something live: its view (what there is to see) and its frames (the pictures). */
export interface ViewHandlers {
  onView?: (view: unknown) => void;
  onFrame?: (frame: unknown) => void;
}

/** Hands an event of a live view over. One that can't be read is dropped, and the stream goes on. */
export function handViewEvent({ event, data }: SseEvent, { onView, onFrame }: ViewHandlers): void {
  const handler = event === 'view' ? onView : event === 'frame' ? onFrame : undefined;
  attempt(() => handler?.(JSON.parse(data)));
}
