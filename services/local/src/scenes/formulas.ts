import type { Scene } from './scene';

export const formulas: Scene = {
  cue: 'formulas',
  shows: 'formulas, footnotes, a hint, a chart and a graph',
  play: (ruvo) => ruvo.say(ANSWER),
};

const ANSWER = `A pendulum keeps time because the time of one swing, $T$, hardly depends on how far you pull it back.[^wide] For a string of length $\\ell$ it is

$$T = 2\\pi\\sqrt{\\frac{\\ell}{g}}$$

With $\\ell = 1\\,\\mathrm{m}$ and $g \\approx 9.81\\,\\mathrm{m/s^2}$ you get \\(T \\approx 2.006\\) seconds.

> [!TIP]
> Count ten swings and divide: your thumb is slower than the pendulum.

Four times the length takes twice as long:

\`\`\`chart
{
  "type": "bar",
  "title": "One swing",
  "unit": "s",
  "labels": ["25 cm", "1 m", "4 m"],
  "series": [{ "values": [1, 2, 4] }]
}
\`\`\`

\`\`\`graph
{
  "title": "Time by length",
  "x": [0, 5],
  "y": [0, 5],
  "items": [{ "kind": "fn", "expr": "2*pi*sqrt(x/g)", "label": "T" }],
  "sliders": [{ "name": "g", "min": 1.6, "max": 25, "step": 0.1, "value": 9.8 }]
}
\`\`\`

Move the slider to 1.6 to swing on the moon.

[^wide]: As long as the swings stay small. At 45 degrees it takes four percent longer.`;
