import { Markdown } from '#/features/rich-text/Markdown';
import { ANSWER, ARABIC_ANSWER } from '#/gallery/answers';
import '#/gallery/pretended-files';
import { Specimen } from '#/gallery/Specimen';

/** Long answers with everything that a text can hold. */
export const RichText = () => (
  <>
    <Specimen title="An answer" bare>
      <Markdown text={ANSWER} />
    </Specimen>
    <Specimen title="In Arabic" bare>
      <Markdown text={ARABIC_ANSWER} />
    </Specimen>
    <Specimen title="Other sizes">
      <Markdown size="sm" text={'A small text with $x^2$ in it.\n\n- One\n- Two'} />
      <Markdown size="lg" text="A *large* one with $x^2$ in it" tight />
      <Markdown size="xl" text={'What is $\\frac{1}{2} + \\frac{1}{3}$?'} tight center />
    </Specimen>
  </>
);
