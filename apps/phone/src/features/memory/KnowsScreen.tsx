/*
 * Switches between the memory and the skills section. The chosen tab is kept state, and the same
 * switcher is handed to whichever section is drawn.
 */
import { View } from 'react-native';
import { Segmented } from '#/design/fields/Segmented';
import { useKeptState } from '#/design/kept-with-screen';
import { space } from '#/design/theme';
import { useParams } from '#/features/shared/useParams';
import { MemorySection } from './overview/MemorySection';
import { SkillsSection } from './skills/SkillsSection';

const TABS = [
  { value: 'memory', label: 'Memory' },
  { value: 'skills', label: 'Skills' },
] as const;

/** What the assistant remembers, and how it knows to do things. */
export function KnowsScreen() {
  const asked = useParams<{ tab?: string }>().tab;
  // Anything but "skills" in the route, even nothing, counts as memory.
  const [tab, setTab] = useKeptState<'memory' | 'skills'>('tab', asked === 'skills' ? 'skills' : 'memory');
  const tabs = (
    <View style={{ marginTop: space(4) }}>
      <Segmented acts label="What to show" value={tab} options={TABS} onChange={setTab} />
    </View>
  );
  // Only one section is mounted at a time, so a switch drops what the other holds in local state.
  return tab === 'skills' ? <SkillsSection tabs={tabs} /> : <MemorySection tabs={tabs} />;
}
