/*
 * Shows a message in place of a crashed screen or of the whole app, with one way to go on and,
 * once its module has loaded, the crash report. `variant` decides the picture, the title and
 * whether there is a way out; `retryFailed` swaps the retry for a reload. The crash's own fields
 * pass through to the report untouched.
 */
import { View } from 'react-native';
import { Ruvo } from '#/design/brand/Ruvo';
import { Button } from '#/design/buttons/Button';
import { IconTile } from '#/design/icons/IconTile';
import { MessagePage } from '#/design/surfaces/MessagePage';
import { colors } from '#/design/theme';
import { lateModule } from '#/state/late-module';
import type { Crash } from './CrashReport';
import { WayOut } from './WayOut';

interface CrashViewProps extends Crash {
  variant: 'screen' | 'app';
  /** It crashed again soon after a retry. */
  retryFailed: boolean;
  /**
   * Only one of these two is on offer at a time: this one until a retry has failed, `onRestart`
   * from then on.
   */
  onRetry: () => void;
  onRestart: () => void;
}

function explanation({ variant, retryFailed }: CrashViewProps) {
  // Comes before the variant, so a screen that crashed again also gets the advice to reload, which
  // matches its button.
  if (retryFailed) return "That didn't fix it. Reloading Ruvo AI usually does.";
  return variant === 'app'
    ? 'Ruvo AI hit a problem. Try again, or report it so we can fix it.'
    : 'The rest of Ruvo AI still works. Try again, or report it so we can fix it.';
}

/** The first late parts bring it, so it is there without signal, too. */
const useLateParts = lateModule(() => import('./fill-slots'));

/** Stands in the place of what crashed. */
export function CrashView(props: CrashViewProps) {
  // Empty until the module is there. The message and its button don't wait for it.
  const lateParts = useLateParts();
  const { variant, retryFailed, onRetry, onRestart } = props;
  return (
    <View style={{ flex: 1 }}>
      {variant === 'screen' ? <WayOut screen={props.name} /> : null}
      <MessagePage
        role="alert"
        picture={
          variant === 'app' ? (
            <Ruvo pose="sleep" size={96} />
          ) : (
            <IconTile icon="alert-circle-outline" size={44} color={colors.textDim} />
          )
        }
        title={variant === 'app' ? 'Something went wrong' : 'Something went wrong on this screen'}
        text={explanation(props)}
      >
        {retryFailed ? (
          <Button title="Reload Ruvo AI" onPress={onRestart} />
        ) : (
          <Button title="Try again" onPress={onRetry} />
        )}
        {lateParts ? <lateParts.CrashReport {...props} /> : null}
      </MessagePage>
    </View>
  );
}
