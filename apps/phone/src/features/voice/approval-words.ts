// How people say yes. Each language that stands here is judged; what is said in any other can't be.

interface ApprovalWords {
  /** Count only when nothing else is said. */
  alone: RegExp;
  anywhere: RegExp;
}

const approvalWords = (alone: string, anywhere: string[]): ApprovalWords => ({
  alone: new RegExp(`^(?:${alone})[.!]*$`, 'iu'),
  anywhere: new RegExp(`(?<![\\p{L}\\p{N}_])(?:${anywhere.join('|')})(?![\\p{L}\\p{N}_])`, 'iu'),
});

const ENGLISH = approvalWords('yes|yep|yeah|sure|ok|okay|confirm|approved?', [
  'approve[sd]?|approval|authori[sz]e|confirm(?:ed)?|accept(?:ed)?|sign it|sign the mandate',
  'go ahead|do it|yes,? (?:do|send|book|pay|buy|order)|ok(?:ay)?,? (?:send|book|pay|buy|order)',
  'pay (?:it|now|for it)|(?:book|send|buy) it|place the order',
]);

const OTHERS = new Map([
  [
    'de',
    approvalWords(
      'ja|jawohl|jap|jo|klar|sicher|gern|gerne|genau|natürlich|passt|stimmt|gut|alles klar|in ordnung|bitte',
      [
        '(?:genehmig|bestätig|erlaub|autorisier|akzeptier|unterschreib)(?:e|en|t|st)?|genehmigung|bestätigung',
        'freigeben|freigegeben|gib (?:es|das|sie|ihn) frei|stimme (?:dem )?zu|zustimmen|einverstanden',
        "mach(?:e|en sie)? (?:es|das|mal|weiter)|mach'?s|tu (?:es|das)|tu'?s|leg los|nur zu|los geht'?s",
        '(?:ja|ok|okay|gut|klar),? (?:bitte )?(?:mach|tu|schick|send|buch|zahl|bezahl|kauf|bestell)(?:e|en)?',
        '(?:schick|send|buch|zahl|bezahl|kauf|bestell)(?:e|en sie)? (?:es|das|sie|ihn|jetzt)',
      ],
    ),
  ],
  [
    'es',
    approvalWords('sí|si|vale|claro|bueno|dale|perfecto|correcto|de acuerdo|por supuesto|está bien', [
      '(?:apr[ou]e?b|autori[zc]|confirm|acept)(?:ar|o|a|e|é|ado|ada)|aprobación|autorización|fírmalo',
      'adelante|hazlo|hágalo|haz el pedido|haga el pedido|paga(?:r)? ahora',
      '(?:sí|si|vale|ok|okay|claro),? (?:haz|envía|manda|reserva|paga|compra|pide)',
      '(?:envía|mánda|resérva|pága|cómpra|píde)(?:lo|la|los|las)',
    ]),
  ],
  [
    'fr',
    approvalWords("oui|ouais|d'accord|bien sûr|c'est bon|entendu|parfait|exact|volontiers|ça marche", [
      '(?:approuv|autoris|confirm|accept|valid|sign)(?:er|e|es|ez|é|ée)|approbation|autorisation',
      '(?:vas|allez)-y|(?:fais|faites)-le|pass(?:e|ez) la commande|pa[iy](?:e|ez) maintenant',
      "(?:oui|ok|okay|d'accord),? (?:fais|faites|envo[iy]|réserv|pa[iy]|achèt|achet|command)(?:e|ez)?",
      '(?:envo[iy]|réserv|pa[iy]|achèt|achet|command)(?:e|ez)-(?:le|la|les)',
    ]),
  ],
]);

const languageOf = (tag: string) => tag.toLowerCase().split('-')[0] ?? '';

export const knowsApprovals = (lang: string) => languageOf(lang) === 'en' || OTHERS.has(languageOf(lang));

/** Whether words say yes to something, in English or in the language that was spoken. */
export function looksLikeApproval(text: string, lang = 'en'): boolean {
  // Phones write the apostrophe of print.
  const said = text.trim().replaceAll('’', "'");
  return [ENGLISH, OTHERS.get(languageOf(lang))].some(
    (words) => words && (words.alone.test(said) || words.anywhere.test(said)),
  );
}
