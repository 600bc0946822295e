// Valid cards of every kind, always the same for the same row of numbers. The members of each object stand in the order in
// which they are checked.

import type { CardAction, CardNode, CardSpec, FormField, NodeOf } from '../card-spec';
import { UI_LIMITS, UI_SCHEMA } from '../ui-limits';
import {
  ACTION_STYLES,
  CALLOUT_TONES,
  CARD_TONES,
  FIELD_KINDS,
  type FieldKind,
  GALLERY_LAYOUTS,
  HUNK_CHOICES,
  MEDIA_KINDS,
  METER_SHAPES,
  NODE_KINDS,
  type NodeKind,
  PRESENCES,
  STEP_STATUSES,
  UI_GLYPHS,
  VALUE_TONES,
} from '../ui-words';

/**
 * These kinds hold other nodes, so they are left out where nothing may nest any further.
 */
const CONTAINERS: NodeKind[] = ['section', 'tabs', 'accordion', 'columns'];
/**
 * Mixes scripts, an emoji and markup. It begins with a letter, so even a text cut to one character
 * is not blank. The cut counts UTF-16 units and may split the emoji.
 */
const WORDS = 'Olá, two 🎉 kettles sing — الباب مفتوح and **nobody** looks at the clock 東京 since noon. ';

/**
 * All chance comes from the given function, so the card depends only on the row of numbers.
 * Adding, dropping or moving a single draw changes what existing seeds produce.
 */
