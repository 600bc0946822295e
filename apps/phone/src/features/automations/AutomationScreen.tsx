import { router, useLocalSearchParams } from 'expo-router';
import { useCallback, useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { goBack } from '#/design/headers/go-back';
import { ScreenHeader } from '#/design/headers/ScreenHeader';
import { SkeletonRows } from '#/design/status/SkeletonRows';
import { Empty } from '#/design/surfaces/Empty';
import { NotLoaded } from '#/design/surfaces/NotLoaded';
import { space } from '#/design/theme';
import { loadAutomation } from '#/features/time/time-loads';
import { automationOf, type TimeState } from '#/features/time/time-state';
import { useTime } from '#/features/time/time-store';
import { automationPath } from './automation-path';
import { Editor } from './editor/Editor';
import { templateFor } from './templates';

/** Makes an automation, or shows one and edits it. */
export function AutomationScreen() {
  const { id = 'new', template: key } = useLocalSearchParams<{ id?: string; template?: string }>();
  const done = (created?: string) => {
    if (created) router.replace(automationPath(created));
    else goBack('/automations');
  };
  if (id !== 'new') return <SavedAutomation key={id} id={id} onDone={done} />;
  return <Editor key={`new-${key ?? ''}`} automation={null} template={templateFor(key)} onDone={done} />;
}

interface SavedAutomationProps {
  id: string;
  onDone: () => void;
}

function SavedAutomation({ id, onDone }: SavedAutomationProps) {
  const automation = useTime(useCallback((state: TimeState) => automationOf(state, id), [id]));
  const { isAnswered, hasFailed, retry } = useLooked(id, !automation);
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
    let isLate = false;
    setOutcome(null);
    void loadAutomation(id).then((isAnswered) => {
      if (!isLate) setOutcome(isAnswered ? 'answered' : 'failed');
    });
    return () => {
      isLate = true;
    };
  }, [id, isWanted, tries]);
  return {
    isAnswered: outcome === 'answered',
    hasFailed: outcome === 'failed',
    retry: () => setTries((tries) => tries + 1),
  };
}

const styles = StyleSheet.create({ screen: { flex: 1 }, page: { padding: space(4) } });
