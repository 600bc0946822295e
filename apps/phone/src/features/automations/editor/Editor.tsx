/*
 * Shows the form of one automation, new or saved, and sends it off. Three things make up what is
 * seen: begun, the starting values; written, what the user has put in, kept under the automation's
 * id; and edits, which editsIn works out from the two. The fields call change(), which merges into
 * written, and the next render derives the form, the trigger and what is lacking from it again.
 * The Save button and the "Save and run" of Actions both end in send(), so both share its guard
 * against saving twice. A saved automation also gets its status, actions and history.
 */
import type { Automation } from '@ruvo/protocol/time/automations';
import { isTimeTrigger } from '@ruvo/protocol/time/triggers';
import { useMemo, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Button } from '#/design/buttons/Button';
import { Chips } from '#/design/buttons/Chips';
import { Field } from '#/design/fields/Field';
import { Stepper } from '#/design/fields/Stepper';
import { ScreenHeader } from '#/design/headers/ScreenHeader';
import { ScrollPage } from '#/design/headers/ScrollPage';
import { useScreenFocused } from '#/design/motion/ScreenFocus';
import { useEachSecond } from '#/design/motion/useEachSecond';
import { confirmDiscard } from '#/design/overlays/dialog';
import { toast } from '#/design/overlays/toast';
import { Card } from '#/design/surfaces/Card';
import { Row } from '#/design/surfaces/Row';
import { SectionTitle } from '#/design/surfaces/SectionTitle';
import { SwitchRow } from '#/design/surfaces/SwitchRow';
import { Text } from '#/design/text/Text';
import { textOf, verbatim } from '#/design/text/verbatim';
import { space, type } from '#/design/theme';
import { themed } from '#/design/themed';
import type { AutomationTemplate } from '#/features/automations/templates';
import { useCreated } from '#/features/shared/create-once';
import { NewerInForm } from '#/features/shared/Newer';
import { useLeaveQuestion } from '#/features/shared/useLeaveQuestion';
import { ONLY_ON_PHONES } from '#/features/time/reminders/only-on-phones';
import { tellFailure } from '#/features/time/tell-failure';
import { whenText } from '#/features/time/when-text';
import { joined, named } from '#/i18n/joined';
import { trn } from '#/i18n/lookup';
import { clock } from '#/platform/clock';
import { ostrel } from '#/state/connection/ostrel';
import { Actions } from './Actions';
import {
  type AutomationForm,
  begin,
  editsIn,
  type FormEdits,
  lackOf,
  triggerIn,
  whenIn,
} from './automation-form';
import { History } from './History';
import { StatusBlock } from './StatusBlock';
import { createAutomation, saveAutomation } from './save-automation';
import { isBegun, newForm, newId, useAutomationForm } from './useAutomationForm';
import { WhenSection } from './WhenSection';

/**
 * With `as const` the values stay literal types, so Chips and change() work with known kinds and
 * not with any string. The same goes for the two lists below.
 */
const KINDS = [
  { value: 'agent', label: 'Ruvo does a task' },
  { value: 'reminder', label: 'Just remind me' },
] as const;

const MISSED = [
  { value: 'on', label: 'Run once when back' },
  { value: 'off', label: 'Skip them' },
] as const;

const DELIVERIES = [
  { value: 'app', label: 'Ruvo app' },
  { value: 'telegram', label: verbatim('Telegram') },
  { value: 'whatsapp', label: verbatim('WhatsApp') },
  { value: 'email', label: 'Email' },
] as const;

/**
 * Puts the catchUp flag in terms of the values of MISSED. The chips turn it back with value ===
 * 'on', so the two must agree.
 */
const missedOf = (catchUp: boolean) => (catchUp ? 'on' : 'off');

/**
 * No limit is null, and 0 reads as 'Never' too. The stepper for it stores no 0: a step of -1 from
 * 1 gives 0, which `|| null` turns into null, and from null the same step gives Math.max(0, -1),
 * so null again. A step of 1 from null gives 1, shown as '1 run'.
 */
const lastOf = (maxRuns: number | null) =>
  maxRuns ? verbatim(trn(maxRuns, 'one:{n} run|other:{n} runs')) : 'Never';

interface EditorProps {
  /**
   * Null while a new one is made. This decides between creating and saving, and whether the
   * status, actions and history are shown.
   */
  automation: Automation | null;
  /** Of a new one. */
  template: AutomationTemplate | null;
  /** With the id of an automation that was created. */
  onDone: (created?: string) => void;
}

