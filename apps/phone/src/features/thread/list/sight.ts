// What somebody sees of a list of turns, for what stands within the turns: the list itself only knows whole ones.
//
// Whoever has left the end of a chat looks at a row: what they touched last, or what stands at the top. It keeps its place while
// other parts of the same turn come, go and grow, such as its reasoning, or the text above its helpers. And of hundreds of rows
// in a turn only those are drawn that somebody may soon see.

import { createContext, type RefObject, use, useLayoutEffect, useState } from 'react';
import type { HostInstance, View } from 'react-native';
import { space } from '#/design/theme';
import type { ListHandle } from './list-props';

type Part = Pick<HostInstance, 'children' | 'getBoundingClientRect' | 'isConnected'>;

interface Row {
  part: Part;
  turn: Part;
  /** How far it stands below the top of the turn. */
  top: number;
}

/** How far beyond what is seen parts are drawn. */
const MARGIN = 400;

/** What is pressed shrinks a little, and doesn't leave its place by that. */
const SHRINKING = 3;

const boxOf = (part: Part) => part.getBoundingClientRect();
const topIn = (turn: Part, part: Part) => boxOf(part).top - boxOf(turn).top;

/** The smallest part of it at that height of the screen, or the next one below. */
function partAt(whole: Part, y: number): Part {
  const inner = (part: Part) => [...part.children].find((child) => boxOf(child).bottom > y);
  let part = whole;
  for (let next = inner(whole); next; next = boxOf(next).top > y ? undefined : inner(next)) part = next;
  return part;
}

export class Sight {
  list: ListHandle | null = null;
  /** The buttons of questions that wait, the oldest first: whoever sees them is about to press one. */
  asked: readonly Part[] = [];
  private row: Row | null = null;
  /** Where the list was scrolled to for the row. */
  private scroll = 0;
  /** Nobody has scrolled there. */
  private isMoving = false;
  private height = 0;
  /** What stands after the last turn, and moves with its end. */
  private footer: Part | null = null;
  private readonly watching = new Set<() => void>();

  constructor(private readonly frame: RefObject<View | null>) {}

  /** Notes what is looked at: what stands at that height of the screen, or else a question's buttons, or the top of the list. */
  look(height?: number) {
    const asked = height === undefined ? this.asked.find(this.shows) : undefined;
    const y = height ?? (asked ? boxOf(asked).top : this.seen.top);
    const { start = 0, end = -1, scroll = 0, elementAtIndex } = this.list?.getState() ?? {};
    let turn: Part | null = null;
    for (let index = start; index <= end && (!turn || boxOf(turn).bottom <= y); index++)
      turn = elementAtIndex?.(index) ?? null;
    const isBelow = turn !== null && boxOf(turn).bottom <= y;
    const part = asked ?? (turn && partAt((isBelow && this.footer) || turn, y));
    this.row = turn && part && { part, turn, top: topIn(turn, part) };
    this.scroll = scroll;
  }

  /** Call it before anybody sees that parts of a turn have changed their heights. */
  readonly hold = () => {
    const { row, list } = this;
    if (!row || !list) return;
    if (!row.part.isConnected) return this.look();
    const top = topIn(row.turn, row.part);
    const moved = top - row.top;
    if (Math.abs(moved) < SHRINKING) return;
    row.top = top;
    if (list.getState().isFollowingEnd) return;
    this.move(moved);
  };

  private move(by: number) {
    this.scroll += by;
    this.isMoving = true;
    this.list?.setVisibleContentAnchorOffset((offset) => offset + by);
  }

  /** A keyboard that comes covers nothing for who is at the end, whether or not the list follows it. */
  readonly onLayout = ({ nativeEvent }: { nativeEvent: { layout: { height: number } } }) => {
    const { contentLength = 0, isFollowingEnd = true } = this.list?.getState() ?? {};
    const below = contentLength - this.scroll - this.height;
    const shrunk = this.height - nativeEvent.layout.height;
    this.height -= shrunk;
    if (below < SHRINKING && shrunk > 0 && !isFollowingEnd) this.move(below + shrunk);
  };

  readonly onSize = () => {
    this.hold();
    this.tell();
  };

  readonly onScroll = () => {
    const { scroll = 0, isFollowingEnd } = this.list?.getState() ?? {};
    if (Math.abs(scroll - this.scroll) >= 1) this.look();
    // The list takes it for its reader, who went to the end.
    else if (this.isMoving && isFollowingEnd) this.letGo();
    this.isMoving = false;
    this.tell();
  };

  /** The list no longer follows its end. */
  letGo() {
    this.list?.cancelScroll();
    // In a short chat everybody is at the end, and would be taken along with it as soon as it grows.
    this.list?.anchorVisibleContent();
  }

  /** Calls `look` whenever something may have come into sight. */
  watch(look: () => void): () => void {
    this.watching.add(look);
    return () => void this.watching.delete(look);
  }

  readonly setFooter = (footer: Part | null) => {
    this.footer = footer;
  };

  /** Whether all of it can be seen, and the edge of the card that it ends. */
  readonly shows = (part: Part): boolean => {
    const { top, bottom, height } = boxOf(part);
    return height > 0 && top >= this.seen.top && bottom + space(4) <= this.seen.bottom;
  };

  /** Whether buttons that wait for an answer stand so near to the bottom. */
  isAsked(room: number): boolean {
    const { bottom } = this.seen;
    return this.asked.some((part) => boxOf(part).top < bottom && boxOf(part).bottom > bottom - room);
  }

  isNear(part: Part): boolean {
    const { top, bottom } = boxOf(part);
    return bottom > this.seen.top - MARGIN && top < this.seen.bottom + MARGIN;
  }

  private get seen() {
    return this.frame.current ? boxOf(this.frame.current) : { top: 0, bottom: 0 };
  }

  private tell() {
    for (const look of this.watching) look();
  }
}

/** Null outside of a list of turns. */
export const SightContext = createContext<Sight | null>(null);

/**
 * The height that is left free for a part while nobody is near it; null when it has to be drawn, as one without an estimated height
 * always is.
 */
export function useRoomLeft(part: RefObject<View | null>, estimated: number | null): number | null {
  const around = use(SightContext);
  const sight = estimated === null ? null : around;
  const [room, setRoom] = useState(sight && estimated);
  useLayoutEffect(() => {
    const look = () => {
      if (part.current) setRoom(sight?.isNear(part.current) ? null : boxOf(part.current).height);
    };
    if (sight) look();
    return sight?.watch(look);
  }, [sight, part]);
  // The room may have been estimated.
  useLayoutEffect(() => {
    if (room === null) sight?.hold();
  }, [sight, room]);
  return sight && room;
}
