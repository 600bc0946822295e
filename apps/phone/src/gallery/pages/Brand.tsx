/*
 * Lays out the brand's drawings side by side: the symbol and the wordmark in several sizes and
 * colours, the animated wordmark, and the prism shapes. Everything is fixed but the animation,
 * which a button can start again.
 */
import { useState } from 'react';
import { MorvaneIntro } from '#/design/brand/MorvaneIntro';
import { MorvaneLogo } from '#/design/brand/MorvaneLogo';
import { MorvaneMark } from '#/design/brand/MorvaneMark';
import { PrismBar } from '#/design/brand/PrismBar';
import { PrismGlow } from '#/design/brand/PrismGlow';
import { PrismTrack } from '#/design/brand/PrismTrack';
import { Button } from '#/design/buttons/Button';
import { verbatim } from '#/design/text/verbatim';
import { colors } from '#/design/theme';
import { Specimen } from '#/gallery/Specimen';

export function Brand() {
  // Serves as the key of MorvaneIntro. A new number makes React throw the old intro away and mount
  // a fresh one, which begins from its start; without the changing key a press would leave the
  // finished intro as it is.
  const [plays, setPlays] = useState(0);
  return (
    <>
      <Specimen title="The symbol" across>
        {[16, 24, 48, 96].map((size) => (
          <MorvaneMark key={size} size={size} />
        ))}
        <MorvaneMark size={48} color={colors.iris} />
        <MorvaneMark size={48} tone="mono" />
      </Specimen>
      <Specimen title="The wordmark" across>
        {[15, 20, 30, 60].map((size) => (
          <MorvaneLogo key={size} size={size} />
        ))}
        <MorvaneLogo size={30} tone="mono" color={colors.textDim} />
      </Specimen>
      <Specimen title="The wordmark comes together">
        <MorvaneIntro key={plays} size={60} delay={200} />
        <Button
          title={verbatim('Once more')}
          kind="secondary"
          size="sm"
          onPress={() => setPlays(plays + 1)}
        />
      </Specimen>
      <Specimen title="Prism">
        <PrismBar width={240} height={4} />
        <PrismTrack width={240} />
        <PrismGlow size={150} />
      </Specimen>
    </>
  );
}
