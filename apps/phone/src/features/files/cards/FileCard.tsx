import { fileKindOf } from '@ruvo/client/files/file-kinds';
import { DescribedCard } from './DescribedCard';
import { kindAndSize } from './file-facts';
import { LookedUpCard } from './LookedUpCard';

interface FileCardProps {
  id: string;
  name: string;
  mime?: string;
  /** In bytes. */
  size?: number;
  summary?: string;
}

/** A file as its caller knows it. The file service is only asked when that doesn't tell what it is. */
export function FileCard({ id, name, mime = '', size, summary }: FileCardProps) {
  const kind = fileKindOf(name, mime);
  if (kind === 'other' && !mime) return <LookedUpCard id={id} name={name} />;
  const facts = summary || kindAndSize(kind, size);
  return <DescribedCard file={{ id, name, mime, kind }} facts={facts} hasThumb={kind === 'image'} />;
}
