import type { FileKind } from '@ruvo/client/files/file-kinds';
import type { FileInfo } from '@ruvo/client/files/file-types';
import { useState } from 'react';
import { playerOf } from '#/features/files/playing/player-of';
import { FileViewer } from '#/features/files/viewer/FileViewer';
import { FileRow } from './FileRow';

interface DescribedCardProps {
  file: Pick<FileInfo, 'id' | 'name' | 'mime'> & { kind: FileKind };
  info?: FileInfo;
  /** The line below its name. */
  facts: string;
  hasThumb: boolean;
}

/** A file of which it is known what it is: pictures, sound and films stay in this app. */
export function DescribedCard({ file, info, facts, hasThumb }: DescribedCardProps) {
  const [viewed, setViewed] = useState(false);
  const { id, name, kind } = file;
  const Player = playerOf(kind);
  if (Player) return <Player file={file} facts={facts} hasThumb={hasThumb} />;
  const view = kind === 'image' ? () => setViewed(true) : undefined;
  return (
    <>
      <FileRow
        id={id}
        name={name}
        kind={kind}
        facts={facts}
        hasThumb={hasThumb}
        named={file}
        onPress={view}
      />
      {viewed ? <FileViewer id={id} name={name} info={info} onClose={() => setViewed(false)} /> : null}
    </>
  );
}
