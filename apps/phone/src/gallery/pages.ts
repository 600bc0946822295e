// Every page of the gallery, in the order of its list. A new page is one file in `pages/` and one line here.
import type { ComponentType } from 'react';
import { AccountSettings } from './pages/AccountSettings';
import { Approvals } from './pages/Approvals';
import { ArrivingAnswer } from './pages/ArrivingAnswer';
import { Automations } from './pages/Automations';
import { Brand } from './pages/Brand';
import { BrowserReplay } from './pages/BrowserReplay';
import { Buttons } from './pages/Buttons';
import { Calendar } from './pages/Calendar';
import { Capturing } from './pages/Capturing';
import { CardStates } from './pages/CardStates';
import { Cards } from './pages/Cards';
import { ChatControls } from './pages/ChatControls';
import { ChatLists } from './pages/ChatLists';
import { Choices } from './pages/Choices';
import { Classes } from './pages/Classes';
import { Company } from './pages/Company';
import { Composers } from './pages/Composers';
import { Computers } from './pages/Computers';
import { Connecting } from './pages/Connecting';
import { CrowdedCard } from './pages/CrowdedCard';
import { Deceit } from './pages/Deceit';
import { Dialogs } from './pages/Dialogs';
import { Dictation } from './pages/Dictation';
import { EmptyChats } from './pages/EmptyChats';
import { Fields } from './pages/Fields';
import { FileChanges } from './pages/FileChanges';
import { Files } from './pages/Files';
import { FirstSteps } from './pages/FirstSteps';
import { Flashcards } from './pages/Flashcards';
import { Glyphs } from './pages/Glyphs';
import { Grading } from './pages/Grading';
import { Headers } from './pages/Headers';
import { HelperTeams } from './pages/HelperTeams';
import { Holds } from './pages/Holds';
import { HomeParts } from './pages/HomeParts';
import { Homework } from './pages/Homework';
import { EmptyInbox, FullInbox } from './pages/Inboxes';
import { LiveCards } from './pages/LiveCards';
import { Logos } from './pages/Logos';
import { LongRun } from './pages/LongRun';
import { MadeCards } from './pages/MadeCards';
import { Mascot } from './pages/Mascot';
import { Memory } from './pages/Memory';
import { Menus } from './pages/Menus';
import { Merges } from './pages/Merges';
import { MissingScreen } from './pages/MissingScreen';
import { Motion } from './pages/Motion';
import { Pairing } from './pages/Pairing';
import { PaymentLists } from './pages/PaymentLists';
import { PaymentOutcomes } from './pages/PaymentOutcomes';
import { Payments } from './pages/Payments';
import { PhoneRequests } from './pages/PhoneRequests';
import { Places } from './pages/Places';
import { PlacesAndTiming } from './pages/PlacesAndTiming';
import { Plans } from './pages/Plans';
import { Plots } from './pages/Plots';
import { PushedScreen } from './pages/PushedScreen';
import { QuizEnd, Quizzes } from './pages/Quizzes';
import { Refreshing } from './pages/Refreshing';
import { RemoteBrowser } from './pages/RemoteBrowser';
import { Reports } from './pages/Reports';
import { Results } from './pages/Results';
import { RichText } from './pages/RichText';
import { Scanning } from './pages/Scanning';
import { Sheets } from './pages/Sheets';
import { Status } from './pages/Status';
import { StepDetails } from './pages/StepDetails';
import { Steps } from './pages/Steps';
import { Stores } from './pages/Stores';
import { StudySets } from './pages/StudySets';
import { Texts } from './pages/Texts';
import { TimeResults } from './pages/TimeResults';
import { Toasts } from './pages/Toasts';
import { Todos } from './pages/Todos';
import { Tokens } from './pages/Tokens';
import { TopLevelScreen } from './pages/TopLevelScreen';
import { Turns } from './pages/Turns';
import { Waiting } from './pages/Waiting';
import { WorkKit } from './pages/WorkKit';
import { Workspaces } from './pages/Workspaces';

