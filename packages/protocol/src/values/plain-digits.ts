/** Arabic and Persian keyboards have digits of their own, with a decimal point and a mark for thousands. */
export const plainDigits = (text: string): string =>
  text
    .replace(/[\u0660-\u0669\u06F0-\u06F9]/g, (digit) => String(digit.charCodeAt(0) % 16))
    .replace(/(\d)\u066C(?=\d)/g, '$1')
    .replaceAll('\u066B', '.');
