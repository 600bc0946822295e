/*
 * Shows one study plan: its progress, its sessions and a button that sends them to a calendar.
 * loadPlan fetches the plan, while the shared plans store holds the row that ticks change, and the
 * screen draws that row once loading has succeeded. A tick goes from the timeline through
 * toggleSession back into the store, which renders header, summary and timeline anew.
 */
import { parseEduLink } from '@ruvo/protocol/learning/edu-link';
import type { StudyPlan } from '@ruvo/protocol/learning/study-answers';
import type { PlanItem } from '@ruvo/protocol/learning/study-records';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { notice } from '#/design/overlays/dialog';
import { ProgressBar } from '#/design/status/ProgressBar';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { space, type } from '#/design/theme';
import { Screen } from '#/design/work-kit/Screen';
import { edu } from '#/features/learning/edu';
import { Body } from '#/features/learning/kit/Body';
import { LearnHeader } from '#/features/learning/kit/LearnHeader';
import { Loaded } from '#/features/learning/kit/Loaded';
import { useAsked } from '#/features/learning/kit/useAsked';
import { openItem } from '#/features/learning/open-item';
import { useEdu } from '#/features/learning/useEdu';
import { doOrTell } from '#/features/shared/do-or-tell';
import { makeSure } from '#/features/shared/make-sure';
import { useParams } from '#/features/shared/useParams';
import { trf, trn } from '#/i18n/lookup';
import { cannotTell } from '#/state/connection/sure';
import { examText } from './material-words';
import { PlanTimeline } from './PlanTimeline';
import { loadPlan, plans, toggleSession } from './plans';

/** The sessions until an exam. */
export function PlanScreen() {
  const { id } = useParams<{ id: string }>();
  // The key gives another plan a fresh screen, with its own request.
  return <OnePlan key={id} id={id} />;
}

/**
 * Follows a session's ref to its material. A ref that doesn't parse as a link opens nothing, so a
 * bad one is harmless here.
 */
function openMaterial({ ref = '' }: PlanItem) {
  const link = parseEduLink(ref);
  if (link) openItem(link.kind, link.id);
}

function OnePlan({ id }: { id: string }) {
  const record = useEdu(() => loadPlan(id), { failed: "Couldn't open this plan." });
  const latest = plans.useRow(id);
  // The store's row goes first because a tick shows there before the server has answered. It
  // counts only once this screen's own request has data; a row left from earlier doesn't hide that
  // the plan is loading or has failed. Loaded therefore gets the record with this merged plan in
  // place of the fetched one.
  const data = record.data && (latest ?? record.data);
  const exam = data && examText(data);

  return (
    <Screen>
      <LearnHeader
        title={data ? verbatim(data.title) : 'Study plan'}
        subtitle={exam ? verbatim(exam) : undefined}
      />
      <Loaded record={{ ...record, data }}>
        {(plan) => (
          <Body>
            <Summary plan={plan} />
            <PlanTimeline
              plan={plan}
              onToggle={(item) => void doOrTell("Couldn't save", () => toggleSession(plan, item))}
              onOpen={openMaterial}
            />
            <ToCalendar id={id} />
          </Body>
        )}
      </Loaded>
    </Screen>
  );
}

/**
 * Three sessions of 30 minutes with one done give "1 of 3 sessions done", "90 min total" and a bar
 * at a third. The minutes include sessions already done. An empty plan has a share of 0, as 0 / 0
 * would be NaN.
 */
function Summary({ plan: { items } }: { plan: StudyPlan }) {
  const done = items.filter((item) => item.done).length;
  const minutes = items.reduce((sum, item) => sum + item.minutes, 0);
  return (
    <View style={styles.summary}>
      <View style={styles.line}>
        <Text style={[type.small, styles.fill]}>
          {verbatim(
            trn(items.length, 'one:{done} of {n} session done|other:{done} of {n} sessions done', { done }),
          )}
        </Text>
        <Text style={type.small}>{verbatim(trf('{minutes} min total', { minutes }))}</Text>
      </View>
      <ProgressBar share={items.length > 0 ? done / items.length : 0} />
    </View>
  );
}

function ToCalendar({ id }: { id: string }) {
  // The title given here is for a failed request. Success is reported by add below.
  const { busy, ask } = useAsked("Couldn't add to calendar", () =>
    makeSure(() => edu.planToCalendar(id, 'google'), cannotTell),
  );
  async function add() {
    const added = await ask();
    // No answer means nothing was confirmed as added, so there is no success notice.
    if (!added) return;
    const { message, events } = added;
    // A message that came with the answer goes before the count of events. With no message and 3
    // events it reads "Added 3 sessions."
    void notice(
      'Calendar',
      verbatim(message ?? trn(events, 'one:Added {n} session.|other:Added {n} sessions.')),
    );
  }
  return (
    <Button kind="secondary" title="Add sessions to Google Calendar" busy={busy} onPress={() => void add()} />
  );
}

const styles = StyleSheet.create({
  summary: { gap: space(2) },
  line: { flexDirection: 'row', gap: space(3) },
  fill: { flex: 1 },
});
