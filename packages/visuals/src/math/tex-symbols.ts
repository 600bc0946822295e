// What TeX writes as commands, in plain characters.

/** Reads "name text name text …". */
const pairs = (list: string) => {
  // A list that spans several lines begins and ends with a line break, so without trim the first
  // word would be empty and every name would swap places with its text.
  const words = list.trim().split(/\s+/);
  // Names stand at the even places, and an odd one yields nothing: "alpha α beta β" gives [alpha,
  // α] and [beta, β]. A name left without a partner at the end gets an empty text.
  return words.flatMap((word, index): [string, string][] =>
    index % 2 ? [] : [[word, words[index + 1] ?? '']],
  );
};

/** One for one. */
const characters = (from: string, to: string) => {
  // Spreading splits by code point, so that "𝔼", which takes two units in a string, remains one
  // target and those after it keep their places.
  const targets = [...to];
  // Both strings are matched by position alone: a character added to one needs its partner at the
  // same place in the other.
  return new Map([...from].map((character, index) => [character, targets[index] ?? '']));
};

/**
 * Names stand without their backslash, as readName returns them. The spacing commands are entries
 * of their own, since pairs splits at white space and could hold a space neither as a name nor as
 * a text.
 */
export const SYMBOLS: ReadonlyMap<string, string> = new Map([
  ...pairs(`
    alpha α beta β gamma γ delta δ epsilon ϵ varepsilon ε zeta ζ eta η theta θ vartheta ϑ iota ι kappa κ lambda λ mu μ
    nu ν xi ξ pi π varpi ϖ rho ρ varrho ϱ sigma σ varsigma ς tau τ upsilon υ phi ϕ varphi φ chi χ psi ψ omega ω
    Gamma Γ Delta Δ Theta Θ Lambda Λ Xi Ξ Pi Π Sigma Σ Upsilon Υ Phi Φ Psi Ψ Omega Ω
    int ∫ iint ∬ iiint ∭ oint ∮ sum ∑ prod ∏ coprod ∐
    infty ∞ partial ∂ nabla ∇ cdot · cdots ⋯ ldots … dots … vdots ⋮ ddots ⋱
    times × div ÷ pm ± mp ∓ ast ∗ star ⋆ circ ∘ bullet •
    approx ≈ sim ∼ simeq ≃ cong ≅ equiv ≡ neq ≠ ne ≠ leq ≤ le ≤ geq ≥ ge ≥ ll ≪ gg ≫ propto ∝
    in ∈ notin ∉ ni ∋ subset ⊂ supset ⊃ subseteq ⊆ supseteq ⊇ cup ∪ cap ∩ emptyset ∅ varnothing ∅
    forall ∀ exists ∃ nexists ∄ neg ¬ lnot ¬ land ∧ wedge ∧ lor ∨ vee ∨
    to → rightarrow → leftarrow ← leftrightarrow ↔ Rightarrow ⇒ Leftarrow ⇐ Leftrightarrow ⇔ implies ⟹ iff ⟺
    mapsto ↦ uparrow ↑ downarrow ↓ longrightarrow ⟶ longleftarrow ⟵
    lVert ‖ rVert ‖ Vert ‖ lvert | rvert | vert | mid ∣ langle ⟨ rangle ⟩ lceil ⌈ rceil ⌉ lfloor ⌊ rfloor ⌋
    lbrace { rbrace } backslash \\ angle ∠ perp ⊥ parallel ∥ degree ° prime ′ hbar ℏ ell ℓ Re ℜ Im ℑ aleph ℵ
    { { } } % % $ $ & & # # _ _ | ‖
  `),
  ['quad', '  '],
  ['qquad', '    '],
  [',', ' '],
  [':', ' '],
  [';', ' '],
  [' ', ' '],
  ['!', ''],
]);

/**
 * The line break before "Pr" separates words too. Nothing is trimmed here, so a space at either
 * end of the text would add an empty name.
 */
export const FUNCTIONS: ReadonlySet<string> = new Set(
  `sin cos tan cot sec csc arcsin arccos arctan sinh cosh tanh log ln exp lim max min sup inf det gcd deg dim ker arg
  Pr`.split(/\s+/),
);

/** Marks that sit on the character before them. */
export const ACCENTS: ReadonlyMap<string, string> = new Map([
  ['hat', '\u0302'],
  ['widehat', '\u0302'],
  ['bar', '\u0305'],
  ['overline', '\u0305'],
  ['vec', '\u20D7'],
  ['dot', '\u0307'],
  ['tilde', '\u0303'],
  ['widetilde', '\u0303'],
]);

/**
 * A hyphen and a true minus sign both become "⁻". There is no "q", so a lookup of it gives
 * undefined.
 */
export const SUPERSCRIPTS: ReadonlyMap<string, string> = characters(
  '0123456789+-−=()abcdefghijklmnoprstuvwxyzT′*/ ',
  '⁰¹²³⁴⁵⁶⁷⁸⁹⁺⁻⁻⁼⁽⁾ᵃᵇᶜᵈᵉᶠᵍʰⁱʲᵏˡᵐⁿᵒᵖʳˢᵗᵘᵛʷˣʸᶻᵀ′*ᐟ ',
);

/**
 * Fewer letters than above: "b" or "c", for example, has no entry.
 */
export const SUBSCRIPTS: ReadonlyMap<string, string> = characters(
  '0123456789+-−=()aehijklmnoprstuvx ',
  '₀₁₂₃₄₅₆₇₈₉₊₋₋₌₍₎ₐₑₕᵢⱼₖₗₘₙₒₚᵣₛₜᵤᵥₓ ',
);

export const DOUBLE_STRUCK: ReadonlyMap<string, string> = characters('RNZQCPEHF1', 'ℝℕℤℚℂℙ𝔼ℍ𝔽𝟙');

export const SCRIPT_LETTERS: ReadonlyMap<string, string> = characters('ABCDEFGHLMNOPRST', '𝒜ℬ𝒞𝒟ℰℱ𝒢ℋℒℳ𝒩𝒪𝒫ℛ𝒮𝒯');

export const FRACTIONS: ReadonlyMap<string, string> = new Map(
  pairs('1/2 ½ 1/3 ⅓ 2/3 ⅔ 1/4 ¼ 3/4 ¾ 1/5 ⅕ 1/6 ⅙ 1/8 ⅛'),
);

/**
 * A list keeps its order, which matters to whoever tries the arrows in turn: "<->" contains "->"
 * and has to come first.
 */
export const REACTION_ARROWS: readonly [string, string][] = pairs('<=> ⇌ <-> ↔ -> → <- ←');
