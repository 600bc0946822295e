// Browsers and players read subtitles as WebVTT; most come as SRT.

export function srtToVtt(text: string): string {
  const plain = text
    .replace(/^\uFEFF/, '')
    .replace(/\r\n?/g, '\n')
    .trim();
  if (plain.startsWith('WEBVTT')) return `${plain}\n`;
  return `WEBVTT\n\n${plain.replace(/\b(\d{1,2}:\d\d:\d\d),(\d{3})\b/g, '$1.$2')}\n`;
}

/** The language that a file's name ends in, as in "film.pt-BR.srt". */
export const subtitleLang = (name: string): string | null =>
  /\.([a-z]{2,3}(?:-[a-z]{2,4})?)\.(?:srt|vtt)$/i.exec(name)?.[1]?.toLowerCase() ?? null;
