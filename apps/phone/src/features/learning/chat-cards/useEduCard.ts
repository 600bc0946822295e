import { useEffect, useEffectEvent, useState } from 'react';
import { invalidateEduCard, loadEduCard } from '#/features/learning/card-cache';
import { errorText } from '#/state/connection/error-text';

interface Loaded<Data> {
  data: Data | null;
  error: string | null;
}

/** What a card shows. `reload` asks again, and keeps what is shown until the answer is there. */
export function useEduCard<Data>(kind: string, id: string, load: () => Promise<Data>) {
  const [loaded, setLoaded] = useState<Loaded<Data>>({ data: null, error: null });
  const [reloads, setReloads] = useState(0);
  const fetch = useEffectEvent(load);
  useEffect(() => {
    if (reloads > 0) invalidateEduCard(kind, id);
    let isShown = true;
    loadEduCard(kind, id, () => fetch()).then(
      (data) => isShown && setLoaded({ data, error: null }),
      (error) => isShown && setLoaded((before) => ({ ...before, error: errorText(error) })),
    );
    return () => {
      isShown = false;
    };
  }, [kind, id, reloads]);
  return { ...loaded, reload: () => setReloads((count) => count + 1) };
}
