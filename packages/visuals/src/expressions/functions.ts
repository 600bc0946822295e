// What a formula can call. The tables are maps, since names come from outside: an object would answer "constructor".

type Fn = (...args: number[]) => number;

export const CONSTANTS: ReadonlyMap<string, number> = new Map([
  ['pi', Math.PI],
  ['e', Math.E],
  ['tau', 2 * Math.PI],
  ['infinity', Number.POSITIVE_INFINITY],
]);

const LARGEST_FACTORIAL = 170;

function factorial(n: number): number {
  if (!Number.isInteger(n) || n < 0) return Number.NaN;
  if (n > LARGEST_FACTORIAL) return Number.POSITIVE_INFINITY;
  let product = 1;
  for (let factor = 2; factor <= n; factor++) product *= factor;
  return product;
}

/** How many ways there are to take k of n. */
function binom(n: number, k: number): number {
  if (!Number.isInteger(n) || !Number.isInteger(k) || n < 0) return Number.NaN;
  const taken = Math.min(k, n - k);
  if (taken < 0) return 0;
  if (taken > 10_000) return Number.POSITIVE_INFINITY;
  let ways = 1;
  for (let i = 1; i <= taken; i++) ways = (ways * (n - taken + i)) / i;
  return Math.round(ways);
}

/** The real root: the third one of -8 is -2. */
const root: Fn = (x, n) => (x < 0 && Math.abs(n! % 2) === 1 ? -((-x!) ** (1 / n!)) : x! ** (1 / n!));

/** What is called by writing an operator. */
const OPERATORS: [string, Fn][] = [
  ['+', (a, b) => a! + b!],
  ['-', (a, b) => a! - b!],
  ['*', (a, b) => a! * b!],
  ['/', (a, b) => a! / b!],
  ['^', (a, b) => a! ** b!],
  ['negative', (a) => -a!],
  ['!', factorial],
];

/** What is called by its name with one value. */
const OF_ONE: [string, (x: number) => number][] = [
  ['sin', Math.sin],
  ['cos', Math.cos],
  ['tan', Math.tan],
  ['sec', (x) => 1 / Math.cos(x)],
  ['csc', (x) => 1 / Math.sin(x)],
  ['cot', (x) => 1 / Math.tan(x)],
  ['asin', Math.asin],
  ['acos', Math.acos],
  ['atan', Math.atan],
  ['sinh', Math.sinh],
  ['cosh', Math.cosh],
  ['tanh', Math.tanh],
  ['asinh', Math.asinh],
  ['acosh', Math.acosh],
  ['atanh', Math.atanh],
  ['exp', Math.exp],
  ['ln', Math.log],
  ['log2', Math.log2],
  ['log10', Math.log10],
  ['sqrt', Math.sqrt],
  ['cbrt', Math.cbrt],
  ['abs', Math.abs],
  ['sign', Math.sign],
  ['floor', Math.floor],
  ['ceil', Math.ceil],
  ['round', Math.round],
];

/** Other names of the same functions. */
const ALIASES: [string, string][] = [
  ['arcsin', 'asin'],
  ['arccos', 'acos'],
  ['arctan', 'atan'],
  ['arsinh', 'asinh'],
  ['arcosh', 'acosh'],
  ['artanh', 'atanh'],
  ['tg', 'tan'],
  ['ctg', 'cot'],
  ['arctg', 'atan'],
  ['sgn', 'sign'],
];

interface FunctionInfo {
  run: Fn;
  /** The fewest and the most values that it takes. */
  takes: [number, number];
}

const ofOne = new Map<string, FunctionInfo>(
  OF_ONE.map(([name, run]) => [name, { run: run as Fn, takes: [1, 1] }]),
);

/** What can be called by name. */
export const FUNCTIONS: ReadonlyMap<string, FunctionInfo> = new Map<string, FunctionInfo>([
  ...ofOne,
  ...ALIASES.map(([name, other]): [string, FunctionInfo] => [name, ofOne.get(other)!]),
  // With two values, the second is the base.
  [
    'log',
    {
      run: (x, base) => (base === undefined ? Math.log10(x!) : Math.log(x!) / Math.log(base)),
      takes: [1, 2],
    },
  ],
  ['min', { run: Math.min, takes: [1, 20] }],
  ['max', { run: Math.max, takes: [1, 20] }],
  ['pow', { run: (x, power) => x! ** power!, takes: [2, 2] }],
  ['mod', { run: (a, b) => a! - b! * Math.floor(a! / b!), takes: [2, 2] }],
  ['root', { run: root, takes: [2, 2] }],
  ['binom', { run: binom, takes: [2, 2] }],
]);

const operators = new Map(OPERATORS);

/** Any function of the tree, operators included. */
export const runOf = (name: string): Fn => operators.get(name) ?? FUNCTIONS.get(name)!.run;

const INVERSES: ReadonlyMap<string, string> = new Map(
  ['sin', 'cos', 'tan', 'sinh', 'cosh', 'tanh'].map((name) => [name, `a${name}`]),
);

/** What "sin^-1" means. */
export const inverseOf = (name: string) => INVERSES.get(name);
