import type { FileInfo } from '@ruvo/client/files/file-types';

export interface PlayerProps {
  file: Pick<FileInfo, 'id' | 'name' | 'mime'> & Pick<Partial<FileInfo>, 'width' | 'height'>;
  /** The line below its name. */
  facts: string;
  hasThumb: boolean;
}
