import { useEffect, useState } from 'react';
import { REDUCED_MOTION } from '#/design/motion/motion';
import { Reveal } from './reveal';

/** As much of a growing text as should be seen by now. `live`: it still grows. */
export function useSmoothText(text: string, live: boolean): string {
  const [shown, setShown] = useState(text);
  const [reveal] = useState(() => new Reveal(text, setShown));
  useEffect(() => {
    if (!REDUCED_MOTION) reveal.follow(text, live);
  }, [reveal, text, live]);
  useEffect(() => () => reveal.stop(), [reveal]);
  return REDUCED_MOTION || !text.startsWith(shown) ? text : shown;
}
