import { FILE_ID_RE } from '@ruvo/protocol/files/stored-file-link';
import { safeUiUrl } from '@ruvo/protocol/live-cards/safe-ui-url';
import { verbatim } from '#/design/text/verbatim';
import { FileImage } from '#/features/files/pictures/FileImage';
import { PictureFrame } from '#/features/files/pictures/PictureFrame';
import { WebPicture } from '#/features/files/pictures/WebPicture';

interface CardPictureProps {
  src: string;
  alt: string;
  /** Width by height. Stored pictures have one of their own. */
  ratio?: number;
}

const STORED = 'ruvo-file:';
const MISSING = { failure: 'gone', retry: () => {} } as const;

/** A picture that a card names, as wide as what surrounds it: a stored file, or one from the web. */
export function CardPicture({ src, alt, ratio }: CardPictureProps) {
  if (!safeUiUrl(src)) return null;
  if (!src.startsWith(STORED)) return <WebPicture src={src} alt={alt} ratio={ratio} />;
  const id = src.slice(STORED.length);
  return FILE_ID_RE.test(id) ? (
    <FileImage id={id} alt={alt} />
  ) : (
    <PictureFrame crop picture={MISSING} label={verbatim(alt)} />
  );
}
