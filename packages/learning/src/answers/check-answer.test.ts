/*
 * Puts answers of learners through checkAnswer and compares the verdicts with what a teacher would
 * expect. A large table pairs each key with answers that must count and near misses that must not;
 * smaller tests cover the feedback, texts that can't be read, partial points and short answers
 * left to a grader. They all build their question through one helper, which lays the key of a case
 * over a minimal question. The last test stands apart: it gives ready-made results to
 * summarizeAttempt, so it doesn't depend on how answers are judged.
 */
import { QuizQuestion } from '@ruvo/protocol/learning/study-records';
import { describe, expect, test } from 'vitest';
import type { Response } from './answer-key';
import { checkAnswer } from './check-answer';
import { summarizeAttempt } from './summarize-attempt';

/**
 * A case names only the fields that matter to it. Since all are optional, a question may even lack
 * its answer, which the test of the missing numeric key relies on.
 */
type Key = Partial<QuizQuestion>;

/**
 * The key is laid over the question after parse has run, so its kind replaces 'short' and its
 * values reach checkAnswer exactly as the case wrote them, without being checked or changed by the
 * schema. A key of { kind: 'numeric', answer: 1 } thus gives a numeric question with the id 'q'
 * and the prompt '?'. Spreading it before parse would test something else.
 */
const judged = (key: Key, response: Response) =>
  checkAnswer({ ...QuizQuestion.parse({ id: 'q', kind: 'short', prompt_md: '?' }), ...key }, response);

/**
 * The ids and words are picked for the ways a choice can be named. 'são paulo' finds b by its
 * words, whatever the capitals, while 'Sao Paulo' without the accent must find nothing. 'Rome,
 * Italy' holds a comma, at which itemsOf would split a written text, but not an item of a list.
 * The rows of the table refer to these ids, so changing one changes what their keys mean.
 */
const CITIES = [
  { id: 'a', md: 'Paris' },
  { id: 'b', md: 'São Paulo' },
  { id: 'c', md: 'Rome, Italy' },
  { id: 'd', md: 'Oslo' },
];

