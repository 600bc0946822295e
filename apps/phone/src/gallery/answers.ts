// Texts as an assistant writes them, with every kind of thing that one can hold.

const FILE = 'ostrel-file:f_abcdefghij2345672345';
/**
 * Stands above ANSWER because that template is filled in as the module loads, and a const read
 * before its own line throws. ANSWER uses it as the target of a link, next to one to a file and an
 * ordinary web link, so that different kinds of target appear in one text.
 */
const QUIZ = 'morvane-quiz:0f8fad5b-d9cb-469f-a165-70867728950e';

/** A sunset of 24 by 15 points. */
const PICTURE =
  'data:image/png;base64,iVBORw0KGgoAAAANSUhEUgAAABgAAAAPCAMAAADJev/pAAAAElBMVEUuKl5bT/WLfP//s4r/1qoUFBzIuGejAAAANElEQVR42mNgoB5gxAHIkGBCBSwsLBAGA4Y4VAa3BDMKAEuAWWgSzDBxDAk4YGDFAUiXAABeiQM7U2gvvgAAAABJRU5ErkJggg==';

/**
 * Backslashes are doubled and backticks escaped because this is a template literal: \\ell reaches
 * the reader as \ell. A dollar sign needs no escape unless a brace follows, so $T$ stays as it is
 * while PICTURE, FILE and QUIZ are filled in. Some passages are there for their edge cases: the
 * prices have two dollar signs in one line that aren't maths, the numbered list runs to two digits
 * and holds paragraphs and a formula, and the footnote is explained only at the very end. The
 * figures agree with the formula: 1 metre gives 2π√(1/9.81), about 2.006 seconds.
 */
export const ANSWER = `# How a pendulum keeps time

A pendulum swings at a pace that hardly depends on how far you pull it back. That is why clocks used them for **three hundred years**. What counts is its length $\\ell$ and the pull of the earth, $g \\approx 9.81\\,\\mathrm{m/s^2}$, and *not* its weight.[^weight]

## The formula

For small swings the time of one whole swing is

$$T = 2\\pi\\sqrt{\\frac{\\ell}{g}}$$

so with $\\ell = 1$ metre you get $T \\approx 2.006$ seconds. Half of it, \\(\\frac{T}{2}\\), is almost exactly one second, which is no accident: a metre was once [nearly defined that way](https://en.wikipedia.org/wiki/Seconds_pendulum). Wider swings take longer, by

\\[
T = 2\\pi\\sqrt{\\frac{\\ell}{g}}\\left(1 + \\frac{1}{16}\\theta_0^2 + \\frac{11}{3072}\\theta_0^4 + \\frac{173}{737280}\\theta_0^6 + \\frac{22931}{1321205760}\\theta_0^8 + \\cdots\\right)
\\]

### What you need

- A string of about a metre, and something heavy to tie to it
- A watch that counts seconds
  - The one in your phone will do
  - Count **ten** swings and divide, because your thumb is slow
- Somewhere to hang it, such as a door frame

### What to do

1. Measure from the knot at the top to the *middle* of the weight.
2. Pull it aside by a hand's width and let go.
3. Start counting with the **second** swing.

   If it wobbles, stop it and begin again.
4. Work out your own $g$:

   $$g = \\frac{4\\pi^2\\ell}{T^2}$$

   With a little care you end up within two percent.
5. Write it down.
6. Halve the string.
7. Measure again.
8. Compare the two times.
9. They should differ by a factor of $\\sqrt{2}$.
10. If they don't, measure the string once more.

> [!TIP]
> A longer string gives a better result: \`2 m\` instead of \`1 m\` halves the error.
>
> - Use a stairwell
> - Warn your neighbours

> [!WARNING] Mind the lamp
> The weight comes back.

![The sun sets over the sea](${PICTURE})

## Some lengths

| Length | One swing | In an hour | Where you find it |
| :--- | ---: | ---: | :--- |
| 25 cm | 1.00 s | 3,589 | Kitchen clocks, metronomes |
| 99.4 cm | 2.00 s | 1,800 | **Grandfather clocks** |
| 67 m | 16.4 s | 219 | The Panthéon in Paris, where it shows that the earth turns |

Prices vary: a kit costs $15, a clock $1,500 and more.

\`\`\`python
from math import pi, sqrt

def swing(length_m: float, g: float = 9.81) -> float:
    """How long one whole swing takes, in seconds, as long as the swings stay small."""
    return 2 * pi * sqrt(length_m / g)

print(f"{swing(1):.3f}")  # 2.006
\`\`\`

> I have tried it on the stairs, on the balcony and in the cellar. The cellar was best: no wind.
>
> The cat disagreed.

- [x] Find a string
- [ ] Find something heavy
- [ ] Ask ~~the cat~~ somebody to count

---

I have put the steps on [one page](${FILE}), and there is a [short quiz](${QUIZ}) if you want to check yourself. Chemists have their own clock: \\(\\ce{2H2O2 -> 2H2O + O2}\\), which runs at its own pace.

\`\`\`chart
{"type": "line", "labels": ["25 cm", "1 m", "4 m"], "series": [{"name": "Seconds", "values": [1, 2, 4]}]}
\`\`\`

[^weight]: Try it: a key and a full bottle swing at the same pace.`;

/**
 * The shorter counterpart for text that runs from right to left. It mixes directions where that is
 * hardest: formulas and a Latin name in code within Arabic sentences, numbers with Arabic units in
 * the table, and a block of code. The line that starts with "API" matters most: its first letters
 * are Latin though the sentence is Arabic, so a direction taken from the first letter alone would
 * come out wrong. Keep that word in front when editing.
 */
export const ARABIC_ANSWER = `## كيف يضبط البندول الوقت

يتأرجح البندول بإيقاع لا يكاد يتغيّر مهما سحبته، ولهذا استخدمته الساعات **ثلاثمئة عام**. المهم هو طوله $\\ell$ وجاذبية الأرض $g$، *لا* وزنه.[^1]

$$T = 2\\pi\\sqrt{\\frac{\\ell}{g}}$$

1. قِس الخيط من العقدة إلى منتصف الثقل.
2. اسحبه قليلًا ثم اتركه.
3. عُدّ عشر أرجحات، ثم اقسم على عشرة.
   - هاتفك يكفي لذلك.
   - استخدم تطبيق \`Clock\` في Android.

> [!NOTE]
> خيط أطول يعطي نتيجة أدق.

> جرّبته في القبو: لا ريح هناك.

| الطول | الزمن | أين تجده |
| --- | ---: | --- |
| 25 سم | 1.00 ث | ساعات المطبخ |
| 99.4 سم | 2.00 ث | الساعات الكبيرة القديمة |

- [x] ابحث عن خيط
- [ ] ابحث عن شيء ثقيل

API هو اختصار إنجليزي في أول السطر.

\`\`\`js
const seconds = 2 * Math.PI * Math.sqrt(length / 9.81);
\`\`\`

[^1]: جرّب ذلك: المفتاح والزجاجة الممتلئة يتأرجحان بالإيقاع نفسه.`;
