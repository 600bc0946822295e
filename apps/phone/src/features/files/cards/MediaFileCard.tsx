import { fileKindOf, knownKind } from '@ruvo/client/files/file-kinds';
import type { FileInfo } from '@ruvo/client/files/file-types';
import { unmarkedName } from '@ruvo/protocol/files/unmarked-name';
import { use, useState } from 'react';
import { verbatim } from '#/design/text/verbatim';
import { knownMedia, resolveMedia } from '#/features/files/cache/file-cache';
import { useCachedFile } from '#/features/files/cache/useCachedFile';
import { useLookup } from '#/features/files/cache/useLookup';
import { PictureFrame } from '#/features/files/pictures/PictureFrame';
import { FileViewer } from '#/features/files/viewer/FileViewer';
import { AnswerContext } from '#/state/link-views';
import { FileRow } from './FileRow';
import { kindAndSize } from './file-facts';
import { LookedUpCard } from './LookedUpCard';

/** A file on the assistant's machine. Pictures have their place from the start, as their names tell. */
export function MediaFileCard({ path }: { path: string }) {
  const answer = use(AnswerContext);
  const known = () => knownMedia(path, answer);
  const { value: info, failure, retry } = useLookup(path, known, () => resolveMedia(path, answer));
  const name = unmarkedName(path.split('/').at(-1) || path);
  const kind = info ? knownKind(info.kind) : fileKindOf(name);
  if (kind === 'image' && failure !== 'gone') {
    return info ? (
      <StoredPicture info={info} />
    ) : (
      <PictureFrame label={verbatim(name)} picture={{ failure, retry }} />
    );
  }
  if (info) return <LookedUpCard id={info.id} name={info.name} />;
  return <FileRow name={name} kind={kind} facts={kindAndSize(kind)} failure={failure} retry={retry} />;
}

function StoredPicture({ info }: { info: FileInfo }) {
  const [viewed, setViewed] = useState(false);
  const [isBroken, setBroken] = useState(false);
  const { id, name, width, height } = info;
  const copy = useCachedFile(id, name);
  if (copy.failure === 'gone' || isBroken) return <LookedUpCard id={id} name={name} />;
  return (
    <>
      <PictureFrame
        picture={copy}
        ratio={width && height ? width / height : undefined}
        label={verbatim(name)}
        hint="View full screen"
        onPress={() => setViewed(true)}
        onError={() => setBroken(true)}
      />
      {viewed ? <FileViewer id={id} name={name} info={info} onClose={() => setViewed(false)} /> : null}
    </>
  );
}
