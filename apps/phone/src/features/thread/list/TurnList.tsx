import { KeyboardAwareLegendList } from '@legendapp/list/keyboard';
import { Platform } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { listProps, type TurnListProps } from './list-props';
import { useStillUntilReady } from './useStillUntilReady';

/** When the keyboard comes, a reader at the end moves along with it, frame by frame. Anybody else stays. */
export const TurnList = (props: TurnListProps) => (
  <KeyboardAwareLegendList
    {...listProps(props)}
    {...useStillUntilReady(props.data)}
    keyboardLiftBehavior="whenAtEnd"
    // The composer leaves the room below itself to the keyboard.
    keyboardOffset={useSafeAreaInsets().bottom}
    keyboardDismissMode={Platform.OS === 'ios' ? 'interactive' : 'on-drag'}
    keyboardShouldPersistTaps="handled"
  />
);
