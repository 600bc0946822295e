import { useState } from 'react';

/** For a button that stops something: once pressed it rests, unless the service didn't hear of it. */
export function useStopping(stop: () => Promise<boolean>) {
  const [isStopping, setStopping] = useState(false);
  const press = async () => {
    setStopping(true);
    if (!(await stop())) setStopping(false);
  };
  return [isStopping, press] as const;
}
