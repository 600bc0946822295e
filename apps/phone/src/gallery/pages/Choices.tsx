/*
 * Shows segmented controls, switches and a stepper, each in a live form next to forms that can't
 * change. The live ones read a state value and write it back through their own callback. The fixed
 * ones get a constant value, so they look the same after a press.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { Segmented } from '#/design/fields/Segmented';
import { Stepper } from '#/design/fields/Stepper';
import { Toggle } from '#/design/fields/Toggle';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { type } from '#/design/theme';
import { Specimen } from '#/gallery/Specimen';

/**
 * The const assertion keeps 'day', 'week' and 'month' as literal types, matching the union that
 * the view state accepts; plain strings would be too wide for it.
 */
const VIEWS = [
  { value: 'day', label: verbatim('Day') },
  { value: 'week', label: verbatim('Week') },
  { value: 'month', label: verbatim('Month') },
] as const;

/**
 * Each entry shows another variation: an icon alone, an icon with a warning tone, and a disabled
 * segment without an icon.
 */
const MODES = [
  { value: 'ask', label: verbatim('Ask'), icon: 'hand-left-outline' },
  { value: 'auto', label: verbatim('Auto'), icon: 'flash-outline', tone: 'warn' },
  { value: 'never', label: verbatim('Never'), disabled: true },
] as const;

export function Choices() {
  // Two controls write this value. Choosing in "Nothing chosen" moves the segment of "View", while
  // its own value stays null.
  const [view, setView] = useState<'day' | 'week' | 'month'>('day');
  // Starts at 'auto', so the warning tone is visible without a press.
  const [mode, setMode] = useState<'ask' | 'auto' | 'never'>('auto');
  const [on, setOn] = useState(true);
  // The stepper adds its step to the latest value, so quick presses add up: from 8, a step of 1
  // gives 9, shown as "9:00".
  const [hour, setHour] = useState(8);
  return (
    <>
      <Specimen title="Segments">
        <Segmented label={verbatim('View')} value={view} options={VIEWS} onChange={setView} testID="view" />
        <Segmented label={verbatim('Mode')} value={mode} options={MODES} onChange={setMode} />
        <Segmented label={verbatim('Nothing chosen')} value={null} options={VIEWS} onChange={setView} />
      </Specimen>
      <Specimen title="Switch" across>
        <Toggle label={verbatim('Notifications')} value={on} onValueChange={setOn} testID="toggle" />
        <Toggle
          label={verbatim('Off')}
          value={false}
          onValueChange={() => {}}
          hint={verbatim('Stays off.')}
        />
        <Toggle label={verbatim('Disabled')} value onValueChange={() => {}} disabled />
      </Specimen>
      <Specimen title="Stepper">
        <View
          style={{ flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 12 }}
        >
          <Text style={[type.body, { flexShrink: 1 }]}>{verbatim('Wake up')}</Text>
          <Stepper
            label={verbatim('Wake up')}
            valueText={verbatim(`${hour}:00`)}
            onStep={(step) => setHour((now) => now + step)}
          />
        </View>
      </Specimen>
    </>
  );
}
