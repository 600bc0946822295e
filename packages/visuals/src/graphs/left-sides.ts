// Formulas may say what they define: "f(x) = x^2", "r(theta) = 1".

/** "y = …" and "f(x) = …" */
export const stripFnLhs = (formula: string) => formula.replace(/^\s*(?:y|[a-z]\s*\(\s*x\s*\))\s*=\s*/i, '');

/** "r = …", "r(theta) = …" and "r(t) = …" */
export const stripPolarLhs = (formula: string) =>
  formula.replace(/^\s*r\s*(?:\(\s*(?:theta|t)\s*\)\s*)?=\s*/i, '');
