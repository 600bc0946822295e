import type { Scene } from './scene';

export const longAnswer: Scene = {
  cue: 'long answer',
  shows: 'headings, lists, code and a table',
  play: async (ruvo) => {
    await ruvo.think(
      'They want to see a whole page of text. A plan for a first vegetable bed has a bit of everything.',
    );
    await ruvo.say(ANSWER);
  },
};

const ANSWER = `Here is a plan for a first vegetable bed. It assumes **two square metres**, some sun, and about an hour a week.

## What to grow

Start with plants that forgive mistakes:

- **Radishes** are ready after four weeks, so you see results early.
- **Lettuce** keeps coming back if you only pick the outer leaves.
- **Beans** need a pole and little else.
  - Sow them once the soil is warm.
  - Pick them often: the more you take, the more they grow.

Leave out melons, celery and cauliflower in the first year. They are *much* fussier than they look.

## When to do what

| Month | Sow | Harvest | Minutes a week |
| --- | --- | --- | ---: |
| April | Radishes, lettuce | | 60 |
| May | Beans | Radishes | 45 |
| June | Lettuce again | Lettuce | 40 |
| July | | Beans, lettuce | 50 |
| August | Radishes again | Beans | 30 |

## How much water

A bed of this size drinks about ten litres on a dry day. If you like, let a small script decide:

\`\`\`python
def litres(area_m2: float, rain_mm: float, hot: bool) -> float:
    """A millimetre of rain is a litre on every square metre."""
    need = 5 * area_m2 * (1.5 if hot else 1)
    return max(0, need - rain_mm * area_m2)

print(litres(area_m2=2, rain_mm=1, hot=True))  # 13.0
\`\`\`

## The first weekend

1. Mark the bed with string and dig it over, one spade deep.
2. Mix in two buckets of compost.
3. Rake it flat, water it, and wait a day.
4. Sow the radishes and the lettuce in rows, a hand's width apart.

> Write down what you sowed and when. In August nobody remembers.

If you tell me where the bed is and how much sun it gets, I can adjust the months. \`April\` is right for a mild climate; further north, start three weeks later.`;
