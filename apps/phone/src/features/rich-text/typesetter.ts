import { lateModule } from '#/state/late-module';

/** What draws formulas. It is large, and comes with the first one. */
export const useTypesetter = lateModule(async () => (await import('@ruvo/visuals/math/tex-to-svg')).texToSvg);
