import type { CardSpec, FormField } from '@ruvo/protocol/live-cards/card-spec';
import type { CardValues } from '@ruvo/protocol/live-cards/card-values';
import { entriesOf, walkNodes } from '@ruvo/protocol/live-cards/walk-nodes';

/** What an input makes of a value that was given to another version of it; undefined when it has no use for it. */
type Fit = (value: unknown) => unknown;

interface Option {
  id: string;
}

const text: Fit = (value) => (typeof value === 'string' ? value : undefined);
const flag: Fit = (value) => (typeof value === 'boolean' ? value : undefined);

const oneOf = (options: Option[] | undefined): Fit => {
  const ids = entriesOf(options).map(({ id }) => id);
  return (value) => (ids.includes(value as string) ? value : undefined);
};

const someOf = (options: Option[] | undefined): Fit => {
  const isOption = oneOf(options);
  return (value) => (Array.isArray(value) ? value.filter(isOption) : undefined);
};

/** The picks of a merge, without those for conflicts that are gone. */
const picksFor = (hunks: Option[]): Fit => {
  const isHunk = oneOf(hunks);
  return (value) => (value instanceof Map ? new Map([...value].filter(([id]) => isHunk(id))) : undefined);
};

function fieldFit({ kind, options }: FormField): Fit {
  if (kind === 'toggle') return flag;
  if (kind === 'multiselect') return someOf(options);
  return kind === 'select' || kind === 'segmented' ? oneOf(options) : text;
}

/** The changes for which a new version of the card still has a place. */
export function editsThatFit({ body }: CardSpec, edits: CardValues): CardValues {
  const fits = new Map<string, Fit>();
  walkNodes(body, (node) => {
    switch (node.type) {
      case 'choice':
        return fits.set(node.id, node.multi ? someOf(node.options) : oneOf(node.options));
      case 'checklist':
        return fits.set(node.id, someOf(node.items));
      case 'compare':
        return fits.set(node.id, oneOf(node.options));
      case 'calendar_slots':
        return fits.set(node.id, oneOf(node.slots));
      case 'diff':
        return fits.set(node.id, picksFor(node.hunks));
      case 'form':
        for (const field of entriesOf(node.fields)) fits.set(field.id, fieldFit(field));
    }
  });
  return new Map(
    [...edits].flatMap(([id, value]): [string, unknown][] => {
      const kept = fits.get(id)?.(value);
      return kept === undefined ? [] : [[id, kept]];
    }),
  );
}