/** Which answers to a question count, and which don't. */
const ANSWERS: readonly [name: string, key: Key, right: Response[], wrong: Response[]][] = [
  [
    'words',
    { kind: 'fill', answer: "It's DNA", accept: ['deoxyribonucleic acid'] },
    ['it’s “dna”', 'Its DNA!', ' ITS   DNA ', 'Deoxyribonucleic-acid'],
    ['RNA', 'its d n a', 'deoxyribonucleic acd', ''],
  ],
  ['words with signs', { kind: 'fill', answer: 'H₂O' }, ['H2O', 'h₂o'], ['H2O2', 'HO']],
  ['words in other alphabets', { kind: 'fill', answer: 'ข่าว' }, ['ข่าว', ' ข่าว '], ['ข้าว', 'ขาว']],
  ['Hindi vowels', { kind: 'fill', answer: 'दिन' }, ['दिन'], ['दीन', 'दन']],
  [
    'Arabic, Hebrew, Greek',
    { kind: 'fill', answer: 'כלב', accept: ['كلب', 'σκύλος'] },
    ['كلب', 'كَلْب', 'ΣΚΎΛΟΣ', 'כלב'],
    ['قلب'],
  ],
  [
    'Turkish letters',
    { kind: 'fill', answer: 'İstanbul', accept: ['Işık', 'sınır'] },
    ['istanbul', 'Istanbul', 'İSTANBUL', 'ışık', 'IŞIK', 'SINIR'],
    ['ıstanbul', 'işik', 'sinir'],
  ],
  ['Russian dots', { kind: 'fill', answer: 'Орёл' }, ['Орел', 'орёл'], ['Осел']],
  ['digits of all keyboards', { kind: 'fill', answer: '१२३' }, ['123', '๑๒๓', '１２３'], ['132']],
  ['accents', { kind: 'fill', answer: 'résumé' }, ['Résumé', 're\u0301sume\u0301'], ['resume']],
  [
    'numbers among words',
    { kind: 'fill', answer: '0.5' },
    ['1/2', '.5', '0,5', '5e-1'],
    ['0.5 m', '5', '-0.5', '0.05'],
  ],
  ['thousands', { kind: 'fill', answer: '1500' }, ['1,500', '1.5e3', '1500.0'], ['1.500', '1,5', '15']],
  [
    'dates',
    { kind: 'fill', answer: '3 May 1808' },
    ['3 may, 1808'],
    ['May 3 1808', '3.5.1808', '3 May 1809'],
  ],
  [
    'several blanks',
    { kind: 'fill', answer: ['sodium', 'chloride'] },
    [['Sodium', 'chloride'], 'sodium; chloride', 'sodium|chloride'],
    [['chloride', 'sodium'], 'sodium', 'sodium; fluoride'],
  ],
  [
    'words left over',
    { kind: 'fill', answer: ['is', 'going'] },
    ['is going', 'is, going'],
    ['is going to', 'is, going, to'],
  ],
  [
    'a number',
    { kind: 'numeric', answer: 0.125 },
    [0.125, '0,125', '1/8', '12.5e-2', '1.25 × 10^-1', '2^(-3)', String.raw`\frac{1}{8}`],
    ['125', '0.1251', '1/0', 'an eighth'],
  ],
  [
    'a number with a unit',
    { kind: 'numeric', answer: 9.81, unit: 'm/s^2', tolerance: 0.05 },
    ['9.8', '9,8 m / s2', '9.81 M/S²', '9.8 m/s**2', 9.83],
    ['9.8 km', '9.7', '9.81 m/s'],
  ],
  ['a fortune', { kind: 'numeric', answer: '1,234,567' }, ['1234567', '1,234,567'], ['1,234', '1.234567']],
  ['percent', { kind: 'numeric', answer: 50 }, ['50%', '50 %', '٥٠٪', '100/2'], ['50 kg', '0.5']],
  ['below zero', { kind: 'numeric', answer: -3 }, ['−3', '-3.0', '–3', '- 3'], ['3', '- three']],
  [
    'raised digits',
    { kind: 'numeric', answer: 6e-23 },
    ['6 × 10⁻²³', '6*10^-23', '6·10^(-23)', '6e−23'],
    ['6 × 10²³', '6 × 10-23'],
  ],
  ['a power', { kind: 'numeric', answer: 8 }, ['2³', '2^3'], ['23']],
  ['pi', { kind: 'numeric', answer: 6.283185307179586 }, ['2pi', '2*pi'], ['6.28', '2e']],
  [
    'formulas',
    { kind: 'math', answer: 'y = 2*x + 1' },
    ['1 + 2x', 'y = 2x+1', String.raw`2x + \frac{2}{2}`, '2(x + 1/2)'],
    ['2x', 'x = 2y + 1', 'y = 2x + 1.01'],
  ],
  [
    'equations',
    { kind: 'math', answer: '2y = 4x' },
    ['y = 2x', '4x = 2y', 'y - 2x = 0'],
    ['y = 4x', 'y - 2x'],
  ],
  [
    'solutions',
    { kind: 'math', answer: 'x = 2 or x = -2' },
    ['x = -2, x = 2', '-2; 2'],
    ['x = 2', 'x = 2, x = 2', '2, 3'],
  ],
  [
    'commas for points',
    { kind: 'math', answer: 'x = 1/2 or x = 3/2' },
    ['x = 0,5; x = 1,5', '1,5; 0.5'],
    ['0,5', '0,5,1,5', '0; 5'],
  ],
  ['a comma for a point', { kind: 'math', answer: '3x/2' }, ['1,5x'], ['1,6x', '1, 5x']],
  ['falling speed', { kind: 'math', answer: '4t' }, ['t*4', '2 t 2', '4 t'], ['4x', 't^4']],
  [
    'a point',
    { kind: 'math', answer: '(1, 2)' },
    ['(1,2)', '(2/2, 2)', String.raw`\left(1, 2\right)`],
    ['(2, 1)', '[1, 2]', '(1, 2, 3)', '1, 2'],
  ],
  [
    'what has no value where it is tried',
    { kind: 'math', answer: 'ln(x-3)', accept: ['n!'] },
    ['ln(x - 3)', String.raw`\ln(x-3)`, 'n!'],
    ['ln(x-4)', 'n'],
  ],
  [
    'a mixed number among formulas',
    { kind: 'math', answer: 'x = 3/2' },
    ['x = 1 1/2', '1½', 'x = ١٫٥', String.raw`x = 1\frac{1}{2}`],
    ['x = 1/2', '11/2'],
  ],
  [
    'tiny numbers',
    { kind: 'numeric', answer: 1.6e-19 },
    ['1.6e-19', '1,6 × 10⁻¹⁹'],
    ['9.1e-31', '0', '1.6e-18'],
  ],
  [
    'tiny numbers with a tolerance',
    { kind: 'numeric', answer: 1.6e-19, tolerance: 1e-20 },
    ['1.7e-19', '1.5e-19'],
    ['9.1e-31', '1.8e-19'],
  ],
  ['tiny formulas', { kind: 'math', answer: '6.6*10^-34 f' }, ['f*6.6*10^-34'], ['3*10^-34 f', '0']],
  ['nothing at all', { kind: 'numeric', answer: 0 }, ['0', '1e-10', '0,0'], ['1e-8']],
  [
    'one and a half',
    { kind: 'fill', answer: '1 1/2' },
    ['1½', '1 ½', '1.5', '3/2', '۱٫۵', '١,٥'],
    ['11/2', '1/2', '15', '1'],
  ],
  ['half a litre', { kind: 'numeric', answer: 0.5, unit: 'l' }, ['½ l', '½', '.5l'], ['1½ l', '2 l']],
  [
    'thousands in groups',
    { kind: 'numeric', answer: 10_000 },
    ['10 000', '10\u202F000', '10,000', '١٠٬٠٠٠', '۱۰۰۰۰'],
    ['10', '1 000', '10 00'],
  ],
  ['points between thousands', { kind: 'numeric', answer: 1234.5 }, ['1.234,5', '1,234.5'], ['1.234']],
  ['a price', { kind: 'numeric', answer: 5, unit: '$' }, ['$5', '5 $', '$5.00'], ['€5']],
  ['a moment', { kind: 'numeric', answer: 5, unit: 'N·m' }, ['5 N m', '5 Nm', '5 N·m.'], ['5 N']],
  ['a number in TeX', { kind: 'numeric', answer: String.raw`6.02 \times 10^{23}` }, ['6.02e23'], ['6.02']],
  [
    'plus or minus',
    { kind: 'math', answer: String.raw`x = \pm 2` },
    ['±2', 'x = 2, x = -2', '+-2', '{-2, 2}'],
    ['2', '±3'],
  ],
  ['bounds', { kind: 'math', answer: String.raw`x \geq 3` }, ['x>=3', 'x ≥ 3'], ['x > 3', 'x <= 3']],
  ['a large result', { kind: 'math', answer: '10000' }, ['10,000', '10 000'], ['10', '10, 0']],
  ['a derivative', { kind: 'math', answer: "f'(x) = 2x" }, ['2x', "f'(x) = x*2", "y' = 2x", 'y = 2x'], ['x']],
  [
    'a derivative in TeX',
    { kind: 'math', answer: String.raw`\frac{dy}{dx} = 2x` },
    ['2x', 'dy/dx = 2x', "y' = 2x"],
    ['x'],
  ],
  ['a law', { kind: 'math', answer: 'E = mc^2' }, ['e = mc²', 'mc^2'], ['E = mc', 'E = m']],
  ['Greek letters', { kind: 'math', answer: String.raw`\frac{c}{\lambda}` }, ['c/λ', 'c/lambda'], ['c*λ']],
  ['far from zero', { kind: 'math', answer: 'ln(x-3) + C' }, ['C + ln(x-3)'], ['ln(x-3)', 'ln(x-4) + C']],
  ['gaps that calculate', { kind: 'fill', answer: 'x+1' }, ['x + 1', 'X+1'], ['x-1', 'x1', 'x', 'x*1']],
  ['gaps with bounds', { kind: 'fill', answer: 'x ≥ 5' }, ['x>=5', 'x ≥5'], ['x>5', 'x<=5']],
  ['a minus', { kind: 'fill', answer: '(-2, x - 1)' }, ['-2, x-1', '(−2; x -1)'], ['(2, x-1)', '(-2, x+1)']],
  ['powers', { kind: 'fill', answer: 'x^2', accept: ['10²'] }, ['x²', 'x ^ 2', '10^2', '100'], ['2x', '102']],
  [
    'products',
    { kind: 'fill', answer: '3 × 4', accept: ['a*b'] },
    ['3x4', '3 · 4', '3*4', 'a × b'],
    ['3 - 4', '3 4', 'a-b'],
  ],
  ['ions', { kind: 'fill', answer: 'SO₄²⁻' }, ['SO4^2-', 'so42-'], ['SO4', 'SO3^2-']],
  [
    'a key in TeX',
    { kind: 'fill', answer: '$H_2O$', accept: [String.raw`$\frac{a}{b}$`, String.raw`$2\pi$`] },
    ['H2O', 'H₂O', 'a/b', '2pi'],
    ['HO', 'b/a', '2'],
  ],
  ['letters that look alike', { kind: 'fill', answer: 'یک' }, ['يك'], ['یا']],
  ['an angle', { kind: 'math', answer: String.raw`90^\circ` }, ['90°', 'pi/2'], ['90']],
  ['amounts', { kind: 'fill', answer: '1500 m' }, ['1,500 m', '1500m', '1.500,0 m'], ['1500', '1500 km']],
  ['a day', { kind: 'fill', answer: '1.10.2027' }, ['1.10.2027'], ['1.1.2027']],
  ['vowels that may be left out', { kind: 'fill', answer: 'كَتَبَ' }, ['كتب', 'كَتَبَ'], ['كُتِبَ', 'كاتب']],
  ['hyphens', { kind: 'fill', answer: 'co-operate' }, ['co operate', 'Co–operate'], ['cooperate']],
  ['a suffix', { kind: 'fill', answer: '-ing' }, ['ing', '–ing'], ['in']],
  ['a count', { kind: 'numeric', answer: 12, unit: 'pieces' }, ['12 pieces'], ['12 pixels']],
  [
    'a named number',
    { kind: 'numeric', answer: 5 },
    ['x = 5', 'v₁=5', 'pH = 5', 'P(A) = 5', 'f(2) = 5'],
    ['x = 6', 'x5', '2x = 5', 'sin(x) = 5'],
  ],
  [
    'a named amount',
    { kind: 'numeric', answer: 98, unit: 'N' },
    ['Fg = 98 N', 'ΔF = 98 N', 'F_g = 98'],
    ['Fg = 98 J'],
  ],
  ['a named amount in a gap', { kind: 'fill', answer: '98 N' }, ['Fg = 98 N'], ['Fg = 98 J']],
  [
    'a comma that may be either',
    { kind: 'numeric', answer: '3.142', unit: 'm' },
    ['3,142', '3,142 m'],
    ['3142', '3,142 km'],
  ],
  ['and the other way', { kind: 'numeric', answer: 3142 }, ['3,142', '3142'], ['3.142']],
  ['and in formulas', { kind: 'math', answer: 'x = 3.142' }, ['3,142', 'x = 3,142'], ['3142']],
  ['no comma of a number', { kind: 'math', answer: '2.5' }, ['2,5'], ['(2,5)', '2, 5']],
  [
    'a speed',
    { kind: 'numeric', answer: 3, unit: 'm/s' },
    ['3 m s⁻¹', '3 m·s^(-1)', '3 ms^-1'],
    ['3 ms', '3 m s⁻²'],
  ],
  ['a power of ten', { kind: 'numeric', answer: 1e5, unit: 'Pa' }, ['10⁵ Pa', '10^5'], ['10^-5 Pa']],
  ['Swiss thousands', { kind: 'numeric', answer: 1e6 }, ["1'000'000", '1’000’000'], ["1'000"]],
  ['warmth', { kind: 'numeric', answer: 20, unit: '°C' }, ['20 ºC', '20˚C'], ['20 K']],
  [
    'letters of Russian keyboards',
    { kind: 'fill', answer: 'CO₂', accept: ['6.02 × 10^23'] },
    ['\u0421\u041E2', '6,02\u044510^23'],
    ['\u0421\u041E'],
  ],
  ['Russian words', { kind: 'fill', answer: 'мама', accept: ['Нос'] }, ['МАМА', 'нос'], ['mama', 'Hoc']],
  ['Russian units', { kind: 'numeric', answer: 5, unit: 'кг/м³' }, ['5кг/м3', '5 кг/м^3'], ['5 г/м³']],
  [
    'numbers in a row',
    { kind: 'fill', answer: '1, 2, 3', accept: ['(5, 6)'] },
    ['1,2,3', '(5,6)', '1 2 3'],
    ['1,3,2', '(6,5)', '56'],
  ],
  ['a reaction', { kind: 'fill', answer: '2H₂ + O₂ → 2H₂O' }, ['2 H2 + O2 -> 2 H2O'], ['2H2 + O2']],
  ['all apostrophes', { kind: 'fill', answer: "it's" }, ['it´s', 'it\u02BCs', 'it’s'], ['it is']],
  ['a formula in dollars', { kind: 'math', answer: '$2x + 1$' }, ['1 + 2x', 'y = 2\u0445+1'], ['2x']],
  [
    'solutions with numbers',
    { kind: 'math', answer: 'x = 2 or x = 3' },
    ['x₁ = 2, x₂ = 3', 'x1=3; x2=2', 'x = 2 and x = 3', '2 oder 3'],
    ['x₁ = 2, x₂ = 4', 'y₁ = 2, y₂ = 3'],
  ],
  ['two unknowns', { kind: 'math', answer: 'x_1 = 2, x_2 = 3' }, ['x1=2, x2=3'], ['x1=3, x2=2']],
  [
    'what has to be solved',
    { kind: 'math', answer: 'x = 4' },
    ['4', '4 = x', 'x = 8/2'],
    ['5x - 3 = 17', '5x = 20', 'y = 4'],
  ],
  [
    'two unknowns with names of their own',
    { kind: 'math', answer: 'x = 3, y = 2' },
    ['3, 2', 'y = 2, x = 3', '(3, 2)'],
    ['2, 3', '(2, 3)', 'x = 2, y = 3', 'x = 3, x = 2', '3'],
  ],
  [
    'a point by its coordinates',
    { kind: 'math', answer: '(3, 2)' },
    ['x = 3, y = 2', 'y = 2, x = 3', 'x = 3,0; y = 2'],
    ['x = 2, y = 3', 'x = 3'],
  ],
  [
    'a value by its name',
    { kind: 'math', answer: '7' },
    ['f(2) = 7', 'P(X = 2) = 7'],
    ['f(7) = 2', '7x = 7', 'Sin(x) = 7', 'x(x + 2) = 7'],
  ],
  [
    'values of one function',
    { kind: 'math', answer: 'f(1) = 2, f(2) = 5' },
    ['f(2) = 5, f(1) = 2'],
    ['f(1) = 5, f(2) = 2'],
  ],
  [
    'an inverse',
    { kind: 'math', answer: String.raw`\frac{x-3}{2}` },
    ['f^-1(x) = (x-3)/2', 'f⁻¹(x) = (x-3)/2'],
    ['f^-1(x) = x-3/2'],
  ],
  [
    'an equation with a function',
    { kind: 'math', answer: 'sin(x) = 1/2' },
    ['2sin(x) = 1'],
    ['1/2', 'x = 1/2'],
  ],
  ['turned bounds', { kind: 'math', answer: 'x > 3' }, ['3 < x', 'x > 6/2'], ['3 > x', '3 ≤ x', '> 3']],
  ['two bounds', { kind: 'math', answer: '-2 < x ≤ 5' }, ['5 >= x > -2'], ['-2 < x < 5', 'x ≤ 5']],
  ['a power that is a sum', { kind: 'math', answer: '2^(n+1)' }, ['2ⁿ⁺¹', '2·2ⁿ'], ['2ⁿ', '2ⁿ⁻¹']],
  [
    'functions without brackets',
    { kind: 'math', answer: 'sin(2x)' },
    ['2sinxcosx', '2 sin x cos x'],
    ['sinxcosx', '2sinxcos2x'],
  ],
  ['an integral', { kind: 'math', answer: '3x^2 + C' }, ['3x²+c', 'c + 3x^2'], ['3x²', '2x²+c']],
  ['a point with a line', { kind: 'math', answer: '(1.5, 2)' }, ['(1,5|2)'], ['(2|1,5)']],
  [
    'letters with an index',
    { kind: 'math', answer: String.raw`\frac{v - v_0}{t}`, accept: ['m_1v_1 + m_2v_2', 'R_1R_2/(R_1+R_2)'] },
    ['(v-v0)/t', '(v - v₀)/t', 'm1v1+m2v2', 'R1R2/(R1+R2)', 'v2m2 + m1*v1'],
    ['(v-v1)/t', '(v0-v)/t', 'm1v2+m2v1', 'R1/(R1+R2)'],
  ],
  [
    'letters as an index',
    { kind: 'math', answer: 'v_f = v_i + at', accept: [String.raw`v_i t + \frac{1}{2}at^2`] },
    ['vf = vi + at', 'vi + at', 'vit + 1/2at²'],
    ['vi = vf + at', 'vf + at', 'vft + 1/2at²'],
  ],
  ['more of them', { kind: 'math', answer: 'm_1/m_2' }, ['m1/m2'], ['m2/m1', 'm/2']],
  [
    'an index after a number, or before a function',
    {
      kind: 'math',
      answer: String.raw`\frac{1}{2} m_1v_1^2`,
      accept: ['2x_1 + 3x_2', String.raw`n_1\sin\theta_1`],
    },
    ['1/2m1v1²', '½m₁v₁²', '2x1+3x2', 'n1sin(θ1)', 'n₁sinθ₁'],
    ['1/2m1v1', '2x1+3x1', 'n1cosθ1', '2x+3x'],
  ],
  [
    'Greek letters of physics',
    {
      kind: 'math',
      answer: String.raw`\frac{q_1q_2}{4\pi\varepsilon_0 r^2}`,
      accept: [String.raw`h\nu`, 'm/V', 'u N'],
    },
    ['q1q2/(4πε0r²)', 'E = hν', 'ρ = m/V'],
    ['q1q2/(4πr²)', 'V/m', '\u00B5N'],
  ],
  [
    'a change',
    { kind: 'math', answer: String.raw`\frac{\Delta v}{\Delta t}` },
    ['Δv/Δt', 'a = Δv / Δt', 'Delta v/Delta t', '(delta v)/(delta t)'],
    ['v/t', 'Δt/Δv', 'ΔvΔt'],
  ],
  ['an axis', { kind: 'math', answer: 'v_0x/v_0y' }, ['v_0x/v_0y'], ['x/y', 'v_0y/v_0x']],
  [
    'Greek letters with an index',
    { kind: 'math', answer: String.raw`\theta_1 + \theta_2` },
    ['θ₂+θ₁', 'theta_1 + theta_2', 'θ1 + θ2'],
    ['θ1', '2θ'],
  ],
  [
    'no power',
    { kind: 'math', answer: 'x^2', accept: ['sin(2x)'] },
    ['x²', 'sin2x'],
    ['x2', 'x_2', 'sin(x)*2'],
  ],
  ['the sign of iPhones', { kind: 'math', answer: "h'(t) = 5t^2" }, ['h’(t) = 5t²', '５ｔ＾２'], ['5t2']],
  ['a comma in TeX', { kind: 'numeric', answer: '1{,}5' }, ['1,5', '1.5'], ['1', '15']],
  [
    'thousands in TeX',
    { kind: 'math', answer: '10{,}000 x', accept: [String.raw`20\,000`, '1.234{,}5'] },
    ['10000x', '10,000x', '20000', '1234.5'],
    ['10x', '0', '20', '1.234'],
  ],
  [
    'Indian thousands',
    { kind: 'numeric', answer: 1_250_000 },
    ['12,50,000', '1,250,000'],
    ['12,50', '125,000'],
  ],
  ['a logarithm', { kind: 'math', answer: '3' }, ['log₂8', 'log_2(8)'], ['log₂9']],
  ['a tangent', { kind: 'math', answer: 'tan x' }, ['tg x', '1/ctg x'], ['ctg x']],
  ['and none', { kind: 'math', answer: 'v = gt' }, ['v = tg', 'tg'], ['v = tan g']],
  ['endless', { kind: 'math', answer: String.raw`(-\infty, 3)` }, ['(-inf, 3)', '(-∞, 3)'], ['(-inf, 4)']],
  [
    'other brackets',
    { kind: 'math', answer: String.raw`[0{,}5; +\infty)` },
    ['[0.5; ∞[', '[1/2; +inf)'],
    [']0.5; ∞)', '[0.5; -∞)'],
  ],
  [
    'arrows',
    { kind: 'fill', answer: '2H₂ + O₂ → 2H₂O' },
    ['2H2 + O2 = 2H2O', '2H2+O2 => 2H2O', '2H2 + O2 —> 2H2O'],
    ['2H2 + O2 <- 2H2O', '2H2 + O2 ← 2H2O', '2H2 = O2 + 2H2O'],
  ],
  [
    'reactions in TeX, and without a number',
    { kind: 'fill', answer: String.raw`$2H_2 + O_2 \rightarrow 2H_2O$`, accept: ['Fe + S → FeS'] },
    ['2H2 + O2 = 2H2O', '2H2 + O2 -> 2H2O', 'Fe + S = FeS'],
    ['2H2 + O2 ← 2H2O', 'FeS = Fe + S'],
  ],
  [
    'sets',
    { kind: 'fill', answer: 'A ∩ B', accept: ['a != b', '¬p'] },
    ['A∩B', 'a ≠ b', '~p', 'not p'],
    ['A ∪ B', 'A → B', 'a = b', 'p'],
  ],
  [
    'notes',
    { kind: 'fill', answer: 'F#', accept: ['B♭ major'] },
    ['F♯', 'f sharp', 'Bb major'],
    ['F', 'Fb', 'B major'],
  ],
  ['a large number of Europe', { kind: 'numeric', answer: 6.022e23 }, ['6,022·10²³', '6,022e23'], ['6,022']],
  ['signs alone', { kind: 'fill', answer: '?', accept: ['=>'] }, ['?', ' => '], ['!', '', '=', '<=']],
  [
    'both ways',
    { kind: 'fill', answer: 'N₂ + 3H₂ ⇌ 2NH₃' },
    ['N2+3H2 <=> 2NH3', 'N2 + 3H2 <-> 2NH3', 'N2 + 3H2 -> 2NH3'],
    ['N2 + 3H2 ← 2NH3'],
  ],
  ['logic', { kind: 'fill', answer: 'p → q' }, ['p -> q', 'p => q'], ['p = q', 'p ← q', 'p ⇔ q']],
  [
    'water',
    { kind: 'fill', answer: 'CuSO₄·5H₂O', accept: ['2·5'] },
    ['CuSO4 5H2O', 'CuSO4.5H2O', 'CuSO4 x 5 H2O', '2*5'],
    ['CuSO4', 'CuSO4 x 4 H2O', '2 5'],
  ],
  [
    'a reaction in another order',
    { kind: 'fill', answer: 'HCl + NaOH → NaCl + H₂O' },
    ['NaOH + HCl -> H2O + NaCl', 'HCl(aq)+NaOH(aq) = NaCl(aq)+H2O(l)'],
    ['NaCl + H2O -> HCl + NaOH', 'HCl + NaCl -> NaOH + H2O'],
  ],
  ['with what it is in', { kind: 'fill', answer: 'Na(s) → Na(l)' }, ['Na(s) -> Na(l)'], ['Na -> Na']],
  [
    'signs of schools',
    { kind: 'math', answer: '1/2 b h', accept: ['S(2|5)', 'x = -1, x = 3', String.raw`-b \pm 2a`] },
    ['b x h : 2', '½·b·h.', '(2, 5)', 'S = (2; 5)', 'L = {3; -1}', 'x ∈ {-1, 3}', '-b +- 2a'],
    ['b x h', 'h : b : 2', 'T(2|5)', 'S(5|2)', 'L = {1; 3}'],
  ],
  [
    'a vector',
    { kind: 'math', answer: String.raw`\vec{v} = \begin{pmatrix} 3 \\ 4 \end{pmatrix}` },
    ['(3, 4)', 'v = (3; 4)', String.raw`\begin{pmatrix}3\\4\end{pmatrix}`],
    ['(4, 3)', '(3, 4, 0)', 'u = (3, 4)'],
  ],
  [
    'a named number in a gap',
    { kind: 'fill', answer: 'x = 3', accept: ['v = 5 m/s'] },
    ['3', 'x=3.0', '5 m/s'],
    ['y = 3', '5', '-3'],
  ],
  [
    'words in several gaps',
    { kind: 'fill', answer: ['does not', 'eat', 'red meat'] },
    ['does not eat red meat', 'does not / eat / red meat', 'does not, eat and red meat'],
    ['does not eat meat', 'does not red meat eat'],
  ],
  [
    'several blanks in one field',
    { kind: 'fill', answer: ['3.5', '4'] },
    ['3,5 4', '3.5, 4', '3,5; 4'],
    ['3, 5, 4', '4 3.5'],
  ],
  [
    'blanks of Asian keyboards',
    { kind: 'fill', answer: ['北京', '上海'] },
    ['北京，上海', '北京、上海'],
    ['上海，北京'],
  ],
  [
    'large and small units',
    { kind: 'numeric', answer: 200, unit: 'MPa' },
    ['200 MPa', '200 mpa'],
    ['200 mPa'],
  ],
  [
    'units in gaps',
    { kind: 'fill', answer: '20 Nm', accept: ['5 kg', '5 mol', '5 mL'] },
    ['20 N·m', '5 Kg', '5 Mol', '5 ml'],
    ['20 nm'],
  ],
  [
    'capitals that make no other unit',
    { kind: 'fill', answer: '4 PM', accept: ['72 Km/h'] },
    ['4 pm', '72 km/h'],
    ['4 am', '72 m/h'],
  ],
  [
    'other names of units',
    { kind: 'numeric', answer: 2, unit: 'mol/L' },
    ['2 M', '2 mol/dm³', '2 mol dm⁻³'],
    ['2 m', '2 mol', '2 mol/cm³'],
  ],
  ['money in words', { kind: 'numeric', answer: 5, unit: '€' }, ['5 euros', '5 EUR'], ['5 dollars', '5 e']],
  ['one of them', { kind: 'numeric', answer: 5, unit: 'years' }, ['5 year', '5 yrs'], ['5 months']],
  ['units in words', { kind: 'numeric', answer: 45, unit: '°' }, ['45 degrees'], ['45 newtons']],
  [
    'units with several words',
    { kind: 'fill', answer: '9 m/s²', accept: ['8 km/h', '7 cm²', '6 µm', '5 J/(mol·K)', '4 °C', '3 N/m'] },
    [
      ...['9 metres per second squared', '9 m/s/s', '8 kilometers per hour', '8 kmh', '7 square centimetres'],
      ...['6 micrometers', '6 um', '5 J mol⁻¹ K⁻¹', '5 J/mol K', '4 C', '4 degrees Celsius', '3 n/m'],
    ],
    ['9 metres per second', '8 miles per hour', '7 centimetres', '6 mm', '5 J/mol', '4 F', '3 Nm', '3 nm'],
  ],
  ['money', { kind: 'fill', answer: '£5' }, ['£5.00', '5 £'], ['$5', '5 €', '5 lb']],
  [
    'more units in words',
    { kind: 'fill', answer: '400 N', accept: ['3 km'] },
    ['400 newtons', '3 kilometres'],
    ['3 metres'],
  ],
  [
    'one word with an apostrophe',
    { kind: 'fill', answer: "it's", accept: ["don't", 'were'] },
    ['it’s', 'it`s', 'dont', 'were'],
    ['its', "we're"],
  ],
  [
    'dots',
    { kind: 'fill', answer: '44 BC', accept: ['U.S.A.', 'J. K. Rowling'] },
    ['44 B.C.', 'USA', 'J.K. Rowling', 'J K Rowling', 'JK Rowling'],
    ['44 AD'],
  ],
  ['a dot that parts names', { kind: 'fill', answer: 'math.sqrt' }, ['math.sqrt'], ['mathsqrt']],
  [
    'letters that few have',
    { kind: 'fill', answer: 'Maße', accept: ['œuvre'] },
    ['Masse', 'oeuvre'],
    ['Mase'],
  ],
  ['and not the other way', { kind: 'fill', answer: 'Masse' }, ['Masse'], ['Maße']],
  [
    'one of four',
    { kind: 'mcq', choices: CITIES, answer: 'b' },
    ['b', 'B', ['b'], 'são paulo'],
    ['a', [], 'Sao Paulo', ['a', 'b']],
  ],
  [
    'one of three signs',
    { kind: 'mcq', choices: ['+', '-', '×'].map((md) => ({ id: md, md })), answer: '+' },
    ['+'],
    ['×', '*', '', []],
  ],
  [
    'some of four',
    { kind: 'multi', choices: CITIES, answer: ['a', 'd'] },
    [['a', 'd'], 'd, a', ['Oslo', 'a', 'a']],
    [['a'], ['a', 'b', 'd'], []],
  ],
  [
    'yes or no',
    { kind: 'truefalse', answer: false },
    [false, 'No', 'falsch', 'faux', '0'],
    [true, 'wahr', 'maybe', ''],
  ],
  [
    'an order',
    { kind: 'order', choices: CITIES, answer: 'a, b, c' },
    [['a', 'b', 'c'], 'A, B, C'],
    [
      ['b', 'a', 'c'],
      ['a', 'b'],
    ],
  ],
];

