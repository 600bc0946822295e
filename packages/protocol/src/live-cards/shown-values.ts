import type { CardSpec, FormField } from './card-spec';
import type { CardValues } from './card-values';
import { entriesOf, walkNodes } from './walk-nodes';

/** What an input shows of a value; undefined for one that it can't show. */
type Shown = (value: unknown) => unknown;

interface Option {
  id: string;
}

const flag: Shown = (value) => (typeof value === 'boolean' ? value : undefined);
const typed: Shown = (value) => (typeof value === 'string' || typeof value === 'number' ? value : undefined);

/** An id that was sent as a number stands for its digits. */
const oneOf = (options: Option[] | undefined): Shown => {
  const ids = entriesOf(options).map(({ id }) => id);
  return (value) => ids.find((id) => id === String(typed(value) ?? ''));
};

const someOf = (options: Option[] | undefined): Shown => {
  const option = oneOf(options);
  return (value) => (value == null ? undefined : [value].flat().flatMap((id) => option(id) ?? []));
};

/** The picks of a merge, without those for conflicts that are gone. */
const picksFor = (hunks: Option[]): Shown => {
  const hunk = oneOf(hunks);
  return (value) => (value instanceof Map ? new Map([...value].filter(([id]) => hunk(id))) : undefined);
};

function fieldShows({ kind, options }: FormField): Shown {
  if (kind === 'toggle') return flag;
  if (kind === 'multiselect') return someOf(options);
  return kind === 'select' || kind === 'segmented' ? oneOf(options) : typed;
}

/** Without what no input of the card can show: it may have changed since, and what it brings may be wrong. */
export function shownValues({ body }: CardSpec, values: CardValues): Map<string, unknown> {
  const inputs = new Map<string, Shown>();
  walkNodes(body, (node) => {
    switch (node.type) {
      case 'choice':
        return inputs.set(node.id, node.multi ? someOf(node.options) : oneOf(node.options));
      case 'checklist':
        return inputs.set(node.id, someOf(node.items));
      case 'compare':
        return inputs.set(node.id, oneOf(node.options));
      case 'calendar_slots':
        return inputs.set(node.id, oneOf(node.slots));
      case 'diff':
        return inputs.set(node.id, picksFor(node.hunks));
      case 'form':
        for (const field of entriesOf(node.fields)) inputs.set(field.id, fieldShows(field));
    }
  });
  return new Map(
    [...values].flatMap(([id, value]): [string, unknown][] => {
      const shown = inputs.get(id)?.(value);
      return shown === undefined ? [] : [[id, shown]];
    }),
  );
}