/**
 * The type isn't exported; other modules meet it as the value type of PAGES. A lookup there gives
 * a Page or undefined, so whoever takes a key from outside has to deal with a key that leads
 * nowhere. Pages without a scroller of their own leave full out instead of setting it to false, so
 * test whether it is truthy and don't compare it with false. The flag belongs to the component and
 * not to its module: Quizzes and QuizEnd come from the same module, and just QuizEnd sets it.
 */
interface Page {
  /**
   * Text for people, independent of the key in PAGES: 'arriving' has the title 'An answer as it
   * arrives'. It can be reworded without touching the key, whereas a changed key breaks whatever
   * looks the page up by it. Nothing checks that two titles differ, so keep them distinct enough
   * to tell pages apart in a list. Titles with an apostrophe use the curly one, which needs no
   * escape inside single quotes.
   */
  title: string;
  /**
   * Holds the component itself and not a rendered element, so hooks and sample state of a page
   * start when it is rendered, not when the map is built. ComponentType without an argument means
   * a component that can do without props; one that requires a prop doesn't compile here. A page
   * therefore brings its own samples and handlers, as AccountSettings and Approvals do. The
   * capital letter counts if the field is taken out into a variable: JSX reads a lower-case name
   * as a built-in element.
   */
  Content: ComponentType;
  /** It brings its own scroller. */
  full?: boolean;
}

/**
 * A Map iterates in the order of insertion, so the place of an entry here is its place in the
 * list. Keys must be unique, and the compiler doesn't check it: a second 'cards' would replace the
 * value of the first, stay at the first one's position and make a page vanish without an error.
 * Keys are typed as plain strings, so a misspelt lookup compiles and gives undefined. The type
 * arguments make the compiler check each entry, so a misspelt full is an error. Building the map
 * reads all the components, hence their modules load together, whichever page is opened.
 */
