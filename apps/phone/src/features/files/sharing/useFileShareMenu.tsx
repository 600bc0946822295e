/*
 * Decides what a file's share button does: it sends the file at once or opens a sheet that can
 * also copy or stop a public link. open() asks for the file's links first, and the answer picks
 * the way. The list it finds is kept for the sheet's options, which close the sheet, do their work
 * with the spinner showing and end in a toast.
 */
import { LINK_STRINGS } from '@ruvo/client/files/link-texts';
import type { FileLink } from '@ruvo/protocol/files/public-links';
import { type ReactNode, useState } from 'react';
import { Sheet } from '#/design/overlays/Sheet';
import { SheetOption } from '#/design/overlays/SheetOption';
import { toast } from '#/design/overlays/toast';
import { verbatim } from '#/design/text/verbatim';
import { doOrTell } from '#/features/shared/do-or-tell';
import { confirmStop } from './confirm-stop';
import { activeLinks, copyPublicLink, stopPublicLinks } from './public-links';
import { withDate } from './with-date';

interface ShareMenu {
  /** For the share button. Shares at once where the server has no public links. */
  open: () => Promise<void>;
  /** A spinner stands in the button's place. */
  busy: boolean;
  /**
   * Has to be rendered by the caller, or open() would have nothing to show. Null without a file
   * id.
   */
  sheet: ReactNode;
}

/** Offers to send a file, or to make a link with which anybody can get it. */
export function useFileShareMenu(fileId: string | null, name: string, send: () => unknown): ShareMenu {
  const [busy, setBusy] = useState(false);
  const [isOpen, setOpen] = useState(false);
  // The links as of the last open(), which fetches them anew each time. Passing them on saves
  // copying and stopping a second look-up.
  const [links, setLinks] = useState<FileLink[]>([]);

  const open = async () => {
    // A file without an id can't have a link, so sending is all there is to offer.
    if (!fileId) return void send();
    setBusy(true);
    // A failed look-up counts as "no links known", so the sheet still opens, without the option to
    // stop. Only null, from a server without public links, leads to sending at once.
    const found = await activeLinks(fileId).catch(() => []);
    setBusy(false);
    if (!found) return void send();
    setLinks(found);
    setOpen(true);
  };
  const run = async (work: () => Promise<unknown>) => {
    setBusy(true);
    await doOrTell(verbatim(name), work, LINK_STRINGS.failed);
    setBusy(false);
  };
  const copy = async (file: string) => {
    // With an empty list copyPublicLink makes a new link; otherwise it takes the first. The date
    // comes from the link it returns, as that may be new.
    const { expiresAt } = await copyPublicLink(file, links);
    toast(withDate(LINK_STRINGS.copied, expiresAt), 'link');
  };
  const stop = async (file: string) => {
    // Stops all of the file's known links, not just the one that was copied. If one fails, this
    // throws and the toast is skipped.
    await stopPublicLinks(file, links);
    toast(LINK_STRINGS.stopped, 'close-circle');
  };

  /** The options of the sheet close it first. */
  const choosing = (work: () => unknown) => () => {
    setOpen(false);
    void work();
  };
  const sheet = fileId ? (
    <Sheet open={isOpen} onClose={() => setOpen(false)} title={verbatim(name)}>
      <SheetOption icon="share-outline" label={LINK_STRINGS.sendFile} onPress={choosing(send)} />
      <SheetOption
        icon="link-outline"
        label={LINK_STRINGS.copyLink}
        description={LINK_STRINGS.copiedBody}
        onPress={choosing(() => run(() => copy(fileId)))}
      />
      {links.length > 0 ? (
        <SheetOption
          icon="close-circle-outline"
          label={LINK_STRINGS.stopLink}
          tone="warn"
          onPress={choosing(async () => (await confirmStop()) && run(() => stop(fileId)))}
        />
      ) : null}
    </Sheet>
  ) : null;
  return { open, busy, sheet };
}