export function Editor({ automation, template, onDone }: EditorProps) {
  // What is proposed lies ahead by the server's clock, too.
  const [openedAt] = useState(() => Math.max(clock.now(), ostrel.serverTime.now()));
  // A saved automation comes before the template's draft, and with neither begin() gets null. The
  // result is kept until one of the three inputs changes, so typing doesn't alter what the edits
  // are measured against. openedAt is fixed at the first render, so a passing minute doesn't alter
  // it either.
  const begun = useMemo(
    () => ({
      ...begin(automation ?? template?.draft ?? null, openedAt),
      ...(template && { icon: template.icon }),
    }),
    [automation, template, openedAt],
  );
  // A new automation has no id from the server yet. The one from newId serves as the key of its
  // form and is also what createAutomation is given.
  const id = automation?.id ?? newId(template?.key);
  const written = useAutomationForm(id, begun.form);
  // Passes null for a saved automation, as nothing is to be created then.
  useCreated(automation ? null : newForm(id));
  const edits = editsIn(begun, written.value);
  // The when part is worked out from begun and edits instead of being taken from written as it is.
  // The trigger comes from the same pair, so the fields and what would be saved rest on the same
  // values.
  const form = { ...written.value, when: whenIn(begun, edits) };
  const trigger = triggerIn(begun, edits);
  // Worked out again as time goes on, against the server's clock: a chosen time can pass while the
  // form stands open, with no edit to cause a new check. The Save button gets the result.
  const lack = useEachSecond(true, () => lackOf(begun, edits, ostrel.serverTime.now()));
  const { isSaving, newer } = written;
  // What is changed before the answer comes would stay in the form, and become another one.
  const isBeingMade = isSaving && !automation;
  // Takes just the fields that changed and lays them over what was written, so that the rest
  // stays. When a field is itself an object, like when, the caller has to merge it first, as is
  // done for WhenSection.
  const change = (change: FormEdits) => {
    if (!isBeingMade) written.change({ ...written.value, ...change });
  };
  // The question stands while something is changed and no save is under way. If the form is no
  // longer begun, leaving needs no answer.
  useLeaveQuestion(
    written.isChanged && !isSaving,
    async () => {
      // It may have been saved or deleted a moment ago.
      const isSure = !isBegun(id) || (await confirmDiscard());
      // Discarded only after a yes. A no keeps both the screen and what was written.
      if (isSure) written.discard();
      return isSure;
    },
    { isKept: true },
  );
  // A ref, because save() goes on after an await, when a plain value would still be that of the
  // render in which Save was pressed. It is set anew on each render, so save() reads the latest
  // one.
  const isInFront = useRef(false);
  isInFront.current = useScreenFocused();
  // Sends the form and gives what was saved, or null if a save is already under way. A failure
  // goes to tellFailure and isn't thrown on, so callers have to look at the result.
  async function send() {
    if (isSaving) return null;
    // Within send() this inner function takes over the name. Its form is the one that written.save
    // hands it, and not the one shown above, whose when was derived.
    const send = (form: AutomationForm) =>
      automation ? saveAutomation(begun, form, automation) : createAutomation(id, begun, form);
    return written.save(send).catch(tellFailure);
  }
  // What the Save button does. After a failure the screen stays as it is, without the toast of
  // success.
  async function save() {
    const saved = await send();
    // Nothing was saved, so neither the toast nor the way out may follow.
    if (!saved) return;
    toast(automation ? 'Saved' : 'Automation created');
    // Whoever has left already isn't taken anywhere.
    if (isInFront.current) onDone(automation ? undefined : saved.id);
  }

  const { bottom } = useSafeAreaInsets();
  return (
    <ScrollPage
      header={(scrolled) => (
        <>
          <ScreenHeader
            title={automation ? verbatim(automation.name) : 'New automation'}
            scrolled={scrolled}
            fallback="/automations"
            right={<Button size="sm" title="Save" lack={lack} busy={isSaving} onPress={() => void save()} />}
          />
          <View style={styles.newer}>
            <NewerInForm newer={automation && newer && newerText(newer, automation)} />
          </View>
        </>
      )}
      style={[styles.page, { paddingBottom: bottom + space(12) }]}
    >
      {automation ? <StatusBlock automation={automation} /> : null}
      <SectionTitle>Name</SectionTitle>
      <View style={styles.field}>
        <Field
          aria-label="Name"
          placeholder="Morning brief"
          autoCapitalize="sentences"
          maxLength={120}
          editable={!isBeingMade}
          value={form.name}
          onChangeText={(name) => change({ name })}
        />
      </View>
      {begun.isRunSpec ? (
        <Text style={styles.note}>A team run Ruvo starts with its saved goal and helpers.</Text>
      ) : (
        <>
          <SectionTitle>What happens</SectionTitle>
          <View style={[styles.choices, styles.field]}>
            <Chips
              label="What happens"
              value={form.kind}
              options={KINDS}
              onChange={(kind) => change({ kind })}
            />
            {form.kind === 'reminder' ? (
              <Field
                key="text"
                placeholder="Reminder text"
                autoCapitalize="sentences"
                autoCorrect
                maxLength={1000}
                editable={!isBeingMade}
                value={form.text}
                onChangeText={(text) => change({ text })}
              />
            ) : (
              <Field
                key="prompt"
                placeholder="What should Ruvo do each time?"
                multiline
                autoCapitalize="sentences"
                autoCorrect
                maxLength={20_000}
                editable={!isBeingMade}
                value={form.prompt}
                onChangeText={(prompt) => change({ prompt })}
              />
            )}
          </View>
          {ONLY_ON_PHONES && form.kind === 'reminder' && form.deliver === 'app' ? (
            <Text style={styles.note}>{ONLY_ON_PHONES}</Text>
          ) : null}
        </>
      )}
      <WhenSection
        id={automation?.id ?? 'draft'}
        form={form.when}
        trigger={trigger}
        triggerText={automation ? verbatim(automation.triggerText) : 'Custom trigger'}
        onChange={(when) => change({ when: { ...form.when, ...when } })}
      />
      {trigger && (isTimeTrigger(trigger.type) || trigger.type === 'calendar_relative') ? (
        <>
          <SectionTitle>Missed runs</SectionTitle>
          <Chips
            label="Missed runs"
            value={missedOf(form.catchUp)}
            options={MISSED}
            onChange={(value) => change({ catchUp: value === 'on' })}
          />
          <Text style={styles.note}>If Ruvo couldn't run it at the planned time</Text>
        </>
      ) : null}
      <SectionTitle>Where results go</SectionTitle>
      <Chips
        label="Where results go"
        value={form.deliver}
        options={DELIVERIES}
        onChange={(deliver) => change({ deliver })}
      />
      <SectionTitle>Options</SectionTitle>
      <Card>
        <SwitchRow
          icon="calendar-outline"
          title="Show on calendar"
          value={form.showOnCalendar}
          onValueChange={(showOnCalendar) => change({ showOnCalendar })}
        />
        <Row
          icon="repeat-outline"
          title="Stop after"
          subtitle={lastOf(form.maxRuns)}
          pill={
            <Stepper
              label="Stop after"
              valueText={verbatim(form.maxRuns ?? '∞')}
              onStep={(step) => change({ maxRuns: Math.max(0, (form.maxRuns ?? 0) + step) || null })}
            />
          }
        />
      </Card>
      {automation ? (
        <>
          <Actions
            automation={automation}
            isChanged={written.isChanged}
            onSave={async () => {
              // Run now can be pressed while the form lacks something, unlike a save from the
              // header, which gets the lack itself. So the reason is told here.
              if (lack) toast(lack, 'alert-circle');
              // False stops the run in Actions. With something lacking, send() isn't even called.
              return !lack && (await send()) !== null;
            }}
            onGone={() => {
              // Dropped before leaving, so that no question about unsaved changes comes up for an
              // automation that was just deleted.
              written.discard();
              onDone();
            }}
          />
          <History automation={automation} />
        </>
      ) : null}
    </ScrollPage>
  );
}