export const PAGES = new Map<string, Page>([
  ['tokens', { title: 'Colour, type and depth', Content: Tokens }],
  ['texts', { title: 'Texts', Content: Texts }],
  ['motion', { title: 'Motion', Content: Motion }],
  ['buttons', { title: 'Buttons and chips', Content: Buttons }],
  ['fields', { title: 'Fields', Content: Fields }],
  ['choices', { title: 'Choices', Content: Choices }],
  ['sheets', { title: 'Sheets', Content: Sheets }],
  ['menus', { title: 'Menus', Content: Menus }],
  ['dialogs', { title: 'Dialogs', Content: Dialogs }],
  ['approvals', { title: 'Approvals', Content: Approvals }],
  ['deceit', { title: 'Texts that deceive', Content: Deceit }],
  ['holds', { title: 'Pressing and holding', Content: Holds }],
  ['payments', { title: 'Payments', Content: Payments }],
  ['payment-outcomes', { title: 'What becomes of payments', Content: PaymentOutcomes }],
  ['payment-lists', { title: 'Lists of payments and cards', Content: PaymentLists }],
  ['phone-requests', { title: 'Using the phone', Content: PhoneRequests }],
  ['helper-teams', { title: 'Teams of helpers', Content: HelperTeams }],
  ['first-steps', { title: 'First steps', Content: FirstSteps }],
  ['reports', { title: 'Reporting a problem', Content: Reports }],
  ['places', { title: 'Places', Content: Places }],
  ['places-and-timing', { title: 'Places and timing', Content: PlacesAndTiming, full: true }],
  ['memory', { title: 'What the assistant knows', Content: Memory }],
  ['flashcards', { title: 'Flashcards and study items', Content: Flashcards }],
  ['account-settings', { title: 'Settings and account', Content: AccountSettings }],
  ['study-sets', { title: 'Study sets and plans', Content: StudySets }],
  ['classes', { title: 'Classes and schools', Content: Classes }],
  ['stores', { title: 'Online shops', Content: Stores }],
  ['automations', { title: 'Automations', Content: Automations }],
  ['time-results', { title: 'Events, todos and automations in a chat', Content: TimeResults }],
  ['todos', { title: 'The todos of a day', Content: Todos, full: true }],
  ['calendar', { title: 'Calendar', Content: Calendar }],
  ['quizzes', { title: 'Quizzes', Content: Quizzes }],
  ['quiz-end', { title: 'The end of a quiz', Content: QuizEnd, full: true }],
  ['grading', { title: 'Grading answers', Content: Grading }],
  ['homework', { title: 'Homework of a class', Content: Homework }],
  ['headers', { title: 'Headers', Content: Headers }],
  ['cards', { title: 'Cards and rows', Content: Cards }],
  ['status', { title: 'Status', Content: Status }],
  ['waiting', { title: 'Loading and empty', Content: Waiting }],
  ['toasts', { title: 'Toasts', Content: Toasts }],
  ['rich-text', { title: 'Answers and notes', Content: RichText }],
  ['arriving', { title: 'An answer as it arrives', Content: ArrivingAnswer }],
  ['files', { title: 'Files and pictures', Content: Files }],
  ['steps', { title: 'Steps of a reply', Content: Steps }],
  ['step-details', { title: 'A step in detail', Content: StepDetails }],
  ['results', { title: 'What steps bring back', Content: Results }],
  ['file-changes', { title: 'Changes in files', Content: FileChanges }],
  ['plans', { title: 'Plans', Content: Plans }],
  ['scanning', { title: 'Scanning', Content: Scanning }],
  ['capturing', { title: 'Photographing pages', Content: Capturing }],
  ['live-cards', { title: 'Live cards', Content: LiveCards }],
  ['crowded-card', { title: 'A crowded live card', Content: CrowdedCard }],
  ['card-states', { title: 'States of a live card', Content: CardStates }],
  ['merges', { title: 'Merges and histories', Content: Merges }],
  ['made-cards', { title: 'Live cards from seeds', Content: MadeCards }],
  ['connecting', { title: 'Connecting services', Content: Connecting }],
  ['company', { title: 'At a company', Content: Company }],
  ['work-kit', { title: 'Work and stores', Content: WorkKit }],
  ['turns', { title: 'Turns of a chat', Content: Turns }],
  ['home', { title: 'The home screen', Content: HomeParts }],
  ['dictation', { title: 'Dictation', Content: Dictation }],
  ['empty-chats', { title: 'An empty chat', Content: EmptyChats, full: true }],
  ['chat-lists', { title: 'Lists of chats', Content: ChatLists }],
  ['workspaces', { title: 'Workspaces', Content: Workspaces }],
  ['chat-controls', { title: 'Controls of a chat', Content: ChatControls }],
  ['computers', { title: 'Computers', Content: Computers }],
  ['pairing', { title: 'Pairing a computer', Content: Pairing }],
  ['remote-browser', { title: 'The assistant’s browser', Content: RemoteBrowser }],
  ['browser-replay', { title: 'What was done in a browser', Content: BrowserReplay }],
  ['long-run', { title: 'A chat in a long run', Content: LongRun, full: true }],
  ['composers', { title: 'Writing a message', Content: Composers }],
  ['inbox', { title: 'The inbox', Content: FullInbox, full: true }],
  ['empty-inbox', { title: 'An empty inbox', Content: EmptyInbox, full: true }],
  ['top-level', { title: 'A top-level screen', Content: TopLevelScreen, full: true }],
  ['pushed', { title: 'A pushed screen', Content: PushedScreen, full: true }],
  ['missing-screen', { title: 'A screen that didn’t come', Content: MissingScreen, full: true }],
  ['glyphs', { title: 'Glyphs', Content: Glyphs }],
  ['brand', { title: 'Symbol and wordmark', Content: Brand }],
  ['mascot', { title: 'Mascot', Content: Mascot }],
  ['logos', { title: 'Logos of services', Content: Logos }],
  ['plots', { title: 'Charts and graphs', Content: Plots }],
  ['refreshing', { title: 'Refreshing a list', Content: Refreshing, full: true }],
]);
