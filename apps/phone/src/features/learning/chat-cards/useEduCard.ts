import { useEffect, useEffectEvent, useState } from 'react';
import { invalidateEduCard, loadEduCard, loadedEduCard } from '#/features/learning/card-cache';
import { errorText } from '#/state/connection/error-text';

/** What a card shows. `reload` asks again, and keeps what is shown until the answer is there. */
export function useEduCard<Data>(kind: string, id: string, load: () => Promise<Data>) {
  const [data, setData] = useState(() => loadedEduCard<Data>(kind, id));
  const [error, setError] = useState<string | null>(null);
  const [reloads, setReloads] = useState(0);
  const fetch = useEffectEvent(load);
  useEffect(() => {
    if (reloads > 0) invalidateEduCard(kind, id);
    let isShown = true;
    loadEduCard(kind, id, () => fetch()).then(
      (loaded) => isShown && setData(loaded),
      (failure) => isShown && setError(errorText(failure)),
    );
    return () => {
      isShown = false;
    };
  }, [kind, id, reloads]);
  return { data, error, reload: () => setReloads((count) => count + 1) };
}