/** What the automation says elsewhere, of the parts that would be replaced. */
function newerText(newer: Partial<AutomationForm>, automation: Automation): string {
  // Only the fields that would be replaced are set, and the others are undefined. So catchUp,
  // showOnCalendar and maxRuns are compared with undefined: false and null are values to be told
  // as well.
  const { name, kind, text, prompt, when, catchUp, deliver, showOnCalendar, maxRuns } = newer;
  // Finds the labels of the choices. Without its check for undefined, a missing catchUp would
  // count as 'off' and wrongly add 'Skip them'.
  const chosen = [
    KINDS.find(({ value }) => value === kind),
    MISSED.find(({ value }) => catchUp !== undefined && value === missedOf(catchUp)),
    DELIVERIES.find(({ value }) => value === deliver),
  ].map((choice) => choice && textOf(choice.label));
  // The text for when comes from the automation itself, since newer.when holds form fields and not
  // a sentence. A maxRuns of null is told as 'Never'.
  return joined(
    name,
    when && whenText(automation),
    text,
    prompt,
    ...chosen,
    showOnCalendar !== undefined && textOf(showOnCalendar ? 'Show on calendar' : 'Hide from calendar'),
    maxRuns !== undefined && named(textOf('Stop after'), textOf(lastOf(maxRuns))),
  );
}

const styles = themed(() =>
  StyleSheet.create({
    page: { paddingTop: space(2) },
    choices: { gap: space(3) },
    // What follows keeps its own distance.
    field: { marginBottom: -space(3) },
    newer: { paddingHorizontal: space(4) },
    note: { ...type.small, marginTop: space(3), paddingHorizontal: space(4) },
  }),
);
