// Draws formulas. The library behind it is large: only what is itself loaded late may import this.

import type { LiteElement } from 'mathjax-full/js/adaptors/lite/Element.js';
import { liteAdaptor } from 'mathjax-full/js/adaptors/liteAdaptor.js';
import { HTMLDocument } from 'mathjax-full/js/handlers/html/HTMLDocument.js';
import { ActionConfiguration } from 'mathjax-full/js/input/tex/action/ActionConfiguration.js';
import { AmsConfiguration } from 'mathjax-full/js/input/tex/ams/AmsConfiguration.js';
import { AmsCdConfiguration } from 'mathjax-full/js/input/tex/amscd/AmsCdConfiguration.js';
import { BaseConfiguration } from 'mathjax-full/js/input/tex/base/BaseConfiguration.js';
import { BboxConfiguration } from 'mathjax-full/js/input/tex/bbox/BboxConfiguration.js';
import { BoldsymbolConfiguration } from 'mathjax-full/js/input/tex/boldsymbol/BoldsymbolConfiguration.js';
import { BraketConfiguration } from 'mathjax-full/js/input/tex/braket/BraketConfiguration.js';
import { CancelConfiguration } from 'mathjax-full/js/input/tex/cancel/CancelConfiguration.js';
import { CasesConfiguration } from 'mathjax-full/js/input/tex/cases/CasesConfiguration.js';
import { CenternotConfiguration } from 'mathjax-full/js/input/tex/centernot/CenternotConfiguration.js';
import { ColorConfiguration } from 'mathjax-full/js/input/tex/color/ColorConfiguration.js';
import { ColortblConfiguration } from 'mathjax-full/js/input/tex/colortbl/ColortblConfiguration.js';
import { ConfigMacrosConfiguration } from 'mathjax-full/js/input/tex/configmacros/ConfigMacrosConfiguration.js';
import { EmpheqConfiguration } from 'mathjax-full/js/input/tex/empheq/EmpheqConfiguration.js';
import { EncloseConfiguration } from 'mathjax-full/js/input/tex/enclose/EncloseConfiguration.js';
import { ExtpfeilConfiguration } from 'mathjax-full/js/input/tex/extpfeil/ExtpfeilConfiguration.js';
import { GensymbConfiguration } from 'mathjax-full/js/input/tex/gensymb/GensymbConfiguration.js';
import { MathtoolsConfiguration } from 'mathjax-full/js/input/tex/mathtools/MathtoolsConfiguration.js';
import { MhchemConfiguration } from 'mathjax-full/js/input/tex/mhchem/MhchemConfiguration.js';
import { NewcommandConfiguration } from 'mathjax-full/js/input/tex/newcommand/NewcommandConfiguration.js';
import { NoUndefinedConfiguration } from 'mathjax-full/js/input/tex/noundefined/NoUndefinedConfiguration.js';
import type TexError from 'mathjax-full/js/input/tex/TexError.js';
import { TagFormatConfiguration } from 'mathjax-full/js/input/tex/tagformat/TagFormatConfiguration.js';
import { TextcompConfiguration } from 'mathjax-full/js/input/tex/textcomp/TextcompConfiguration.js';
import { TextMacrosConfiguration } from 'mathjax-full/js/input/tex/textmacros/TextMacrosConfiguration.js';
import { UnicodeConfiguration } from 'mathjax-full/js/input/tex/unicode/UnicodeConfiguration.js';
import { UpgreekConfiguration } from 'mathjax-full/js/input/tex/upgreek/UpgreekConfiguration.js';
import { VerbConfiguration } from 'mathjax-full/js/input/tex/verb/VerbConfiguration.js';
import { TeX } from 'mathjax-full/js/input/tex.js';
import { SVG } from 'mathjax-full/js/output/svg.js';
import { stacked } from './stacked';

/** All but those that load files, write web pages, or redefine common commands. */
const packages = [
  BaseConfiguration,
  ActionConfiguration,
  AmsConfiguration,
  AmsCdConfiguration,
  BboxConfiguration,
  BoldsymbolConfiguration,
  BraketConfiguration,
  CancelConfiguration,
  CasesConfiguration,
  CenternotConfiguration,
  ColorConfiguration,
  ColortblConfiguration,
  ConfigMacrosConfiguration,
  EmpheqConfiguration,
  EncloseConfiguration,
  ExtpfeilConfiguration,
  GensymbConfiguration,
  MathtoolsConfiguration,
  MhchemConfiguration,
  NewcommandConfiguration,
  NoUndefinedConfiguration,
  TagFormatConfiguration,
  TextcompConfiguration,
  TextMacrosConfiguration,
  UnicodeConfiguration,
  UpgreekConfiguration,
  VerbConfiguration,
].map(({ name }) => name);

const adaptor = liteAdaptor();
const page = adaptor.parse('', 'text/html');
const output = new SVG<LiteElement, never, never>({ fontCache: 'none' });
/** Its own letters are Latin and Greek. Words in others are set in the phone's, as a whole, so that they join. */
const foreignOutput = new SVG<LiteElement, never, never>({ fontCache: 'none', mtextFont: 'serif' });
const FOREIGN = /[\u0400-\u1FFF\u2E80-\uD7FF\uF900-\uFDFF\uFE70-\uFEFF]/;

const options = {
  packages,
  /** An unknown command shows its name, in the colour of the formula. */
  noundefined: { color: '' },
  macros: {
    /** The number of an equation stands beside it: at the end of the line it would need to know how long that is. */
    tag: ['\\qquad(\\text{#1})', 1],
    bm: ['\\boldsymbol{#1}', 1],
    /** As most of Europe writes them. */
    tg: '\\operatorname{tg}',
    ctg: '\\operatorname{ctg}',
    arctg: '\\operatorname{arctg}',
  },
  formatError(_: unknown, error: TexError) {
    throw error;
  },
};

/** One keeps all in a line, the other spreads its lines over the width of a page, which no phone has. */
const NOT_BELOW = /\{(?:equation|multline)(\*?)\}/g;

/** "5%" means five per cent. TeX would take the sign, and all that follows in its line, for a comment. */
const PERCENT = /([\w)}]|\d(?: |\\,))%/g;

/** Currencies that the typesetter knows as words only, and the words that a formula has already. */
const CURRENCY = /\\(?:text\w*|mbox)\s*\{[^{}]*\}|[\u20A0-\u20C0]/g;

/** The formula as an `svg` element. Throws where the TeX is wrong. */
export function typeset(source: string, display: boolean): string {
  const tex = stacked(
    source
      .replace(NOT_BELOW, '{gather$1}')
      .replace(PERCENT, '$1\\%')
      .replace(CURRENCY, (found) => (found.length === 1 ? `\\text{${found}}` : found)),
  );
  // A new input for each formula: what one defines must not reach the next.
  const document = new HTMLDocument(page, adaptor, {
    InputJax: new TeX(options),
    OutputJax: FOREIGN.test(tex) ? foreignOutput : output,
  });
  return adaptor.outerHTML(adaptor.firstChild(document.convert(tex, { display })) as LiteElement);
}
