import type { CompareOption, NodeOf } from '@ruvo/protocol/live-cards/card-spec';
import { View } from 'react-native';
import { useCard } from '#/features/live-cards/card/card-scope';
import { look } from '#/features/live-cards/nodes/card-look';
import { ComparedOption } from './ComparedOption';

/** Options side by side in detail, one below the other. Picking one performs the node's action. */
export function Compare({ n: { id, options, action: actionId } }: { n: NodeOf<'compare'> }) {
  const { spec, values, setValue, act, actions, locked, pressed } = useCard();
  const action = actions.get(actionId);
  const pick = (option: CompareOption) => {
    // What must be held has a control of its own.
    if (action?.hold) setValue(id, option.id);
    else if (action) act(action, new Map([[id, option.id]]));
  };
  return (
    <View role="group" aria-label={spec.title} style={look.lines}>
      {options.map((option) => {
        const isPicked = values.get(id) === option.id;
        return (
          <ComparedOption
            key={option.id}
            {...option}
            picked={isPicked}
            busy={isPicked && pressed === actionId}
            disabled={locked || !action}
            hint={action?.label}
            onPick={() => pick(option)}
          />
        );
      })}
    </View>
  );
}
