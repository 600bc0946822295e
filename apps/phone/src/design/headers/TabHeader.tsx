import { memo, type ReactNode } from 'react';
import { DrawerButton } from './DrawerButton';
import { HeaderBar, type HeaderProps } from './HeaderBar';
import { NewChatButton } from './NewChatButton';

interface TabHeaderProps extends HeaderProps {
  /** Stands in place of the title's text. */
  titleNode?: ReactNode;
}

/** The header of a top-level screen. Without a `right` it offers a new chat; null leaves that side empty. */
export const TabHeader = memo(({ right = <NewChatButton />, largeTitle = true, ...bar }: TabHeaderProps) => (
  <HeaderBar {...bar} largeTitle={largeTitle} left={<DrawerButton />} right={right} />
));
