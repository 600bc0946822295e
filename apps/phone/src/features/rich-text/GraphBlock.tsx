import { Skeleton } from '#/design/status/Skeleton';
import { radius } from '#/design/theme';
import { CodeBlock } from './CodeBlock';

export interface GraphBlockProps {
  /** The data of the graph or chart, as JSON. */
  body: string;
  lang?: 'graph' | 'chart';
  /** All of it has arrived. */
  complete: boolean;
}

/** Shows the data until graphs can be drawn. */
export const GraphBlock = ({ body, lang = 'graph', complete }: GraphBlockProps) =>
  complete ? <CodeBlock code={body} lang={lang} /> : <Skeleton height={160} radius={radius.md} />;
