import { Linking } from 'react-native';
import { optionalText, requiredText } from './arguments';
import type { RunVerb } from './handler';
import { phoneKit } from './phone-kit-verbs';

/** These reach into apps and files instead of opening them. */
const FORBIDDEN = /^(?:javascript|file|content|intent):/i;

const PACKAGE_NAME = /^[a-z]\w*(?:\.\w+)+$/i;

/** All that the assistant opens by an address goes through here. */
async function open(link: string) {
  const address = link.trim();
  if (FORBIDDEN.test(address)) throw new Error('forbidden: url scheme');
  await Linking.openURL(address);
  return { opened: address };
}

export const openUrl: RunVerb = async (args) => open(requiredText(args, 'url'));

export const openApp: RunVerb = async (args) => {
  const app = requiredText(args, 'app').trim();
  const link = optionalText(args.deep_link);
  if (link) return open(link);
  if (!PACKAGE_NAME.test(app)) return open(app.includes(':') ? app : `${app}://`);
  if (!(await phoneKit().openApp(app))) throw new Error(`not_installed: ${app}`);
  return { opened: app };
};
