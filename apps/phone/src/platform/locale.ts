import { I18nManager } from 'react-native';

/** The device's language tags, the likeliest first and that of its dates last; what can't be read is left out. */
export function localeCandidates(): string[] {
  const found: string[] = [];
  try {
    const native = I18nManager.getConstants().localeIdentifier;
    if (native) found.push(native);
    found.push(new Intl.DateTimeFormat().resolvedOptions().locale);
  } catch {
    // What was found until then stands.
  }
  return found;
}

export function layoutIsRtl(): boolean {
  return I18nManager.isRTL === true;
}

/** The phone lays itself out by its own language. */
export function setPageLanguage(_code: string, _rtl: boolean) {}
