// Brings the gallery's settings about, each by the way that the app itself takes.
import { useEffect, useState } from 'react';
import { applyScheme } from '#/design/theme';
import { useAppearance } from '#/design/useAppearance';
import { isRtlLocale, setLocale } from '#/i18n/lookup';
import { useSettings } from './settings';

/** Answers the direction and an identity for the screens: with a new one they are built anew. */
export function useShownAs() {
  const { scheme, language, rtl } = useSettings();
  const followed = useAppearance(() => scheme === 'system');
  const [chosen, setChosen] = useState(0);
  const [ready, setReady] = useState('');

  useEffect(() => {
    if (scheme !== 'system' && applyScheme(scheme === 'dark')) setChosen((count) => count + 1);
  }, [scheme]);

  useEffect(() => {
    setLocale(language).then(() => {
      document.documentElement.dir = rtl || isRtlLocale() ? 'rtl' : 'ltr';
      setReady(`${language} ${document.documentElement.dir}`);
    });
  }, [language, rtl]);

  return {
    ready: ready !== '',
    dir: ready.endsWith('rtl') ? 'rtl' : 'ltr',
    key: `${followed} ${chosen} ${ready}`,
  } as const;
}