export function madeCard(random: () => number): CardSpec {
  // A whole number from 0 to end - 1, provided that random stays below 1.
  const below = (end: number) => Math.floor(random() * end);
  const pick = <T>(from: readonly T[]) => from[below(from.length)] as T;
  const maybe = <T>(make: () => T) => (random() < 0.5 ? make() : undefined);
  // Gives at most three different lengths, so cards stay small: 1 to 50 yields 1, 2 or 3 entries,
  // 2 to 5 yields 2, 3 or 4, and 2 to 3 yields 2 or 3.
  const some = <T>(least: number, most: number, make: (index: number) => T) =>
    Array.from({ length: least + below(Math.min(3, most - least + 1)) }, (_, index) => make(index));

  /** Few are as long as they may be, or hardly any card would be small enough. */
  const text = (max: number) => {
    // About one text in fifty has the full length, which tests the limit itself. The others have 1
    // to 30 characters, or fewer where max is lower.
    const length = random() < 0.02 ? max : 1 + below(Math.min(max, 30));
    // Rounding up makes the repeated words at least max long, so the slice never comes out too
    // short.
    return WORDS.repeat(Math.ceil(max / WORDS.length)).slice(0, length);
  };
  const url = () => pick(['https://example.com/a?b=1', 'ruvo-file:f_abc/page.1-2']);
  const glyph = () => pick(UI_GLYPHS);

  // Ids may be any word, also one that objects know.
  const unusual = ['__proto__', 'constructor', '10', 'toString'];
  let made = 0;
  // About one id in five comes from the unusual words. Each is popped and so used once, and when
  // none are left pop gives undefined and the counter takes over. This keeps ids unique in the
  // whole card.
  const newId = () => (random() < 0.2 && unusual.pop()) || `n${++made}`;
  // Ids that are unique only within one list: 0 gives "__proto__", 1 gives "1", 2 gives "valueOf"
  // and 3 gives "i3". The same index gives the same id, so value and parents can name an entry
  // without looking it up.
  const idIn = (list: number) => ['__proto__', '1', 'valueOf'][list] ?? `i${list}`;

  let hasPrimary = false;
  const newAction = (): CardAction => {
    // Once a primary action exists the word is filtered out, so a card has at most one, counted
    // over its own actions and those of its buttons nodes.
    const style = maybe(() => pick(ACTION_STYLES.filter((word) => word !== 'primary' || !hasPrimary)));
    hasPrimary ||= style === 'primary';
    // A destructive action is always held, and whatever is held also brings a consent text.
    const hold = style === 'destructive' || random() < 0.2;
    return { id: newId(), label: text(40), style, hold, consent: hold ? text(160) : undefined };
  };
  // These must be made before the body, because nodes pick their action from this list.
  const actions = some(1, UI_LIMITS.actions, newAction);
  const action = () => pick(actions).id;

  // The id stands last since a choice checks it after label and detail.
  const options = (least: number, most: number) =>
    some(least, most, (index) => ({ label: text(80), detail: maybe(() => text(200)), id: idIn(index) }));
  // Null and empty lines are put in on purpose, as the sides of a hunk may hold them.
  const lines = () => some(1, 3, () => pick([null, '', text(400)]));

  const field = (): FormField => {
    const kind = pick(FIELD_KINDS);
    const common = {
      id: newId(),
      label: text(80),
      placeholder: maybe(() => text(80)),
      help: maybe(() => text(200)),
      kind,
    };
    const required = random() < 0.5;
    // The members that depend on the kind come last, after those that all fields share.
    return { ...common, required, ...fieldMembers(kind) };
  };
  const fieldOptions = (least: number, most: number) =>
    some(least, most, (index) => ({ label: text(80), id: idIn(index) }));
  const fieldMembers = (kind: FieldKind) => {
    switch (kind) {
      case 'select':
      case 'multiselect':
        return { options: fieldOptions(1, UI_LIMITS.options) };
      case 'segmented':
        return { options: fieldOptions(2, 4) };
      case 'slider':
        // The highest value is 0 to 8 and so always above the lowest, -1.
        return { min: -1, max: below(9), step: maybe(() => 0.5) };
      case 'rating':
        return { max: maybe(() => 3 + below(8)), value: maybe(() => below(5)) };
      default:
        return {};
    }
  };

  // Asks for one maker for each kind, so a new kind does not compile until it has one here.
  type Members = { [Kind in NodeKind]: () => Omit<NodeOf<Kind>, 'type'> };
  // The table is built for each node, but only the maker of the picked kind is called. The others
  // draw no numbers and make no children.
  const membersAt = (depth: number): Members => {
    const children = () => some(1, 3, () => node(depth + 1));
    return {
      section: () => ({ title: maybe(() => text(80)), children: children() }),
      row: () => ({
        title: text(80),
        detail: maybe(() => text(400)),
        value: maybe(() => text(40)),
        icon: maybe(glyph),
        action: maybe(action),
      }),
      divider: () => ({}),
      text: () => ({ md: text(2000) }),
      keyvalue: () => ({ items: some(1, 50, () => ({ k: text(80), v: text(400) })) }),
      list: () => ({ items: some(1, 50, () => text(400)), ordered: random() < 0.5 }),
      table: () => {
        // The columns are fixed first and each row maps over them, so two columns give rows of
        // exactly two cells.
        const columns = some(1, 6, () => text(80));
        return { columns, rows: some(1, 50, () => columns.map(() => pick([null, '', text(200)]))) };
      },
      image: () => ({ src: url(), alt: text(160) }),
      // One spec with items and two charts, to take both ways through the rule for graph.
      graph: () => ({ graph: pick([{ items: [] }, { type: 'bar' }, { labels: ['a'], values: [1] }]) }),
      progress: () => ({
        steps: some(1, 20, () => ({
          label: text(120),
          detail: maybe(() => text(200)),
          status: pick(STEP_STATUSES),
        })),
      }),
      timeline: () => ({
        items: some(1, 50, () => ({ time: text(40), title: text(80), detail: maybe(() => text(200)) })),
      }),
      // There are at least two options, so the id at index 0 that value may name is always there.
      choice: () => ({
        id: newId(),
        label: maybe(() => text(80)),
        options: options(2, 12),
        multi: random() < 0.5,
        value: maybe(() => idIn(0)),
        action: maybe(action),
      }),
      // Only index 1 is recommended, and the rule allows no second one. The action is not wrapped
      // in maybe because compare can't do without it.
      compare: () => ({
        id: newId(),
        options: some(2, 3, (index) => ({
          id: idIn(index),
          title: text(80),
          subtitle: maybe(() => text(80)),
          price: maybe(() => text(24)),
          points: maybe(() => some(1, 6, () => text(120))),
          image: maybe(url),
          url: maybe(url),
          recommended: index === 1,
        })),
        action: action(),
      }),
      form: () => ({ id: newId(), fields: some(1, 12, field) }),
      // These are new actions, not picks from the card's list; their ids come from the same
      // counter and can't clash with it.
      buttons: () => ({ actions: some(1, 4, newAction) }),
      diff: () => ({
        id: newId(),
        file: text(200),
        language: maybe(() => text(24)),
        ours_label: maybe(() => text(40)),
        theirs_label: maybe(() => text(40)),
        hunks: some(1, 30, (index) => ({
          id: idIn(index),
          ours: lines(),
          theirs: lines(),
          before: maybe(lines),
          after: maybe(lines),
          lines: maybe(lines),
          choice: maybe(() => pick(HUNK_CHOICES)),
        })),
      }),
      commit_graph: () => {
        // Made before the commits, so that each branch index is drawn below the real number of
        // branches. Each commit but the first names the one before it as its parent, which is the
        // order the check demands.
        const branches = some(1, 4, () => ({ name: text(80) }));
        return {
          branches,
          commits: some(1, 40, (index) => ({
            id: idIn(index),
            branch: below(branches.length),
            message: text(80),
            parents: index > 0 ? [idIn(index - 1)] : undefined,
          })),
        };
      },
      stat: () => ({
        items: some(1, 4, (index) => ({
          id: maybe(() => idIn(index)),
          label: text(40),
          value: text(24),
          delta: maybe(() => text(24)),
          detail: maybe(() => text(80)),
          tone: maybe(() => pick(VALUE_TONES)),
        })),
      }),
      // The value is 0 to 50, so it fits a max of 50 as well as the default of 100.
      meter: () => ({
        label: text(80),
        display: maybe(() => text(40)),
        max: maybe(() => 50),
        value: below(51),
        tone: maybe(() => pick(VALUE_TONES)),
        shape: maybe(() => pick(METER_SHAPES)),
      }),
      price_breakdown: () => ({
        items: some(1, 20, () => ({ label: text(80), amount: text(24), detail: maybe(() => text(120)) })),
        total: { label: maybe(() => text(40)), amount: text(24) },
        note: maybe(() => text(200)),
      }),
      // At least two tabs are made, so the second id, "1", can always be named as the value.
      tabs: () => ({
        tabs: some(2, 5, (index) => ({ id: idIn(index), label: text(24), children: children() })),
        value: maybe(() => idIn(1)),
      }),
      accordion: () => ({
        items: some(1, 8, (index) => ({
          id: maybe(() => idIn(index)),
          title: text(80),
          detail: maybe(() => text(80)),
          children: children(),
        })),
      }),
      columns: () => ({ columns: some(2, 3, () => ({ children: children() })) }),
      grid: () => ({
        items: some(1, 12, (index) => ({
          id: maybe(() => idIn(index)),
          title: text(40),
          value: maybe(() => text(24)),
          detail: maybe(() => text(80)),
          icon: maybe(glyph),
        })),
      }),
      callout: () => ({ tone: pick(CALLOUT_TONES), title: maybe(() => text(80)), md: text(600) }),
      quote: () => ({ text: text(600), by: maybe(() => text(80)), source: maybe(() => text(80)) }),
      code: () => ({ code: text(4000), language: maybe(() => text(24)), title: maybe(() => text(80)) }),
      // The address is fixed because a link takes only https: and url() may give a stored file.
      link: () => ({
        url: 'https://example.com',
        title: text(120),
        description: maybe(() => text(200)),
        image: maybe(url),
      }),
      gallery: () => ({
        layout: maybe(() => pick(GALLERY_LAYOUTS)),
        items: some(1, 12, () => ({ src: url(), alt: text(160), caption: maybe(() => text(80)) })),
      }),
      media: () => ({
        kind: pick(MEDIA_KINDS),
        src: url(),
        poster: maybe(url),
        title: maybe(() => text(80)),
      }),
      avatar_list: () => ({
        items: some(1, 12, () => ({
          name: text(80),
          detail: maybe(() => text(120)),
          status: maybe(() => pick(PRESENCES)),
          image: maybe(url),
        })),
      }),
      steps_guide: () => ({
        steps: some(1, 12, () => ({ title: text(120), detail: maybe(() => text(400)), image: maybe(url) })),
      }),
      // The value is a list here, unlike in choice and calendar_slots, where it is a single id.
      checklist: () => ({
        id: newId(),
        label: maybe(() => text(80)),
        items: options(1, 20),
        value: maybe(() => [idIn(0)]),
      }),
      calendar_slots: () => ({
        id: newId(),
        label: maybe(() => text(80)),
        slots: some(1, 24, (index) => ({
          id: idIn(index),
          day: text(40),
          time: text(24),
          detail: maybe(() => text(80)),
        })),
        value: maybe(() => idIn(0)),
        action: maybe(action),
      }),
    };
  };

  const node = (depth: number): CardNode => {
    // Uses the same comparison as the check: below the limit any kind may stand, at the limit no
    // container. This is also what ends the recursion between node and children.
    const kinds =
      depth < UI_LIMITS.depth ? NODE_KINDS : NODE_KINDS.filter((kind) => !CONTAINERS.includes(kind));
    const type = pick(kinds);
    return { type, ...membersAt(depth)[type]() } as CardNode;
  };

  // The actions were drawn first but stand last, because the order of members has to follow the
  // order of the check.
  return {
    schema: UI_SCHEMA,
    title: text(120),
    subtitle: maybe(() => text(120)),
    glyph: maybe(glyph),
    state: maybe(() => text(24)),
    tone: maybe(() => pick(CARD_TONES)),
    summary: text(240),
    done: random() < 0.2,
    body: some(1, 6, () => node(0)),
    actions,
  };
}
