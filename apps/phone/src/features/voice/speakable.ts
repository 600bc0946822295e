/** An address may have brackets of its own. */
const TARGET = String.raw`\((?:[^()]|\([^()]*\))*\)`;

const IMAGE = new RegExp(String.raw`!\[[^[\]]*\]${TARGET}`, 'g');
const LINK = new RegExp(String.raw`\[([^[\]]+)\]${TARGET}`, 'g');

/** Nobody listens to code. */
export const withoutCode = (text: string): string => text.replace(/```[\s\S]*?```/g, ' code block. ');

/** A markdown text as it is read aloud. */
export const speakable = (text: string): string =>
  withoutCode(text)
    .replace(/`([^`]+)`/g, '$1')
    .replace(IMAGE, '')
    .replace(LINK, '$1')
    .replace(/^#{1,6}\s+/gm, '')
    .replace(/[*_~]{1,3}([^*_~]+)[*_~]{1,3}/g, '$1')
    .replace(/^[^\S\n]*[-*+]\s+/gm, '')
    .replace(/\s+/g, ' ')
    .trim();
