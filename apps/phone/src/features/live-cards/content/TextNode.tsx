/*
 * Renders a card's text as small, tight Markdown.
 */
import type { NodeOf } from '@ruvo/protocol/live-cards/card-spec';
import { Markdown } from '#/features/rich-text/Markdown';

export const TextNode = ({ n: { md } }: { n: NodeOf<'text'> }) => <Markdown text={md} size="sm" tight />;
