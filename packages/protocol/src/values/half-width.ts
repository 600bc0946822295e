/** Asian keyboards have letters, brackets and signs as wide as their own: "５ｔ＾２". Nothing else changes: "t²" stays. */
export const halfWidth = (text: string): string =>
  text.replace(/[\uFF01-\uFF5E]/g, (sign) => String.fromCharCode(sign.charCodeAt(0) - 0xfee0));
