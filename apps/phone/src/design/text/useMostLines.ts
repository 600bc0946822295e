import { ROW_MAX_SCALE } from './font-caps';
import { useFontScale } from './font-scale';

/** How many lines a text may take that may take `lines` at its usual size: enlarged, it says as much on more of them. */
export function useMostLines(lines: number | undefined) {
  const scale = useFontScale(ROW_MAX_SCALE);
  return lines && Math.round(lines * scale);
}
