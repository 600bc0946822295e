/*
 * Turns one parsed markdown block into views, and comes back to itself for the blocks inside
 * quotes, callouts and list items. BlockView draws headings, paragraphs, lists and rules directly;
 * the rest goes to BoxView, in a wrapper that sets the space around it. The look travels down with
 * the blocks, and each holder passes on a changed copy rather than altering the one it got.
 */
import type { Block, ListItem } from '@ruvo/visuals/markdown/blocks';
import { listMarkerWidth } from '@ruvo/visuals/markdown/list-marker-width';
import { listNumbers } from '@ruvo/visuals/markdown/list-numbers';
import { memo, useMemo } from 'react';
import { StyleSheet, View } from 'react-native';
import { borderW, colors, space } from '#/design/theme';
import { themed } from '#/design/themed';
import { Callout } from './Callout';
import { CodeBlock } from './CodeBlock';
import { GraphFence, graphLang } from './GraphFence';
import { Heading } from './Heading';
import { ListRow } from './ListRow';
import { type Look, paragraphStyle } from './look';
import { MathBlock } from './MathBlock';
import { MdTable } from './MdTable';
import { Paragraph } from './Paragraph';
import { Quote } from './Quote';
import { Stack } from './Stack';

interface BlockViewProps {
  block: Block;
  look: Look;
  /** Nothing stands above it. */
  isFirst?: boolean;
  /** What holds it has its own space below. */
  isLast?: boolean;
  /** The next words will follow it. */
  caret?: boolean;
}

export function BlockView({ block, isLast = false, ...props }: BlockViewProps) {
  // Copied, because the same look object also serves the blocks beside this one, which must not
  // turn tight.
  const look = isLast ? { ...props.look, tight: true } : props.look;
  switch (block.type) {
    case 'heading':
      return <Heading depth={block.depth} tokens={block.tokens} isFirst={props.isFirst === true} />;
    case 'paragraph':
      return <Paragraph tokens={block.tokens} look={look} caret={props.caret} />;
    case 'list':
      return <List list={block} look={look} />;
    case 'hr':
      return <View style={styles.rule} />;
    default:
      return (
        <View style={[!isLast && styles.box, look.inList && !props.isFirst && styles.inItem]}>
          <BoxView block={block} look={look} />
        </View>
      );
  }
}

/**
 * A new type in Block lands here by itself. BoxView's switch then needs a case for it, or nothing
 * is drawn.
 */
type Box = Exclude<Block, { type: 'heading' | 'paragraph' | 'list' | 'hr' }>;

function BoxView({ block, look }: { block: Box; look: Look }) {
  switch (block.type) {
    case 'code': {
      const { lang, text, closed } = block;
      const graph = graphLang(lang);
      // Only a graph is told whether its fence is closed; CodeBlock draws its text the same either
      // way.
      if (graph) return <GraphFence lang={graph} text={text} closed={closed} />;
      return <CodeBlock code={text} lang={lang} />;
    }
    case 'math':
      return <MathBlock tex={block.tex} />;
    case 'table':
      return <MdTable columns={block.columns} rows={block.rows} />;
    case 'quote':
      return (
        <Quote>
          <Blocks blocks={block.blocks} look={{ ...look, inQuote: true }} endsTight />
        </Quote>
      );
    // A callout that ends a quote arrives with a tight look. Without the reset each block inside
    // would be tight, not just the last, which endsTight takes care of.
    case 'callout':
      return (
        <Callout kind={block.kind} title={block.title}>
          <Blocks blocks={block.blocks} look={{ ...look, size: 'sm', tight: false }} endsTight />
        </Callout>
      );
  }
}

interface BlocksProps {
  blocks: readonly Block[];
  look: Look;
  /** What holds them has its own space below the last. */
  endsTight?: boolean;
}

/**
 * Keyed by place, so a block that grows keeps its view and its state, such as the line wrapping in
 * CodeBlock. No caret is passed on: it shows only in a paragraph whose BlockView was given one
 * from outside.
 */
const Blocks = ({ blocks, look, endsTight = false }: BlocksProps) =>
  blocks.map((block, index) => (
    <BlockView
      key={index}
      block={block}
      look={look}
      isFirst={index === 0}
      isLast={endsTight && index === blocks.length - 1}
    />
  ));

function List({ list, look }: { list: Extract<Block, { type: 'list' }>; look: Look }) {
  // Item is memoised and compares its look by identity, so the copy has to stay the same object
  // for as long as the look does.
  const itemLook = useMemo(() => ({ ...look, inList: true }), [look]);
  const numbers = listNumbers(list);
  // The rows share one width, taken from the highest number, so that their texts line up: a list
  // from 8 to 12 is measured by 12. Starting at 0 lets an empty array through, on which reduce
  // would otherwise throw.
  const markerWidth = listMarkerWidth(
    numbers.reduce((most, number) => Math.max(most, number), 0),
    1,
  );
  return (
    <Stack style={!look.tight && !look.inList && styles.list}>
      {list.items.map((item, index) => (
        <Item key={index} item={item} number={numbers[index]} markerWidth={markerWidth} look={itemLook} />
      ))}
    </Stack>
  );
}

interface ItemProps {
  item: ListItem;
  number?: number;
  markerWidth: number;
  look: Look;
}

// While a list grows, the items above stay as they are.
const Item = memo(({ item: { done, blocks }, look, ...marker }: ItemProps) => (
  <ListRow
    {...marker}
    done={done}
    lineHeight={paragraphStyle(look).lineHeight ?? 0}
    startsTall={holdsFormula(blocks[0])}
  >
    <Blocks blocks={blocks} look={look} />
  </ListRow>
));

/**
 * An item without blocks hands in undefined, which gives false.
 */
const holdsFormula = (block: Block | undefined) =>
  block?.type === 'paragraph' && block.tokens.some(({ type }) => type === 'math');

const styles = themed(() =>
  StyleSheet.create({
    box: { marginBottom: space(3) },
    // The paragraph above it leaves less room than elsewhere.
    inItem: { marginTop: space(2) },
    list: { marginBottom: space(2) },
    rule: { height: borderW, marginVertical: space(5), backgroundColor: colors.border },
  }),
);
