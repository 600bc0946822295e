import type { NodeOf } from '@ruvo/protocol/live-cards/card-spec';
import { memo } from 'react';
import { Platform, View } from 'react-native';
import { Segmented } from '#/design/fields/Segmented';
import { styles as kit } from '#/design/styles';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { type CardInput, useCard, useInput } from '#/features/live-cards/card/card-scope';
import { look } from '#/features/live-cards/nodes/card-look';
import { InputNote } from './InputNote';
import { Lockable } from './Lockable';
import { OptionRow } from './OptionRow';
import { segmentedFor } from './segmented-for';

type ChoiceNode = NodeOf<'choice'>;

/** Options to pick from. Where picking one performs an action, it is sent at once. */
export const Choice = (props: ChoiceProps) => <Options {...props} {...useInput(props.n.id)} />;

interface ChoiceProps {
  n: ChoiceNode;
  help?: string | null;
}

const Options = memo(({ n, help, value, error }: ChoiceProps & CardInput) => {
  const { spec, setValue, act, actions, locked } = useCard();
  const { id, label, options, multi } = n;
  const action = multi ? undefined : actions.get(n.action ?? '');
  // What must be held has a control of its own.
  const acts = action !== undefined && !action.hold && !action.disabled;
  const pick = (picked: string) => {
    if (locked) return;
    if (multi) setValue(id, toggled(options, pickedIn(value), picked));
    else if (acts) act(action, new Map([[id, picked]]));
    else setValue(id, picked);
  };
  return (
    <View>
      {label ? <Text style={kit.label}>{verbatim(label)}</Text> : null}
      {segmentedFor(n) ? (
        <Lockable locked={locked}>
          <Segmented
            value={typeof value === 'string' ? value : null}
            options={options.map((option) => ({ value: option.id, label: verbatim(option.label) }))}
            label={verbatim(label || spec.title)}
            acts={acts}
            onChange={pick}
          />
        </Lockable>
      ) : (
        <OptionRows n={n} picked={pickedIn(value)} acts={acts} onPick={pick} />
      )}
      <InputNote inputId={id} error={error} help={help} />
    </View>
  );
});

/** The ids that a value holds. */
const pickedIn = (value: unknown) => new Set([value ?? []].flat() as string[]);

/** The ids that are picked once one of them has changed, in the order of the options. */
const toggled = (options: ChoiceNode['options'], picked: ReadonlySet<string>, changed: string) =>
  options.map(({ id }) => id).filter((id) => picked.has(id) !== (id === changed));

interface OptionRowsProps {
  n: ChoiceNode;
  picked: ReadonlySet<string>;
  acts: boolean;
  onPick: (id: string) => void;
}

function OptionRows({ n: { label, options, multi }, picked, acts, onPick }: OptionRowsProps) {
  const { spec, locked } = useCard();
  // A browser's arrow keys choose among the options of a group, and its Tab key stops there once. That's not for options
  // that are sent as soon as they are chosen.
  const isGroup = !multi && !acts;
  const stop = options.find(({ id }) => picked.has(id)) ?? options[0];
  return (
    <View role={isGroup ? 'radiogroup' : 'group'} aria-label={label || spec.title} style={look.box}>
      {options.map((option, index) => (
        <View key={option.id} style={index > 0 && look.lineAbove}>
          <OptionRow
            label={option.label}
            detail={option.detail}
            checked={picked.has(option.id)}
            multi={Boolean(multi)}
            disabled={locked}
            tabIndex={Platform.OS === 'web' && isGroup && option !== stop ? -1 : undefined}
            onPress={() => onPick(option.id)}
          />
        </View>
      ))}
    </View>
  );
}
