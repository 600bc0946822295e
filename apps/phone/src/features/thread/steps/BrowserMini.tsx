/*
 * One frame of a browser step becomes a ScreenCard here: the action picks the icon and the owner's
 * label, the url is cut down to its host, and an image, if there is one, fills the picture area.
 */
import { type BrowserStepFrame, browserLabel } from '@ruvo/client/transcript/browser-steps';
import { hostOf } from '@ruvo/client/transcript/web-host';
import { StyleSheet } from 'react-native';
import { verbatim } from '#/design/text/verbatim';
import { tr } from '#/i18n/lookup';
import { ScreenCard } from './ScreenCard';
import { Shot } from './Shot';

/**
 * Without `onOpen` the footer text is undefined as well, so the card neither offers the browser
 * view nor can be pressed.
 */
interface BrowserMiniProps {
  frame: BrowserStepFrame;
  /** Opens the remote browser. */
  onOpen?: () => void;
}

/** The page that a step of the browser left. */
export const BrowserMini = ({ frame: { action, url, image }, onOpen }: BrowserMiniProps) => (
  <ScreenCard
    icon={action.where === 'user' ? 'laptop-outline' : 'cloud-outline'}
    owner={verbatim(tr(browserLabel(action)))}
    address={hostOf(url) ?? 'about:blank'}
    picture={image ? <Shot uri={image} style={StyleSheet.absoluteFill} /> : null}
    footer={onOpen && 'Open browser view'}
    footerIcon="chevron-forward"
    accessibilityLabel="Open browser view"
    onPress={onOpen}
  />
);
