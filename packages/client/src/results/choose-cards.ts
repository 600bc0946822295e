// Picks what a group of steps has to show.

import { parseJson } from '@ruvo/protocol/values/json-record';
import type { ToolResult } from '../transcript/tool-results';
import type { ToolStep } from '../transcript/turns';
import { cardKind, INTEGRATION_TOOLS, type LocationPurpose, locationPurposeOf } from './card-kind';
import { type ListingsCardData, listingsOf } from './listings';
import { type MapCardData, mapOf } from './map';
import { type WeatherCardData, weatherOf } from './weather';

type ResultCard =
  | { kind: 'weather'; weather: WeatherCardData }
  | { kind: 'map'; map: MapCardData }
  | { kind: 'listings'; listings: ListingsCardData }
  | { kind: 'location_ask'; purpose: LocationPurpose };

export interface StepCard {
  step: ToolStep;
  card: ResultCard;
}

const MOST = 4;

/** The latest cards of the steps, oldest first. What a later one answers or repeats is left out. */
export function chooseCards(steps: readonly ToolStep[]): StepCard[] {
  // Newest first, as the loop runs backwards: what is in here came after the step being looked at.
  const taken: StepCard[] = [];
  const hasPlace = (name: string) =>
    taken.some(({ card }) => card.kind === 'weather' && card.weather.location.name === name);
  // `reverse` works in place, so it gets a copy and the caller's steps keep their order.
  for (const step of [...steps].reverse()) {
    const card = step.status === 'done' && INTEGRATION_TOOLS.has(step.name) ? cardIn(step.result) : null;
    if (!card) continue;
    if (card.kind === 'weather' && hasPlace(card.weather.location.name)) continue;
    // Any later card settles a question, even another question: of two in a row only the second
    // stays.
    if (card.kind === 'location_ask' && taken.length > 0) continue;
    taken.push({ step, card });
  }
  // Cut before turning back, so that the newest stay: of five maps, those at 1 to 4.
  return taken.slice(0, MOST).reverse();
}

/**
 * A known kind isn't enough: a map without a usable marker gives null too, and then neither takes
 * one of the places nor hides an earlier question.
 */
function cardIn(result: ToolResult | undefined): ResultCard | null {
  const json = jsonOf(result);
  switch (cardKind(json)) {
    case 'weather': {
      const weather = weatherOf(json);
      return weather && { kind: 'weather', weather };
    }
    case 'map': {
      const map = mapOf(json);
      return map && { kind: 'map', map };
    }
    case 'listings': {
      const listings = listingsOf(json);
      return listings && { kind: 'listings', listings };
    }
    case 'location_ask':
      return { kind: 'location_ask', purpose: locationPurposeOf(json) ?? 'weather' };
    default:
      return null;
  }
}

/** The result, which may stand between other words. */
function jsonOf({ json, text = '' }: ToolResult = {}): unknown {
  // Text is searched only when there is no `json`.
  if (json) return json;
  const [start, end] = [text.indexOf('{'), text.lastIndexOf('}')];
  // Goes from the first "{" to the last "}", so nested braces stay whole. In "It will } rain {"
  // the end lies before the start, and the whole text is tried instead.
  return parseJson(start !== -1 && end > start ? text.slice(start, end + 1) : text);
}
