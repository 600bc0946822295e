import { attempt } from '../tell';
import type { SseEvent } from './sse';

/** What a live view sends: the view itself (what there is to see) and frames (the pictures). */
export interface ViewHandlers {
  onView?: (view: unknown) => void;
  onFrame?: (frame: unknown) => void;
}

/** Passes an event of a live view on. One that can't be read is dropped, and the stream goes on. */
export function handViewEvent({ event, data }: SseEvent, { onView, onFrame }: ViewHandlers): void {
  attempt(() => {
    if (event === 'view') onView?.(JSON.parse(data));
    if (event === 'frame') onFrame?.(JSON.parse(data));
  });
}
