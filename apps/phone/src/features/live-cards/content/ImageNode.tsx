/*
 * Draws a card's picture through CardPicture, without a ratio.
 */
import type { NodeOf } from '@ruvo/protocol/live-cards/card-spec';
import { CardPicture } from './CardPicture';

export const ImageNode = ({ n: { src, alt } }: { n: NodeOf<'image'> }) => <CardPicture src={src} alt={alt} />;
