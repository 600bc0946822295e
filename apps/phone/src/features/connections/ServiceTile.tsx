/*
 * Draws a service's logo tile, falling back to its icon from `ICONS` or to a link, half
 * transparent when faint.
 */
import { BrandTile } from '#/design/logos/BrandTile';
import { ICONS } from './connection-icons';

interface ServiceTileProps {
  service: { id: string; icon?: string };
  /** It can't be connected yet. */
  faint?: boolean;
}

export const ServiceTile = ({ service: { id, icon = '' }, faint }: ServiceTileProps) => (
  <BrandTile id={id} icon={icon} fallback={ICONS.get(icon) ?? 'link'} style={faint && { opacity: 0.5 }} />
);
