import { Chip } from '#/design/buttons/Chip';
import { keyboard } from '#/design/fields/keyboard';
import { verbatim } from '#/design/text/verbatim';
import type { PendingAttachment } from '#/features/chat/attachments/pending-attachment';
import { trn } from '#/i18n/lookup';

/** Stands for the files while the keyboard needs their room. A press puts that away. */
export const FileCount = ({ items }: { items: PendingAttachment[] }) => (
  <Chip
    icon="document-attach-outline"
    label={verbatim(items.length)}
    accessibilityLabel={verbatim(trn(items.length, 'one:{n} file|other:{n} files'))}
    tone={items.some(({ status }) => status === 'error') ? 'warn' : undefined}
    busy={items.some(({ status }) => status === 'uploading')}
    onPress={keyboard.dismiss}
  />
);
