import type { FileInfo } from '@ruvo/client/files/file-types';
import { useRef, useState } from 'react';
import { verbatim } from '#/design/text/verbatim';
import { openFile, shareFile } from '#/features/files/cache/open-file';
import { useFileShareMenu } from '#/features/files/sharing/useFileShareMenu';
import { doOrTell } from '#/features/shared/do-or-tell';

/** Opens and shares a file, one after the other however fast somebody presses. Without `named` the rest is looked up. */
export function useFileActions(id: string, name: string, named?: Pick<FileInfo, 'name' | 'mime'>) {
  const running = useRef(false);
  const [doing, setDoing] = useState<'open' | 'share' | null>(null);

  const run = async (what: 'open' | 'share', work: () => Promise<void>, failure: string) => {
    if (running.current) return;
    running.current = true;
    setDoing(what);
    await doOrTell(verbatim(name), work, failure);
    running.current = false;
    setDoing(null);
  };

  const send = () => run('share', () => shareFile(id, named), "Couldn't share this file.");
  const menu = useFileShareMenu(id, name, send);
  return {
    opening: doing === 'open',
    open: () => run('open', () => openFile(id, named), "Couldn't open this file."),
    sharing: doing === 'share' || menu.busy,
    share: menu.open,
    /** Belongs into the tree beside the share button. */
    sheet: menu.sheet,
  };
}
