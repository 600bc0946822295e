import { catalogEntry } from '@ruvo/protocol/connections/catalog';
import { useMemo } from 'react';
import { type ConnectionCard, mergeConnections } from '#/features/connections/connection-cards';
import { useStore } from '#/state/account/account-store';

/** The service as the server has it now; null while that isn't known. */
export function useAskedService(id: string): ConnectionCard | null {
  const listed = useStore(({ connections }) => connections?.find((connection) => connection.id === id));
  return useMemo(() => {
    const entry = catalogEntry(id);
    return (listed && mergeConnections([listed], entry ? [entry] : [])[0]) ?? null;
  }, [listed, id]);
}
