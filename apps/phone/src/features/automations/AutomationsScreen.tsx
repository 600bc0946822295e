/*
 * Lists the automations by kind and state, with templates above them and a way to add one. The
 * rows come from the shared store, which is reloaded when the screen opens; the screen itself
 * holds just the chosen tab and state and the rows switched here. The function listed joins the
 * two, so that a row which was just paused stays where it was until another choice is made or the
 * screen is no longer in front.
 */
import { isScheduled, needsAttention } from '@ruvo/client/time/automation-views';
import type { Automation } from '@ruvo/protocol/time/automations';
import { router } from 'expo-router';
import { useEffect, useMemo, useState } from 'react';
import { StyleSheet } from 'react-native';
import { Button } from '#/design/buttons/Button';
import { FilterChip, FilterRow } from '#/design/buttons/FilterChip';
import { IconButton } from '#/design/buttons/IconButton';
import { Segmented } from '#/design/fields/Segmented';
import { TitledPage } from '#/design/headers/TitledPage';
import { useScreenFocused } from '#/design/motion/ScreenFocus';
import { Stagger } from '#/design/motion/Stagger';
import { SkeletonRows } from '#/design/status/SkeletonRows';
import { Empty } from '#/design/surfaces/Empty';
import { NotLoaded } from '#/design/surfaces/NotLoaded';
import { space } from '#/design/theme';
import { automations } from '#/features/time/automations';
import { AutomationRow } from './AutomationRow';
import { automationPath, newAutomationPath } from './automation-path';
import { TemplateStrip } from './TemplateStrip';

type Tab = 'scheduled' | 'events';

const tabs = () =>
  [
    { value: 'scheduled', label: 'Scheduled¦tasks' },
    { value: 'events', label: 'When something happens' },
  ] as const;

const STATES = [
  { value: 'active', label: 'Active' },
  { value: 'paused', label: 'Paused' },
  { value: 'done', label: 'Finished' },
] as const;
/**
 * Taken from STATES, so a new chip widens the type too. An automation can also be in error, which
 * has no chip: listed counts it as active.
 */
type State = (typeof STATES)[number]['value'];

interface View {
  tab: Tab;
  state: State;
  /** Those that were paused or resumed in this view, as they were before: another one would come under the finger otherwise. */
  switched: ReadonlyMap<string, Automation>;
}

const add = () => router.navigate(newAutomationPath());

/** What the assistant does by itself. */
export function AutomationsScreen() {
  // The placeholders below depend on the filtered list, not on rows. As long as something is
  // shown, a failed reload leaves it standing, and once a load has succeeded an empty list says
  // so, even if a later reload fails.
  const { rows, isLoaded, failure } = automations.use((state) => state);
  // In onSwitch the older entries come last in the new Map, and for the same id the last one wins.
  // One that is paused and then resumed here is still remembered as it was before the first
  // switch.
  const [view, setView] = useState<View>({ tab: 'scheduled', state: 'active', switched: new Map() });
  const { tab, state, switched } = view;
  // Another tab or state is a new view, so the remembered rows are let go: one paused under Active
  // then leaves that list and is found under Paused.
  const choose = (choice: Partial<View>) => setView((view) => ({ ...view, ...choice, switched: new Map() }));
  const shown = useMemo(() => listed(rows, view), [rows, view]);
  const isInFront = useScreenFocused();
  // Once the screen isn't in front, no finger is on the list, and the rows can move to where they
  // now belong.
  useEffect(() => {
    if (!isInFront) setView((view) => ({ ...view, switched: new Map() }));
  }, [isInFront]);
  // React takes what an effect returns for its cleanup, so void drops the result of reload.
  useEffect(() => void automations.reload(), []);
  return (
    <TitledPage
      title="Automations"
      lead="Tasks Ruvo runs for you, on a schedule or when something happens."
      fallback="/"
      right={<IconButton icon="add" label="New automation" iconSize={24} onPress={add} />}
      onRefresh={automations.reload}
      style={styles.page}
    >
      <TemplateStrip />
      <Segmented label="Show" value={tab} options={tabs()} onChange={(tab) => choose({ tab })} />
      <FilterRow style={styles.edge}>
        {STATES.map(({ value, label }) => (
          <FilterChip
            key={value}
            label={label}
            selected={value === state}
            onPress={() => choose({ state: value })}
          />
        ))}
      </FilterRow>
      {shown.map((automation, index) => (
        <Stagger key={automation.id} i={index}>
          <AutomationRow
            automation={automation}
            onOpen={() => router.navigate(automationPath(automation.id))}
            onSwitch={() =>
              setView({ ...view, switched: new Map([[automation.id, automation], ...switched]) })
            }
          />
        </Stagger>
      ))}
      {shown.length === 0 && !isLoaded && !failure ? <SkeletonRows n={3} /> : null}
      {shown.length === 0 && !isLoaded && failure ? (
        <NotLoaded
          icon="cloud-offline-outline"
          title="Your automations couldn't be loaded"
          onRetry={() => void automations.reload()}
        />
      ) : null}
      {shown.length === 0 && isLoaded ? (
        <Empty
          icon="flash-outline"
          title={state === 'active' ? 'No automations yet' : 'Nothing here'}
          body={'Ask Ruvo in chat ("every weekday at 8, summarise my inbox") or start from a template.'}
          action={<Button icon="add" title="New automation" onPress={add} />}
        />
      ) : null}
    </TitledPage>
  );
}

/** Those that need somebody come first, then those that run next. */
function listed(rows: ReadonlyMap<string, Automation>, { tab, state, switched }: View): Automation[] {
  // Without a next run, '9' stands in for the time. Compared as text it comes after a date that
  // begins with its year, such as 2031, so these go last.
  const byTime = ({ nextRunAt }: Automation) => nextRunAt ?? '9';
  // Filters and sorts by the remembered state, but hands back the current row. One paused under
  // Active still passes as active and keeps its place, while its toggle already shows it off. The
  // walk goes over rows, so a deleted automation disappears even if it was remembered. In the
  // sort, each comparison counts only when the one before gives 0: attention, then time, then
  // name.
  return [...rows.values()]
    .map((automation) => switched.get(automation.id) ?? automation)
    .filter((automation) => isScheduled(automation) === (tab === 'scheduled'))
    .filter((automation) => (automation.state === 'error' ? 'active' : automation.state) === state)
    .sort(
      (a, b) =>
        Number(needsAttention(b)) - Number(needsAttention(a)) ||
        byTime(a).localeCompare(byTime(b)) ||
        a.name.localeCompare(b.name),
    )
    .map((automation) => rows.get(automation.id) ?? automation);
}

const styles = StyleSheet.create({
  page: { gap: space(3) },
  edge: { marginHorizontal: -space(4) },
});
