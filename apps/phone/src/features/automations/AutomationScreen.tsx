/*
 * Routes between a blank or templated form for a new automation and the editor for a saved one. A
 * saved one is taken from the shared store; if it isn't there, the server is asked, and until a
 * row turns up the screen shows loading, failure with a retry, or that it is gone. When the server
 * has answered, a form may be carried over to the screen for a new automation.
 */
import { router } from 'expo-router';
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { goBack } from '#/design/headers/go-back';
import { ScreenHeader } from '#/design/headers/ScreenHeader';
import { useScreenFocused } from '#/design/motion/ScreenFocus';
import { toast } from '#/design/overlays/toast';
import { SkeletonRows } from '#/design/status/SkeletonRows';
import { Empty } from '#/design/surfaces/Empty';
import { NotLoaded } from '#/design/surfaces/NotLoaded';
import { space } from '#/design/theme';
import { useParams } from '#/features/shared/useParams';
import { automations } from '#/features/time/automations';
import { automationPath, newAutomationPath } from './automation-path';
import { Editor } from './editor/Editor';
import { takeToNew } from './editor/useAutomationForm';
import { templateFor } from './templates';

/** Makes an automation, or shows one and edits it. */
export function AutomationScreen() {
  const { id = 'new', template: key } = useParams<{ id?: string; template?: string }>();
  // Replaces the form for a new automation with the one just made, so that going back doesn't lead
  // to the form again.
  const done = (created?: string) => {
    if (created) router.replace(automationPath(created));
    else goBack('/automations');
  };
  // The key makes a new editor for another id or template; without it, React would keep the state
  // of the one before.
  if (id !== 'new') return <SavedAutomation key={id} id={id} onDone={done} />;
  return <Editor key={`new-${key ?? ''}`} automation={null} template={templateFor(key)} onDone={done} />;
}

interface SavedAutomationProps {
  id: string;
  onDone: () => void;
}

function SavedAutomation({ id, onDone }: SavedAutomationProps) {
  const automation = automations.useRow(id);
  const { isAnswered, hasFailed, retry } = useLooked(id, !automation);
  const isInFront = useScreenFocused();
  // A toast and a replace act on whatever is in front, so a screen that lies below another waits
  // its turn. The check of takeToNew comes last and runs only once the other two conditions hold.
  useEffect(() => {
    if (!isAnswered || !isInFront || !takeToNew(id)) return;
    toast('This was deleted elsewhere.', 'alert-circle');
    router.replace(newAutomationPath());
  }, [id, isAnswered, isInFront]);
  // A row that arrives later, by the lookup or otherwise, brings up the editor by itself, since
  // useRow follows the store.
  if (automation) return <Editor automation={automation} template={null} onDone={onDone} />;
  return (
    <View style={styles.screen}>
      <ScreenHeader title="Automation" fallback="/automations" />
      <View style={styles.page}>
        {hasFailed ? (
          <NotLoaded
            icon="cloud-offline-outline"
            title="This automation couldn't be loaded"
            onRetry={retry}
          />
        ) : null}
        {isAnswered ? <Empty icon="flash-outline" title="This automation is gone." /> : null}
        {!isAnswered && !hasFailed ? <SkeletonRows /> : null}
      </View>
    </View>
  );
}

/** Asks the server for an automation that the phone doesn't know. */
function useLooked(id: string, isWanted: boolean) {
  const [outcome, setOutcome] = useState<'answered' | 'failed' | null>(null);
  const [tries, setTries] = useState(0);
  // biome-ignore lint/correctness/useExhaustiveDependencies: each try asks anew.
  useEffect(() => {
    if (!isWanted) return;
    // Set by the cleanup when the id changes, the row turns up, a retry starts or the screen goes.
    // An answer to an earlier request then can't overwrite the outcome of a later one.
    let isLate = false;
    setOutcome(null);
    const settle = (outcome: 'answered' | 'failed') => () => !isLate && setOutcome(outcome);
    automations.reloadOne(id).then(settle('answered'), settle('failed'));
    return () => {
      isLate = true;
    };
  }, [id, isWanted, tries]);
  return {
    isAnswered: outcome === 'answered',
    hasFailed: outcome === 'failed',
    // The number itself is never shown. Its change reruns the effect, which clears the failure and
    // asks again.
    retry: () => setTries((tries) => tries + 1),
  };
}

const styles = StyleSheet.create({ screen: { flex: 1 }, page: { padding: space(4) } });