// Every row becomes a test of its own, titled by its first item; the key and both lists follow as
// arguments. An answer counts if it fits the answer or one of the texts in accept, so the right
// list may mix forms of several keys. When adding a row, put the closest mistakes in the wrong
// list: for the power 8, '2³' and '2^3' count but '23' doesn't, which shows that a raised digit
// isn't simply flattened.
test.each(ANSWERS)('%s', (_name, key, right, wrong) => {
  // Only the verdict is looked at here, not the score or the feedback. If checkAnswer gave no
  // result, the optional chain would yield undefined, which counts as not right.
  const isRight = (response: Response) => judged(key, response)?.correct;
  // Filtering down to the failures and comparing with an empty list makes a failed test print the
  // very answers that were refused. The margin for numbers shows in these rows: with 9.81 and a
  // tolerance of 0.05, '9.8' is 0.01 away and counts, while '9.7' is 0.11 away and doesn't. The
  // edge belongs to the margin: 1.7e-19 lies 1e-20 from 1.6e-19, just the tolerance given there. A
  // comma may be read both ways, so '3,142' fits a key of 3.142 as well as one of 3142.
  expect(right.filter((response) => !isRight(response))).toEqual([]);
  // This list guards against reading too kindly. Without a tolerance, '0' must not pass for
  // 1.6e-19 although the two are almost equal, so the margin has to shrink with the key; yet a key
  // of 0 still takes '1e-10' and refuses '1e-8'. An equation that says the same isn't enough when
  // a solution is asked for: '5x = 20' fails for 'x = 4'. The check runs only once the right
  // answers have passed, because a failed expect ends the test. The index that filter passes along
  // is ignored by isRight.
  expect(wrong.filter(isRight)).toEqual([]);
});

