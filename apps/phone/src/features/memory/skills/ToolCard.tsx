/*
 * Shows the code saved with a skill: the verdict of its review, what it may reach, the first
 * review notes and, on request, the code itself. The verdict is looked up in a fixed table that
 * gives the pill and the sentence. An approval with a known time gets a sentence with the date
 * instead. Only whether the code is open is state; the rest follows from the `tool` passed in.
 */
import type { SkillTool } from '@ruvo/protocol/memory/skill-records';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Icon, type IconName } from '#/design/icons/Icon';
import { easeLayout } from '#/design/motion/ease-layout';
import { Pill, type Tone } from '#/design/status/Pill';
import { Card } from '#/design/surfaces/Card';
import { Row } from '#/design/surfaces/Row';
import { SectionTitle } from '#/design/surfaces/SectionTitle';
import { ScrollView } from '#/design/surfaces/scrolling';
import { Text } from '#/design/text/Text';
import { verbatim, type Words } from '#/design/text/verbatim';
import { colors, font, radius, size, space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import { BesideLine } from '#/features/approvals/BesideLine';
import { dateWords } from '#/features/memory/date-words';
import { tr, trf } from '#/i18n/lookup';

/**
 * How one review result is told: `label` and `tone` make the pill, `sentence` the text below it.
 */
interface Verdict {
  label: string;
  tone: Tone;
  sentence: string;
}

/**
 * Isn't in the table below, as it is what remains when a verdict isn't found there.
 */
const CHANGED: Verdict = {
  label: 'Changed outside Ruvo',
  tone: 'bad',
  sentence: "The code changed outside Ruvo, so it won't run until Ruvo saves and reviews it again.",
};

/**
 * The keys are verdicts as the server writes them. A new one needs an entry here, or it is shown
 * as changed outside Ruvo.
 */
const VERDICTS: ReadonlyMap<string, Verdict> = new Map([
  [
    'approved',
    {
      label: 'Reviewed¦code',
      tone: 'ok',
      sentence: 'Ruvo wrote this code to reuse on tasks like this. A security review approved it.',
    },
  ],
  [
    'pending',
    {
      label: 'Waiting for review',
      tone: 'warn',
      sentence:
        "Ruvo saved this code, but the security review couldn't run yet. It won't run until the review approves it.",
    },
  ],
  [
    'rejected',
    {
      label: 'Rejected',
      tone: 'bad',
      sentence: "The security review rejected this code, so it won't run.",
    },
  ],
]);

/**
 * Says the same as the approved sentence above with a date added, so the two should be changed
 * together.
 */
const APPROVED_ON =
  'Ruvo wrote this code to reuse on tasks like this. A security review approved it on {date}.';

/**
 * Further reasons are left out without a hint that there are more.
 */
const MOST_NOTES = 4;

/** The code that the assistant wrote for a skill, and what was found of it. */
export function ToolCard({ tool: { review, version, permissions, code } }: { tool: SkillTool }) {
  const { label, tone, sentence } = VERDICTS.get(review.verdict) ?? CHANGED;
  // Turns seconds into the milliseconds that dates are counted in: 1,700,000,000 becomes
  // 1,700,000,000,000. A missing or zero time gives undefined, and the approval is then told
  // without a date.
  const approvedOn = review.verdict === 'approved' && review.at ? review.at * 1000 : undefined;
  const [shown, setShown] = useState(false);
  // A review without reasons gives an empty list, which hides the heading as well as the notes.
  const notes = review.reasons?.slice(0, MOST_NOTES) ?? [];
  // A permission is shown as the server words it, and only its ending picks the icon: `network:
  // none` gets the lock, any other wording the globe. The fact with the shield is fixed text and
  // doesn't depend on `permissions`. Permissions and notes serve as their own keys, so each should
  // occur once in its list.
  return (
    <>
      <SectionTitle>Saved code</SectionTitle>
      <Card style={styles.card}>
        <View style={styles.head}>
          <Pill label={label} tone={tone} />
          {version ? (
            <Text style={type.caption}>{verbatim(trf('Version {version}', { version }))}</Text>
          ) : null}
        </View>
        <Text style={type.body}>
          {verbatim(approvedOn ? trf(APPROVED_ON, { date: dateWords(approvedOn, 'date') }) : tr(sentence))}
        </Text>
        <Text style={styles.heading}>What it can reach</Text>
        {permissions.map((permission) => (
          <Fact
            key={permission}
            icon={permission.endsWith(': none') ? 'lock-closed-outline' : 'globe-outline'}
            text={verbatim(permission)}
          />
        ))}
        <Fact icon="shield-checkmark-outline" text="It can't run other programs or read your passwords." />
        {notes.length > 0 ? <Text style={styles.heading}>Review notes</Text> : null}
        {notes.map((note) => (
          <Text selectable key={note} style={type.small}>
            {verbatim(`• ${note}`)}
          </Text>
        ))}
        <Row
          icon="code-slash-outline"
          title={shown ? 'Hide code' : 'Show code'}
          onPress={() => {
            // Comes before the state change, so that the card's growing or shrinking is what gets
            // eased.
            easeLayout();
            setShown(!shown);
          }}
        />
        {shown ? <Code code={code} /> : null}
      </Card>
      <Text style={[type.caption, styles.note]}>
        Delete this skill to remove the code for good. Lock it to stop Ruvo from changing it.
      </Text>
    </>
  );
}

/**
 * The text takes the width that the icon leaves, so long facts wrap beside the icon and not under
 * it.
 */
const Fact = ({ icon, text }: { icon: IconName; text: Words }) => (
  <View style={styles.fact}>
    <BesideLine>
      <Icon name={icon} size={14} color={colors.textDim} />
    </BesideLine>
    <Text selectable style={[type.small, styles.text]}>
      {text}
    </Text>
  </View>
);

/**
 * Scrolls sideways so that long lines of code keep their shape instead of wrapping. An empty
 * string is told as a missing file.
 */
const Code = ({ code }: { code: string }) => (
  <ScrollView horizontal style={styles.code}>
    <Text selectable style={styles.lines}>
      {code ? verbatim(code) : 'The code file is missing.'}
    </Text>
  </ScrollView>
);

const styles = themed(() =>
  StyleSheet.create({
    card: { gap: space(2) },
    head: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: space(2) },
    heading: { ...type.caption, marginTop: space(2) },
    fact: { flexDirection: 'row', gap: space(2) },
    text: { flex: 1 },
    code: { backgroundColor: colors.codeBg, borderRadius: radius.md },
    lines: {
      fontFamily: font.mono,
      fontSize: size.caption,
      lineHeight: 18,
      color: colors.text,
      padding: space(3),
    },
    note: { marginTop: space(2), paddingHorizontal: space(4) },
  }),
);
