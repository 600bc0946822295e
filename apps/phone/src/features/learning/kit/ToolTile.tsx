import { View } from 'react-native';
import { Icon, type IconName } from '#/design/icons/Icon';
import { tileRadius } from '#/design/icons/IconTile';
import { type LearnTool, toolColors, toolIcon } from './tools';

interface ToolTileProps {
  tool: LearnTool;
  size?: 24 | 32 | 44;
  /** In place of the tool's own. */
  icon?: IconName;
}

const ICON_SIZES = { 24: 14, 32: 18, 44: 22 };

/** A learning tool's icon on its colour. The text beside it says what it means. */
export function ToolTile({ tool, size = 32, icon = toolIcon(tool) }: ToolTileProps) {
  const { tile, ink } = toolColors(tool);
  const square = {
    width: size,
    height: size,
    borderRadius: tileRadius(size),
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: tile,
  } as const;
  return (
    <View aria-hidden style={square}>
      <Icon name={icon} size={ICON_SIZES[size]} color={ink} />
    </View>
  );
}
