// Live regions: a screen reader speaks what changes inside one, whatever it is reading. iPhones don't know them, and Android
// keeps silent about an alert that arrives together with its text. There the texts speak up by themselves.
import { createContext, type Ref, use, useEffect, useRef, useState } from 'react';
import { Platform, View, type ViewProps } from 'react-native';
import { announce } from './announce';
import { verbatim } from './verbatim';

interface Region {
  /** What appears from now on is news. */
  open: boolean;
}

const Around = createContext<Region | null>(null);

interface LiveProps extends ViewProps {
  ref?: Ref<View>;
}

/** A view whose texts are spoken when they appear or change. It stands there before them, unless it is an alert. */
export function Live({ role, children, ...view }: LiveProps) {
  const isAlert = role === 'alert';
  const speaksUp = Platform.OS === 'ios' || (isAlert && Platform.OS === 'android');
  const [region] = useState({ open: isAlert });
  // Runs after the effects of the texts that came with it.
  useEffect(() => {
    region.open = true;
  }, [region]);
  return (
    <View {...view} role={role} aria-live={speaksUp || isAlert ? undefined : 'polite'}>
      <Around value={speaksUp ? region : null}>{children}</Around>
    </View>
  );
}

const LIVE_TEXT: Region = { open: false };
const ALERT: Region = { open: true };

/** The region of a text that must speak up by itself. */
export function useRegion(role: string | undefined, live: string | undefined): Region | null {
  const around = use(Around);
  if (around || Platform.OS === 'web') return around;
  if (role === 'alert' || role === 'status') return ALERT;
  return live && Platform.OS === 'ios' ? LIVE_TEXT : null;
}

/** Stands in such a text, and speaks it. */
export function SpeaksUp({ region, text }: { region: Region; text: string }) {
  const last = useRef(text);
  useEffect(() => {
    if (text && (region.open || text !== last.current)) announce(verbatim(text));
    last.current = text;
  }, [text, region]);
  return null;
}