// The sentences are compared word for word, so rewording the feedback in checkAnswer means
// changing them here too.
describe('says what is wrong', () => {
  // Some rows fix which sentence wins when several would fit. The choices a and c, for a key of a
  // and b, are both incomplete and partly wrong, and the wrong one is what gets told. A unit has
  // two sentences: one names the expected unit, the other says that none is taken. For the order
  // b, a, c, d only the third and fourth items stand where the key has them, hence 2 of 4. A
  // question without a numeric key says so, even though '1' is a readable number.
  test.each<[Key, Response, string]>([
    [{ kind: 'multi', answer: ['a', 'b'] }, ['a', 'c'], 'Some of your choices are not correct.'],
    [{ kind: 'multi', answer: ['a', 'b'] }, ['a'], 'You missed at least one correct choice.'],
    [{ kind: 'truefalse', answer: true }, 'hm', 'Answer True or False.'],
    [{ kind: 'numeric' }, '1', 'This question has no numeric answer key.'],
    [{ kind: 'numeric', answer: 1 }, 'one', 'Enter a number, like 3.5, 1/2 or 2.1e-3.'],
    [{ kind: 'numeric', answer: 1, unit: 'kg' }, '1 m', 'Check your units: the answer is in kg.'],
    [{ kind: 'numeric', answer: 1 }, '1 m', "This answer doesn't take a unit."],
    [{ kind: 'math', answer: 'x' }, ' ', 'Enter an answer.'],
    [{ kind: 'math', answer: 'x' }, 'x = 1 = 2', 'Couldn\'t read your answer: Too many "=" signs'],
    [{ kind: 'order', answer: ['a', 'b', 'c', 'd'] }, ['b', 'a', 'c', 'd'], '2 of 4 in the right place.'],
  ])('%j %j', (key, response, sentence) => {
    // Only the two named fields are compared, so a result may carry others, such as its score.
    // Unlike in the table above, a result has to exist, since undefined would not match.
    expect(judged(key, response)).toMatchObject({ correct: false, feedback_md: sentence });
  });

  // An exception thrown for a single text would fail this test. What a learner types must lead to
  // a verdict, however odd or long it is.
  test('and never fails over a text that nobody can read', () => {
    // Each text strains reading in another way. Thousands of open brackets or fractions would take
    // a recursive reader very deep, and 100,000 blanks or underscores make a pattern that
    // backtracks very slow. A row of 100,000 ones is too large for a number and becomes Infinity
    // when converted. String.raw is needed because "\f" in a plain string is a form feed, not the
    // start of a TeX command. All four kinds below get the same texts, as a text that is harmless
    // to one may be hard for another.
    for (const text of [
      '('.repeat(5000),
      String.raw`\frac{`.repeat(500),
      '1/'.repeat(3000),
      ')))(((',
      '\\',
      String.raw`\sqrt`.repeat(20_000),
      String.raw`\frac^`.repeat(20_000),
      '_'.repeat(100_000),
      ' '.repeat(100_000),
      `3${' '.repeat(100_000)}x`,
      '1'.repeat(100_000),
      `3 ${'m·'.repeat(50_000)}`,
      '<a'.repeat(50_000),
    ]) {
      // Among the texts is a 3 and an x with 100,000 blanks between them. It contains the key, but
      // finding x somewhere in the text must not be enough.
      expect(judged({ kind: 'math', answer: 'x' }, text)).toMatchObject({ correct: false });
      // The texts of repeated '1' and '1/' begin just like the key 1, so a reader that stops at
      // the first number it finds would wrongly accept them.
      expect(judged({ kind: 'numeric', answer: 1 }, text)).toMatchObject({ correct: false });
      // Two blanks in the key mean that a single text has to be shared out between them, which is
      // a path of its own through long texts. Only the verdict is fixed here, not a partial score.
      expect(judged({ kind: 'fill', answer: ['1', '2'] }, text)).toMatchObject({ correct: false });
      // None of the texts holds a comma, so itemsOf takes each as one long item, or as no item at
      // all when it consists of blanks. Neither can equal the two choices of the key.
      expect(judged({ kind: 'multi', answer: ['1', '2'] }, text)).toMatchObject({ correct: false });
    }
  });
});

