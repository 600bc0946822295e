import type { NodeOf } from '@ruvo/protocol/live-cards/card-spec';
import { toolGlyph } from '#/design/icons/tool-glyphs';
import { useCard } from '#/features/live-cards/card/card-scope';
import { NodeRow } from './NodeRow';

/** A line that performs its action when it is pressed. What must be held has its own control among the buttons. */
export function RowNode({ n: { title, detail, value, icon, action: id = '' } }: { n: NodeOf<'row'> }) {
  const { actions, act, locked } = useCard();
  const action = actions.get(id);
  const isBound = action !== undefined && !action.hold;
  return (
    <NodeRow
      glyph={icon && toolGlyph(icon)}
      title={title}
      detail={detail}
      value={value}
      hint={action?.label}
      disabled={locked || Boolean(action?.disabled)}
      onPress={isBound ? () => act(action) : undefined}
    />
  );
}
