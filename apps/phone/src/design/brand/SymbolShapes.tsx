import { G, Path } from 'react-native-svg';
import { MORVANE_MARK_PATH, MORVANE_RED, MORVANE_SQUARES_PATH, MORVANE_STAR_PATH } from './morvane';

export interface BrandLook {
  color?: string;
  /** "mono" draws the star in the one colour too. */
  tone?: 'color' | 'mono';
}

/** The maker's symbol inside a drawing whose units are those of its box. */
export function SymbolShapes({ color, tone, left = 0 }: Required<BrandLook> & { left?: number }) {
  return (
    <G transform={`translate(${left} 0)`}>
      {tone === 'mono' ? (
        <Path d={MORVANE_MARK_PATH} fill={color} fillRule="evenodd" />
      ) : (
        <>
          <Path d={MORVANE_SQUARES_PATH} fill={color} />
          <Path d={MORVANE_STAR_PATH} fill={MORVANE_RED} />
        </>
      )}
    </G>
  );
}
