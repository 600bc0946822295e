// A live card: the small document that the assistant draws into its reply. These are the types of a card that was found
// valid. Members of the type unknown are nobody's to check before they are read.

import type { JsonRecord } from '../values/json-record';
import type { UI_SCHEMA } from './ui-limits';
import type {
  ActionStyle,
  CalloutTone,
  CardTone,
  FieldKind,
  GALLERY_LAYOUTS,
  HunkChoice,
  MEDIA_KINDS,
  METER_SHAPES,
  NodeKind,
  Presence,
  StepStatus,
  UiGlyph,
  ValueTone,
} from './ui-words';

/** A text that may be missing, null or empty. */
type Maybe = string | null | undefined;

export interface CardSpec {
  schema: typeof UI_SCHEMA;
  title: string;
  subtitle?: Maybe;
  glyph?: UiGlyph;
  /** A word or two on how things stand. */
  state?: Maybe;
  tone?: CardTone;
  /** One plain line that stands in for the card. */
  summary: string;
  /** Nothing can be changed or pressed any more. */
  done?: boolean;
  body: CardNode[];
  actions?: CardAction[];
}

export interface CardAction {
  id: string;
  label: string;
  /** "secondary" is sent whatever the card's fields hold. */
  style?: ActionStyle;
  /** It takes a press-and-hold, with `consent` as the question. */
  hold?: boolean;
  consent?: Maybe;
  /** Any value that counts as true. */
  disabled?: unknown;
}

export type CardNode = { [Kind in NodeKind]: NodeOf<Kind> }[NodeKind];

/** The node of one kind. */
export type NodeOf<Kind extends NodeKind> = { type: Kind; id?: string } & NodeMembers[Kind];

interface NodeMembers {
  section: { title?: Maybe; children: CardNode[] };
  /** Pressing it performs its action. */
  row: { title: string; detail?: Maybe; value?: Maybe; icon?: UiGlyph; action?: string };
  divider: object;
  text: { md: string };
  keyvalue: { items: { k: string; v: string }[] };
  list: { items: string[]; ordered?: unknown };
  table: { columns: string[]; rows: Maybe[][] };
  image: { src: string; alt: string };
  /** The data of a graph or a chart. */
  graph: { graph: JsonRecord };
  progress: { steps: { id?: unknown; label: string; detail?: Maybe; status: StepStatus }[] };
  timeline: { items: { time: string; title: string; detail?: Maybe }[] };
  /** Without `multi`, picking an option performs the action at once. */
  choice: {
    id: string;
    label?: Maybe;
    options: { id: string; label: string; detail?: Maybe }[];
    multi?: unknown;
    value?: unknown;
    action?: string;
  };
  compare: { id: string; options: CompareOption[]; action: string; value?: unknown };
  form: { id: string; fields: FormField[] };
  buttons: { actions: CardAction[] };
  /** The conflicts of one file in a merge. */
  diff: {
    id: string;
    file: string;
    language?: Maybe;
    ours_label?: Maybe;
    theirs_label?: Maybe;
    hunks: DiffHunk[];
    resolved?: unknown;
  };
  /** Oldest commit first. */
  commit_graph: { branches: { name: string }[]; commits: CardCommit[] };
  stat: {
    items: {
      id?: string;
      label: string;
      value: string;
      delta?: Maybe;
      detail?: Maybe;
      tone?: ValueTone;
    }[];
  };
  meter: {
    label: string;
    /** From 0 to `max`, which is 100 unless it is given. */
    value: number;
    max?: number;
    /** Shown in place of the percentage. */
    display?: Maybe;
    tone?: ValueTone;
    shape?: (typeof METER_SHAPES)[number];
  };
  price_breakdown: {
    items: { label: string; amount: string; detail?: Maybe }[];
    total: { label?: Maybe; amount: string };
    note?: Maybe;
  };
  tabs: { tabs: { id: string; label: string; children: CardNode[] }[]; value?: string };
  accordion: { items: { id?: string; title: string; detail?: Maybe; children: CardNode[] }[] };
  columns: { columns: { children: CardNode[] }[] };
  grid: { items: { id?: string; title: string; value?: Maybe; detail?: Maybe; icon?: UiGlyph }[] };
  callout: { tone: CalloutTone; title?: Maybe; md: string };
  quote: { text: string; by?: Maybe; source?: Maybe };
  code: { code: string; language?: Maybe; title?: Maybe };
  link: { url: string; title: string; description?: Maybe; image?: string };
  gallery: {
    layout?: (typeof GALLERY_LAYOUTS)[number];
    items: { src: string; alt: string; caption?: Maybe }[];
  };
  media: { kind: (typeof MEDIA_KINDS)[number]; src: string; poster?: string; title?: Maybe };
  avatar_list: { items: { name: string; detail?: Maybe; status?: Presence; image?: string }[] };
  steps_guide: { steps: { title: string; detail?: Maybe; image?: string }[] };
  /** `value` lists what is checked at first. */
  checklist: {
    id: string;
    label?: Maybe;
    items: { id: string; label: string; detail?: Maybe }[];
    value?: string[];
  };
  /** With an action, picking a slot performs it at once. */
  calendar_slots: {
    id: string;
    label?: Maybe;
    slots: { id: string; day: string; time: string; detail?: Maybe }[];
    value?: string;
    action?: string;
  };
}

export interface CompareOption {
  id: string;
  title: string;
  subtitle?: Maybe;
  price?: Maybe;
  points?: string[];
  image?: string;
  url?: string;
  recommended?: unknown;
}

export interface FormField {
  id: string;
  kind: FieldKind;
  label: string;
  placeholder?: Maybe;
  help?: Maybe;
  required?: unknown;
  maxLength?: unknown;
  /** Of the kinds that offer some. */
  options?: { id: string; label: string }[];
  /** Numbers on a slider. Elsewhere they may be anything: `fieldBounds` reads them. */
  min?: unknown;
  max?: unknown;
  step?: number;
  value?: unknown;
}

export interface DiffHunk {
  id: string;
  ours: Maybe[];
  theirs: Maybe[];
  before?: Maybe[];
  after?: Maybe[];
  /** What was written by hand when the choice is "edit". */
  lines?: Maybe[];
  choice?: HunkChoice;
}

export interface CardCommit {
  id: string;
  /** The place of its branch in `branches`. */
  branch: number;
  message: string;
  parents?: string[];
  /** A merge that isn't made yet. */
  pending?: unknown;
}