test('a part of the answer earns a part of the points', () => {
  // Points other than 1 show that the share is multiplied by the worth of the question.
  const half: Key = { kind: 'multi', answer: ['a', 'b'], points: 2.5 };
  // One of two choices is half, and 2.5 × 0.5 = 1.25. The question lists no choices, so
  // expectedText finds no words for the ids and joins the ids themselves to 'a, b'.
  expect(judged(half, ['a'])).toMatchObject({ score: 1.25, max: 2.5, expected: 'a, b' });
  // The wrong choice c costs what a has earned: a alone gives 1.25, both together give 0. Ticking
  // everything therefore doesn't pay.
  expect(judged(half, ['a', 'c'])).toMatchObject({ score: 0 });
  // One blank of three is 0.333…, and the score is rounded to two decimals. The list fills the
  // blanks by position and may be shorter than the key; what is missing earns nothing.
  expect(judged({ kind: 'fill', answer: ['a', 'b', 'c'] }, ['a'])).toMatchObject({ score: 0.33 });
});

test('a first blank of two words keeps its half', () => {
  // Splitting the text at its space would give 'ice' and 'cream', which fit neither blank and
  // would score 0. The words have to be matched against the keys instead, so 'ice cream' fills the
  // first blank whole and the empty second one leaves 1 of 2.
  expect(judged({ kind: 'fill', answer: ['ice cream', 'cake'] }, 'ice cream')).toMatchObject({ score: 0.5 });
});

