import { fileKindOf, knownKind } from '@ruvo/client/files/file-kinds';
import { THUMB_KINDS } from '@ruvo/protocol/files/file-limits';
import { useFileMeta } from '#/features/files/cache/useFileMeta';
import { DescribedCard } from './DescribedCard';
import { FileRow } from './FileRow';
import { factsOf, kindAndSize } from './file-facts';

interface LookedUpCardProps {
  id: string;
  /** Shown until the file's own is known. */
  name: string;
}

/** A file of which the file service knows more than whoever shows it. */
export function LookedUpCard({ id, name }: LookedUpCardProps) {
  const { value: info, failure, retry } = useFileMeta(id);
  if (info) {
    const kind = knownKind(info.kind);
    const hasThumb = info.hasThumb === true && THUMB_KINDS.has(kind);
    return <DescribedCard file={{ ...info, kind }} info={info} facts={factsOf(info)} hasThumb={hasThumb} />;
  }
  const kind = fileKindOf(name);
  return (
    <FileRow id={id} name={name} kind={kind} facts={kindAndSize(kind)} failure={failure} retry={retry} />
  );
}
