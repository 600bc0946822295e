/*
 * Lists the ways to add something to a message and runs the one chosen. A picker row goes through
 * pickFor with the draft's key, and the result reaches onDone as whether a file joined. A failure
 * becomes a dialog and counts as no file, which lets the composer withdraw a proposal that needed
 * one. The handler isn't called in the press itself: it is handed to follow, and the sheet is then
 * asked to close.
 */
import { router } from 'expo-router';
import type { MarkProps } from '#/design/icons/Mark';
import { choose, notice } from '#/design/overlays/dialog';
import { Sheet } from '#/design/overlays/Sheet';
import { SheetOption } from '#/design/overlays/SheetOption';
import { useFollowUp } from '#/design/overlays/useFollowUp';
import type { Words } from '#/design/text/verbatim';
import { pickFor } from '#/features/chat/attachments/cut-off-uploads';
import { AccessOffError, pickFiles, pickPhotos, takePhoto } from '#/features/chat/attachments/pickers';
import { useSteady } from '#/features/chat/useSteady';
import { openAppSettings } from '#/platform/app-settings';
import type { PickedFile } from '#/platform/picked-file';

/**
 * The id is the row's React key, so an added option must not reuse 'files', 'photos', 'camera' or
 * 'scan'. What remains besides onPress is spread onto the row.
 */
export interface AttachOption extends MarkProps {
  id: string;
  label: Words;
  description?: Words;
  onPress: () => void;
}

interface AttachSheetProps {
  open: boolean;
  onClose: () => void;
  /** Of the message. */
  draftKey: string;
  /** Whether a file has joined it in the end. */
  onDone: (hasFile: boolean) => void;
  /** Stand below the pickers. */
  more: AttachOption[];
}

/** All that can be added to a message. */
export function AttachSheet({ open, onClose, draftKey, onDone, more }: AttachSheetProps) {
  const { follow, onGone } = useFollowUp(() => onDone(false));
  const done = useSteady(onDone);
  // Builds the handler without starting the picker. The catch comes before done, so a rejected
  // pick still reports false instead of leaving the composer without an answer.
  const pick = (picker: () => Promise<PickedFile[]>) => async () =>
    done(await pickFor(draftKey, picker).catch(explain));
  const options: AttachOption[] = [
    {
      id: 'files',
      icon: 'document-outline',
      label: 'Files',
      description: 'PDFs, documents and other files',
      onPress: pick(pickFiles),
    },
    {
      id: 'photos',
      icon: 'image-outline',
      label: 'Photos and images',
      description: 'From your photo library',
      onPress: pick(pickPhotos),
    },
    {
      id: 'camera',
      icon: 'camera-outline',
      label: 'Take a photo',
      description: 'Use the camera',
      onPress: pick(takePhoto),
    },
    {
      id: 'scan',
      icon: 'scan-outline',
      label: 'Scan',
      description: 'Pages and QR codes',
      onPress: () => router.navigate('/scan'),
    },
    ...more,
  ];
  return (
    <Sheet open={open} title="Add to your message" onClose={onClose} onGone={onGone}>
      {options.map(({ id, onPress, ...option }) => (
        <SheetOption
          key={id}
          {...option}
          onPress={() => {
            // Handed over before onClose, so the follow-up is known by the time closing begins.
            follow(onPress);
            onClose();
          }}
        />
      ))}
    </Sheet>
  );
}

/** Says why there are no files. */
function explain(error: unknown): false {
  const message = error instanceof Error ? error.message : undefined;
  if (error instanceof AccessOffError) void offerSettings(message);
  else void notice("Couldn't attach", message);
  // Returned at once: neither dialog is awaited, so done runs while the explanation may still be
  // open.
  return false;
}

async function offerSettings(message?: string) {
  const choice = await choose({
    title: "Couldn't attach",
    message,
    choices: [
      { id: 'later', label: 'Not now', style: 'cancel' },
      { id: 'settings', label: 'Open Settings' },
    ],
  });
  if (choice === 'settings') await openAppSettings();
}
