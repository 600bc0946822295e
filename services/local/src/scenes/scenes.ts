// Picks what the scripted assistant does about a message: a few words ask for a scene, anything else gets a
// short, friendly reply.

import { spokenWords } from '@ruvo/client/transcript/spoken-words';
import { DONE_WITH_PAGE } from '@ruvo/protocol/computers/done-with-page';
import { parseConnectLine } from '@ruvo/protocol/connections/connect-line';
import { clipText } from '@ruvo/protocol/values/clip-text';
import { oneLine } from '@ruvo/protocol/values/one-line';
import type { Play } from '../run';
import { approval, costlyApproval, deceptiveApproval, heldApproval, timedApproval } from './approval';
import { askingHelper, askingTeam } from './asking-team';
import { backgroundWork } from './background';
import { compaction } from './compaction';
import { answerConnection, needsService } from './connect';
import { failure } from './failure';
import { fileEdits } from './file-edits';
import { formulas } from './formulas';
import { helperTeam } from './helper-team';
import { interruptions } from './interruptions';
import { afterHandOver, libraryBooks } from './library-books';
import { answerPress, brokenCard, changedCard, formCard, wordlessCard } from './live-cards';
import { longAnswer } from './long-answer';
import { longResults } from './long-results';
import { longTask } from './long-task';
import { madeFiles } from './made-files';
import { mergeCard } from './merge-card';
import { flight, tickets } from './payment';
import { phoneCalendar } from './phone-calendar';
import { answerLocation, dinner, ride, secondHand, walk, weather } from './results';
import type { Scene } from './scene';
import { gradedWork, studyItems } from './study-items';
import { bookedEvent, ownWork, plannedDay } from './time-tools';
import { toolSteps } from './tool-steps';

/**
 * The order counts twice: the first scene whose cue is in the message wins, and the help text
 * lists the scenes in this order. A message with both “will it rain” and “to the castle” gets
 * `weather` rather than `walk`. Cues have to be in lower case, because `sceneFor` lowers the
 * message but not the cue.
 */
export const SCENES: Scene[] = [
  longAnswer,
  formulas,
  madeFiles,
  toolSteps,
  longResults,
  longTask,
  libraryBooks,
  backgroundWork,
  approval,
  heldApproval,
  timedApproval,
  costlyApproval,
  deceptiveApproval,
  formCard,
  changedCard,
  brokenCard,
  wordlessCard,
  mergeCard,
  tickets,
  flight,
  interruptions,
  needsService,
  phoneCalendar,
  bookedEvent,
  plannedDay,
  ownWork,
  weather,
  walk,
  ride,
  dinner,
  secondHand,
  fileEdits,
  studyItems,
  gradedWork,
  compaction,
  helperTeam,
  askingTeam,
  askingHelper,
  failure,
];

/**
 * “Help” counts when it stands alone, as in “Help!”, while “what can you do” may be anywhere.
 * “Help me plan my day” matches neither and goes on to the cues.
 */
const HELP = /^\W*help\W*$|what can you do/i;

/**
 * Messages with a fixed form are tested before free text. Otherwise a card press or a shared
 * location whose text happens to contain a cue would start that scene instead of being answered.
 */
export function sceneFor(message: string): Play {
  if (message.startsWith('[card ')) return answerPress;
  if (parseConnectLine(message)) return answerConnection;
  if (message === DONE_WITH_PAGE) return afterHandOver;
  if (message.includes('(shared from this device)')) return answerLocation;
  if (HELP.test(message)) return listScenes;
  // Without a matching cue, `find` gives undefined and the message falls through to `chat`.
  return SCENES.find(({ cue }) => message.toLowerCase().includes(cue))?.play ?? chat;
}

const listed = (scenes: Scene[]) => scenes.map(({ cue, shows }) => `- **${cue}**: ${shows}`).join('\n');

const listScenes: Play = (ruvo) => {
  // Outside Auto this is empty. All scenes are then in the one list, and the paragraph about Auto
  // is left out.
  const asking = SCENES.filter(({ asks }) => asks && ruvo.isAuto);
  const onAuto = `The approvals of this chat are on **Auto**, so these go ahead without a question. Choose another mode to be asked:

${listed(asking)}

`;
  // Scenes that go ahead on Auto move out of the first list into the second, so no scene is listed
  // twice.
  return ruvo.say(
    `I’m the assistant of the local service, so I play scenes. Write one of these words, in any sentence:

${listed(SCENES.filter((scene) => !asking.includes(scene)))}

${asking.length > 0 ? onAuto : ''}Anything else gets a short reply.`,
  );
};

const QUOTED = 60;

const chat: Play = (ruvo) => {
  // `||` also catches an empty string, so a message without words is quoted as “your file”.
  const quote = clipText(oneLine(spokenWords(ruvo.question).words) || 'your file', QUOTED, QUOTED);
  return ruvo.say(
    `Got it: “${quote}”. I’m only a stand-in on your own machine, but I’m listening. Write **help** to see what I can show you.`,
  );
};
