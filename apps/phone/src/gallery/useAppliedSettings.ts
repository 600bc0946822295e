// Applies the gallery's settings in the same ways as the app itself.
import { useEffect, useState } from 'react';
import { applyScheme } from '#/design/theme';
import { useAppearance } from '#/design/useAppearance';
import { setLiveLocale } from '#/i18n/live-texts';
import { isRtlLocale, setLocale } from '#/i18n/lookup';
import { useSettings } from './settings';

interface Applied {
  language: string;
  dir: 'ltr' | 'rtl';
}

/** Nothing until the language is loaded. Screens must be rebuilt whenever the `key` changes. */
export function useAppliedSettings() {
  const { scheme, language, rtl } = useSettings();
  const systemSwitches = useAppearance(() => scheme === 'system');
  const [ownSwitches, setOwnSwitches] = useState(0);
  const [applied, setApplied] = useState<Applied>();

  useEffect(() => {
    if (scheme !== 'system' && applyScheme(scheme === 'dark')) setOwnSwitches((count) => count + 1);
  }, [scheme]);

  useEffect(() => {
    Promise.all([setLocale(language), setLiveLocale(language)]).then(() => {
      const dir = rtl || isRtlLocale() ? 'rtl' : 'ltr';
      document.documentElement.dir = dir;
      setApplied({ language, dir });
    });
  }, [language, rtl]);

  if (!applied) return undefined;
  const { dir } = applied;
  return { dir, key: [systemSwitches, ownSwitches, applied.language, dir].join(' ') };
}
