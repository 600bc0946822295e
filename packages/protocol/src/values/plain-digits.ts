/** Many keyboards have digits of their own. Some also have a decimal point, and Arabic ones a mark for thousands. */
export const plainDigits = (text: string): string =>
  text
    .replace(/[\u0660-\u0669\u06F0-\u06F9\u0E50-\u0E59\uFF10-\uFF19]/g, (digit) =>
      String(digit.charCodeAt(0) % 16),
    )
    // Hindi and Bengali
    .replace(/[\u0966-\u096F\u09E6-\u09EF]/g, (digit) => String((digit.charCodeAt(0) % 128) - 102))
    .replace(/(\d)\u066C(?=\d)/g, '$1')
    .replace(/[\u066B\uFF0E]/g, '.');