test('what matches no key of a short answer waits for whoever grades', () => {
  // Without "as const" the kind would widen to string and no longer fit Key. The answer is the
  // text to match, while expected_md describes a good answer in a sentence.
  const key = { kind: 'short', answer: 'photosynthesis', expected_md: 'Plants use light.' } as const;
  // The capital and the final full stop make no difference, so this needs no grader.
  expect(judged(key, 'Photosynthesis.')).toMatchObject({ correct: true });
  // The same slip in a gap would simply be wrong. Here false and 0 are only provisional, and
  // needsJudge tells the caller that somebody still has to decide, since a short answer can be
  // right in words the key doesn't list.
  expect(judged(key, 'fotosynthesis')).toMatchObject({ correct: false, score: 0, needsJudge: true });
});

test('an attempt is summed up by topic', () => {
  // The third question has neither a topic nor, further down, a result, so it covers both gaps at
  // once.
  const questions = [
    { id: '1', points: 1, topic: 'Light' },
    { id: '2', points: 2, topic: 'Light' },
    { id: '3', points: 1 },
  ];
  // The first result has earned something and still isn't correct, which keeps score and verdict
  // apart in the summary.
  const results = [
    { questionId: '1', score: 0.33, correct: false },
    { questionId: '2', score: 2, correct: true },
  ];
  // The score is 0.33 + 2 = 2.33, and the maximum is 1 + 2 + 1 = 4, because a question without a
  // result still counts with its points. Missed lists what isn't fully correct: 1 despite its
  // partial score, and 3 for want of an answer. A question without a topic goes under General.
  expect(summarizeAttempt(questions, results)).toEqual({
    score: 2.33,
    max: 4,
    missed: ['1', '3'],
    byTopic: { Light: { score: 2.33, max: 3 }, General: { score: 0, max: 1 } },
  });
});
