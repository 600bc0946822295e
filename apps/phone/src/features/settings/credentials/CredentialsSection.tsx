/*
 * Lists the saved vault items and lets the user delete one after a confirmation. The rows come
 * from useRecord, which runs vaultNow, and the screen picks a failure notice, a skeleton, an empty
 * state or a card of rows from the items and error it gets back. A deletion goes from the row's
 * button through remove to forgetItem, then reloads the list and refreshes the account and its
 * connections. The wording of each row comes from vault-words.
 */
import { useState } from 'react';
import { Button } from '#/design/buttons/Button';
import { haptic } from '#/design/buttons/haptic';
import { TitledPage } from '#/design/headers/TitledPage';
import { confirm } from '#/design/overlays/dialog';
import { SkeletonRows } from '#/design/status/SkeletonRows';
import { Card } from '#/design/surfaces/Card';
import { Empty } from '#/design/surfaces/Empty';
import { NotLoaded } from '#/design/surfaces/NotLoaded';
import { Row } from '#/design/surfaces/Row';
import { speak } from '#/design/text/speak';
import { verbatim } from '#/design/text/verbatim';
import { space } from '#/design/theme';
import { tellFailure } from '#/features/shared/do-or-tell';
import { useRecord } from '#/features/shared/useRecord';
import { tr } from '#/i18n/lookup';
import { accountSignal } from '#/state/account/account-signal';
import { ostrel } from '#/state/connection/ostrel';
import { sure } from '#/state/connection/sure';
import { refreshConnections, refreshMe } from '#/state/lifecycle/account-loads';
import {
  disconnectsCard,
  serviceLabel,
  titleOf,
  type VaultItem,
  vaultItemsIn,
  vaultMeta,
} from './vault-words';

/**
 * Reads the vault afresh on each call. It serves both the list on screen and the check in
 * forgetItem, so both see the same filtered rows.
 */
const vaultNow = async () => vaultItemsIn(await ostrel.vault());

/**
 * Pairs the delete call with a look at the vault. The look gives true once no item has this id,
 * and undefined while the item is still listed, so an item that is already gone counts as deleted.
 */
const forgetItem = (id: string) =>
  sure<unknown>(
    () => ostrel.deleteVaultItem(id),
    async () => ((await vaultNow()).some((item) => item.id === id) ? undefined : true),
    { again: true },
  );

/** What the vault holds. Nobody sees the secrets themselves again. */
export function CredentialsSection() {
  const { data: items, error, reload } = useRecord(vaultNow);
  // Holds ids rather than one flag, because several rows can be deleting at once and each button
  // shows its own progress.
  const [deleting, setDeleting] = useState<ReadonlySet<string>>(new Set());

  async function remove(item: VaultItem) {
    const { id, service } = item;
    // Taken before the dialog opens, so that it belongs to the account whose item was tapped, even
    // if the account changes while the question stands.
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
    // Nothing has been sent yet at this point, so a declined dialog or an ended account leaves the
    // vault untouched.
    if (!isSure || account.aborted) return;
    // React compares state by identity, so a new set is made instead of adding to the old one.
    setDeleting((ids) => new Set(ids).add(id));
    try {
      await forgetItem(id);
      void haptic.success();
      // Awaited, so the button stays busy until the list has been read again. The two refreshes
      // after it are left to run by themselves.
      await reload();
      void refreshMe();
      void refreshConnections();
    } catch (error) {
      tellFailure("Couldn't delete it", error, account);
    }
    // Reached after success and failure alike. It filters the latest set, so deletions still
    // running in other rows keep their mark.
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
      {error && !items ? (
        <NotLoaded title="Couldn't load your credentials" body={error} onRetry={() => void reload()} />
      ) : null}
      {!error && !items ? <SkeletonRows n={3} /> : null}
      {items?.length === 0 ? (
        <Empty
          icon="key-outline"
          title="Nothing saved yet"
          body="When Ruvo needs a login, it asks with a secure form."
        />
      ) : null}
      {items?.length ? <Card style={{ marginTop: space(4) }}>{items.map(rowOf)}</Card> : null}
    </TitledPage>
  );
}
