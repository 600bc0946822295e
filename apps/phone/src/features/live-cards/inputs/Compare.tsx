/*
 * Lists the options of a compare node and marks the one whose id is the node's value. The outer
 * component reads that value and hands it to the memoised list, which takes the action and the
 * lock from the card.
 */
import type { CompareOption, NodeOf } from '@ruvo/protocol/live-cards/card-spec';
import { memo } from 'react';
import { View } from 'react-native';
import { useCard, useInput } from '#/features/live-cards/card/card-scope';
import { look } from '#/features/live-cards/nodes/card-look';
import { ComparedOption } from './ComparedOption';

/** Options side by side in detail, one below the other. Picking one performs the node's action. */
export const Compare = ({ n }: { n: NodeOf<'compare'> }) => <Options n={n} value={useInput(n.id).value} />;

interface OptionsProps {
  n: NodeOf<'compare'>;
  value: unknown;
}

const Options = memo(({ n: { id, options, action: actionId }, value }: OptionsProps) => {
  const { spec, setValue, act, actions, locked, pressed } = useCard();
  const action = actions.get(actionId);
  // With an action to hold, a press only stores the option's id under the node's id. Any other
  // action is performed at once with that id as its input, without a setValue here.
  const pick = (option: CompareOption) => {
    // What must be held has a control of its own.
    if (action?.hold) setValue(id, option.id);
    else if (action) act(action, new Map([[id, option.id]]));
  };
  return (
    <View role="group" aria-label={spec.title} style={look.lines}>
      {options.map((option) => {
        // The node's value names at most one option, so a press from this node makes only that one
        // busy, not its neighbours.
        const isPicked = value === option.id;
        return (
          <ComparedOption
            key={option.id}
            {...option}
            picked={isPicked}
            busy={isPicked && pressed?.inputId === id}
            disabled={locked || !action || Boolean(action.disabled)}
            hint={action?.label}
            onPick={() => pick(option)}
          />
        );
      })}
    </View>
  );
});
