/*
 * Turns a path named in an answer into a card. The path is looked up for that answer, and until
 * the file is known its name decides between a picture frame and a row. Once known, a picture is
 * shown from its copy, other files get a looked-up card, and a note follows if the file may be
 * newer than the answer.
 */
import { fileKindOf, knownKind } from '@ruvo/client/files/file-kinds';
import type { FileInfo } from '@ruvo/client/files/file-types';
import { unmarkedName } from '@ruvo/protocol/files/unmarked-name';
import { use, useState } from 'react';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { type } from '#/design/theme';
import { findNamed, knownNamed, MAY_BE_NEWER, mayBeNewer } from '#/features/files/cache/named-file';
import { useCachedFile } from '#/features/files/cache/useCachedFile';
import { useLookup } from '#/features/files/cache/useLookup';
import { PictureFrame } from '#/features/files/pictures/PictureFrame';
import { FileViewer } from '#/features/files/viewer/FileViewer';
import { AnswerContext, AnsweredAt } from '#/state/link-views';
import { FileRow } from './FileRow';
import { kindAndSize } from './file-facts';
import { LookedUpCard } from './LookedUpCard';

/** A file on the assistant's machine. Pictures have their place from the start, as their names tell. */
export function MediaFileCard({ path }: { path: string }) {
  const answer = use(AnswerContext);
  const answeredAt = use(AnsweredAt);
  const known = () => knownNamed(path, answer);
  const { value: info, failure, retry } = useLookup(path, known, () => findNamed(path, answer));
  // `/out/plan.pdf` gives `plan.pdf`. A path that ends in a slash has an empty last part, so the
  // whole path is shown instead.
  const name = unmarkedName(path.split('/').at(-1) || path);
  const kind = info ? knownKind(info.kind) : fileKindOf(name);
  // A picture that can't be reached keeps its frame, which gets `retry`. One that is gone falls
  // through to the row.
  if (kind === 'image' && failure !== 'gone') {
    if (!info) return <PictureFrame label={verbatim(name)} picture={{ failure, retry }} />;
  } else if (!info) {
    // Has no id to give, so the row offers neither opening nor sharing.
    return <FileRow name={name} kind={kind} facts={kindAndSize(kind)} failure={failure} retry={retry} />;
  }
  return (
    <>
      {kind === 'image' ? <StoredPicture info={info} /> : <LookedUpCard id={info.id} name={info.name} />}
      {mayBeNewer(info, answeredAt) ? <Text style={type.small}>{MAY_BE_NEWER}</Text> : null}
    </>
  );
}

function StoredPicture({ info }: { info: FileInfo }) {
  const [viewed, setViewed] = useState(false);
  const [isBroken, setBroken] = useState(false);
  const { id, name, width, height } = info;
  const copy = useCachedFile(id, name);
  // Without a picture to draw, the file still gets a card. `isBroken` is never reset, so the card
  // stays until this is mounted anew.
  if (copy.failure === 'gone' || isBroken) return <LookedUpCard id={id} name={name} />;
  // A width or height that is missing or 0 gives no ratio, which avoids a division by zero.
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
