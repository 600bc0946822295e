import { useEffect, useEffectEvent, useState } from 'react';
import { Button } from '#/design/buttons/Button';
import { haptic } from '#/design/buttons/haptic';
import { TitledPage } from '#/design/headers/TitledPage';
import { confirm, notice } from '#/design/overlays/dialog';
import { SkeletonRows } from '#/design/status/SkeletonRows';
import { Card } from '#/design/surfaces/Card';
import { Empty } from '#/design/surfaces/Empty';
import { NotLoaded } from '#/design/surfaces/NotLoaded';
import { Row } from '#/design/surfaces/Row';
import { speak } from '#/design/text/speak';
import { verbatim } from '#/design/text/verbatim';
import { space } from '#/design/theme';
import { tr } from '#/i18n/lookup';
import { accountSignal } from '#/state/account/account-signal';
import { forAccount } from '#/state/account/for-account';
import { failureText } from '#/state/connection/friendly';
import { ostrel } from '#/state/connection/ostrel';
import { refreshConnections, refreshMe } from '#/state/lifecycle/account-loads';
import {
  disconnectsCard,
  serviceLabel,
  titleOf,
  type VaultItem,
  vaultItemsIn,
  vaultMeta,
} from './vault-words';

const vaultNow = async () => vaultItemsIn(await ostrel.vault());

async function forgetItem(id: string) {
  await ostrel.deleteVaultItem(id).catch(async (error) => {
    // Only the answer may have got lost, or another device was first.
    const left = await vaultNow().catch(() => null);
    if (!left || left.some((item) => item.id === id)) throw error;
  });
}

/** What the vault holds. Nobody sees the secrets themselves again. */
export function CredentialsSection() {
  const [items, setItems] = useState<VaultItem[]>();
  const [failure, setFailure] = useState<string>();
  const [deleting, setDeleting] = useState<ReadonlySet<string>>(new Set());

  async function load() {
    setFailure(undefined);
    await forAccount(vaultNow).then(setItems, (error) => setFailure(failureText(error)));
  }
  const opened = useEffectEvent(load);
  useEffect(() => void opened(), []);

  async function remove(item: VaultItem) {
    const { id, service } = item;
    const account = accountSignal();
    const what = disconnectsCard(service)
      ? 'This also disconnects this service. Ruvo stops using it until you connect it again.'
      : 'Ruvo will ask again the next time it needs it.';
    const isSure = await confirm({
      title: 'Delete credential?',
      message: verbatim(`${serviceLabel(service)}\n${tr(what)}`),
      action: 'Delete',
      destructive: true,
    });
    if (!isSure || account.aborted) return;
    setDeleting((ids) => new Set(ids).add(id));
    try {
      await forAccount(() => forgetItem(id));
      void haptic.success();
      setItems((known) => known?.filter((one) => one.id !== id));
      void refreshMe();
      void refreshConnections();
    } catch (error) {
      if (!account.aborted) void notice("Couldn't delete it", failureText(error));
    }
    setDeleting((ids) => new Set([...ids].filter((other) => other !== id)));
  }

  const rowOf = (item: VaultItem) => (
    <Row
      key={item.id}
      icon="key-outline"
      title={verbatim(titleOf(item))}
      subtitle={verbatim(vaultMeta(item))}
      right={
        <Button
          kind="secondary"
          size="sm"
          title="Delete"
          accessibilityLabel={speak('Delete', verbatim(titleOf(item)))}
          busy={deleting.has(item.id)}
          onPress={() => void remove(item)}
        />
      }
    />
  );
  return (
    <TitledPage
      title="Saved credentials"
      lead="Saved logins and keys live in your encrypted vault. Their values are never shown."
    >
      {failure ? (
        <NotLoaded title="Couldn't load your credentials" body={failure} onRetry={() => void load()} />
      ) : null}
      {!failure && !items ? <SkeletonRows n={3} /> : null}
      {!failure && items?.length === 0 ? (
        <Empty
          icon="key-outline"
          title="Nothing saved yet"
          body="When Ruvo needs a login, it asks with a secure form."
        />
      ) : null}
      {!failure && items?.length ? <Card style={{ marginTop: space(4) }}>{items.map(rowOf)}</Card> : null}
    </TitledPage>
  );
}
