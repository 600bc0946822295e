import { CONNECTIONS } from '@ruvo/protocol/connections/catalog';
import type { ConnectAsk } from '@ruvo/protocol/connections/connect-ask';
import { parseConnectLine } from '@ruvo/protocol/connections/connect-line';
import { connectionsOf } from '../connections/links';
import type { Reply } from '../reply';
import type { Play } from '../run';
import type { Scene } from './scene';

/** What the assistant still lacks of the service that is named in the message, or else of Google. */
function askFor({ question, account }: Reply): ConnectAsk | null {
  const text = question.toLowerCase();
  const { id } = CONNECTIONS.findLast(({ name }) => text.includes(name.toLowerCase())) ?? { id: 'google' };
  const service = connectionsOf(account).find((connection) => connection.id === id);
  if (!service) return null;
  const ask = { id, name: service.name };
  if (service.state === 'needs_attention') return { ...ask, need: 'reconnect' };
  if (service.state !== 'connected') return { ...ask, need: 'connect', reason: 'To do what you asked for.' };
  const lacking = service.access?.find(({ on }) => !on);
  return lacking ? { ...ask, need: 'permission', access: lacking.id } : null;
}

export const needsService: Scene = {
  cue: 'use my',
  shows: 'a service to connect first, such as “use my Trello”; once it’s there, one more thing to allow',
  play: async (ruvo) => {
    const connect = askFor(ruvo);
    if (!connect) return ruvo.say('I have all that I need for that.');
    await ruvo.use('service_request', { service: connect.id }, { connect });
    await ruvo.say(`I need **${connect.name}** for that.`);
  },
};

/** Goes on once the service is there. */
export const answerConnection: Play = (ruvo) =>
  ruvo.say(`Thank you, ${parseConnectLine(ruvo.question)?.name} works. I’ll take it from here.`);
