/*
 * Draws a fenced block of graph data, and loads the code for drawing only when it is needed.
 * `graphLang` decides from the name of the fence whether it is such a block at all. `GraphFence`
 * then shows a skeleton, the drawing, or the plain source, depending on what the late module
 * gives.
 */
import { use } from 'react';
import { Skeleton } from '#/design/status/Skeleton';
import { radius } from '#/design/theme';
import { lateModule } from '#/state/late-module';
import { CodeBlock } from './CodeBlock';
import type { GraphBlockProps } from './GraphBlock';
import { Growing } from './Growing';
import { OwnWayBox } from './Way';

const useGraphBlock = lateModule(async () => (await import('./GraphBlock')).GraphBlock);

/** The kind of graph that a block of code describes, if it does. */
export function graphLang(lang: string): GraphBlockProps['lang'] {
  // " Chart " becomes `chart`; "json" gives undefined.
  const name = lang.trim().toLowerCase();
  return name === 'graph' || name === 'chart' ? name : undefined;
}

interface GraphFenceProps {
  lang: GraphBlockProps['lang'];
  text: string;
  /** The line has come that ends it. */
  closed: boolean;
}

export function GraphFence({ lang, text, closed }: GraphFenceProps) {
  // Text that has stopped growing counts as complete even if the closing line never came.
  const complete = !use(Growing) || closed;
  const GraphBlock = useGraphBlock();
  // Null must be told apart from undefined here: null falls back to the source as code, undefined
  // shows the skeleton, which is as high as the placeholder in `GraphBlock`.
  if (GraphBlock === null) return <CodeBlock code={text} lang={lang ?? ''} />;
  return GraphBlock ? (
    <OwnWayBox>
      <GraphBlock lang={lang} body={text} complete={complete} />
    </OwnWayBox>
  ) : (
    <Skeleton height={160} radius={radius.md} />
  );
}
