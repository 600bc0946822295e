/*
 * Fits the general chat foot to the home screen's chat. It adds the laptop scan to what can be
 * attached, sends the study's metadata along with the text, and fills the props for editing and
 * choosing a device with fixed values, which is why callers can't pass those.
 */
import { router } from 'expo-router';
import type { ComponentProps } from 'react';
import { useComing } from '#/design/buttons/second-press';
import { ChatFoot } from '#/features/chat/ChatFoot';
import { chatSlots } from '#/features/chat/chat-slots';
import type { AttachOption } from '#/features/chat/composer/AttachSheet';
import { useSteady } from '#/features/chat/useSteady';
import type { ChatMetadata } from '#/state/outbox/chat-metadata';
import type { StoredFile } from '#/state/outbox/outbox-rules';

type Foot = ComponentProps<typeof ChatFoot>;

export interface HomeComposerProps
  extends Omit<
    Foot,
    'onSend' | 'study' | 'extras' | 'isEditing' | 'onCancelEditing' | 'removedDevice' | 'onChooseDevice'
  > {
  onSend: (text: string, files: StoredFile[], metadata?: ChatMetadata) => Promise<unknown>;
}

/**
 * Kept outside the component, so that the foot gets the same array at each render.
 */
const EXTRAS: AttachOption[] = [
  {
    id: 'laptop',
    icon: 'qr-code-outline',
    label: 'Scan code from laptop',
    description: 'Send photos from this phone to your laptop',
    onPress: () => router.navigate('/learn/scan'),
  },
];

const nothing = () => {};

/** The composer of the home screen's chat. */
export function HomeComposer({ onSend, ...foot }: HomeComposerProps) {
  useComing();
  const study = chatSlots.useStudy(foot.openChat);
  // The field hands over text and files only. The metadata joins them here as the third argument,
  // which Home's send passes on to ask.
  const send = useSteady((text: string, files: StoredFile[]) => onSend(text, files, study.metadata));
  return (
    <ChatFoot
      {...foot}
      onSend={send}
      study={study.bar}
      extras={EXTRAS}
      isEditing={false}
      onCancelEditing={nothing}
      removedDevice={null}
      onChooseDevice={nothing}
    />
  );
}
