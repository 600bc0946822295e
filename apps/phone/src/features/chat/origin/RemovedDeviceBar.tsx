import { Button } from '#/design/buttons/Button';
import { Icon } from '#/design/icons/Icon';
import { NoticeBar } from '#/design/status/NoticeBar';
import { verbatim } from '#/design/text/verbatim';
import { colors } from '#/design/theme';
import { tr, trf } from '#/i18n/lookup';

interface RemovedDeviceBarProps {
  /** Of the computer on which the chat ran. Empty when it had none; null when it wasn't removed. */
  name: string | null;
  onChoose: () => void;
}

export const RemovedDeviceBar = ({ name, onChoose }: RemovedDeviceBarProps) => (
  <NoticeBar
    mark={<Icon name="laptop-outline" size={16} color={colors.textDim} />}
    text={name === null ? null : verbatim(removedText(name || tr('Computer')))}
    action={<Button kind="secondary" size="sm" title="Choose a computer" onPress={onChoose} />}
  />
);

const removedText = (name: string) =>
  trf("{name} was removed from your devices, so Ruvo can't use it in this chat anymore.", { name });
