/*
 * Shows the pressable controls in their kinds, sizes and states. Most are fixed, with no handler,
 * to be looked at. Some respond, through small pieces of state that don't touch each other: a
 * filter, a switchable chip, a counter, a save that stays busy and buttons that vanish when
 * pressed.
 */
import { useState } from 'react';
import { Button } from '#/design/buttons/Button';
import { Chip } from '#/design/buttons/Chip';
import { FilterChip, FilterRow } from '#/design/buttons/FilterChip';
import { IconButton } from '#/design/buttons/IconButton';
import { Press } from '#/design/buttons/Press';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { colors, height, radius, space, type } from '#/design/theme';
import { Specimen } from '#/gallery/Specimen';

/**
 * Each kind gets a specimen of its own with six buttons: one for each size, then one with an icon,
 * one busy and one disabled. A kind added here is drawn in all six without further changes.
 */
const KINDS = ['primary', 'secondary', 'danger', 'ghost'] as const;
const SIZES = ['lg', 'md', 'sm'] as const;
/**
 * The names are the keys and also the values compared with the chosen filter, so each may occur
 * once.
 */
const FILTERS = ['All', 'Chats', 'Files', 'People', 'Places'];

export function Buttons() {
  // Must start as one of FILTERS, or no chip would be selected. Pressing the selected chip again
  // leaves it selected, as the name is set and not toggled.
  const [filter, setFilter] = useState('All');
  const [thinks, setThinks] = useState(false);
  // Raised through an updater function, so presses that come before the next render are all
  // counted; the number is shown in the text with the testID presses.
  const [presses, setPresses] = useState(0);
  // No timer ends the work: Save sets this to true and only the button beside it sets it back.
  // That keeps the busy state on screen for as long as it is needed.
  const [saving, setSaving] = useState(false);
  // A pressed button takes its own name out, so it unmounts during its own press. The updater
  // works on the newest list, so two quick presses don't bring a name back. Nothing refills the
  // list until the page is mounted again.
  const [left, setLeft] = useState(['First', 'Second', 'Third']);
  // The counts on the filter chips are index times three: 0 for All, 3 for Chats, up to 12 for
  // Places, which shows zero, one digit and two digits. The negative margin lets that row reach
  // past its parent's content by space(4) on both sides.
  return (
    <>
      {KINDS.map((kind) => (
        <Specimen key={kind} title={`Button, ${kind}`} across>
          {SIZES.map((size) => (
            <Button key={size} title={verbatim(`Size ${size}`)} kind={kind} size={size} />
          ))}
          <Button title={verbatim('With an icon')} icon="sparkles-outline" kind={kind} size="md" />
          <Button title={verbatim('Busy')} kind={kind} size="md" busy />
          <Button title={verbatim('Disabled')} kind={kind} size="md" disabled />
        </Specimen>
      ))}
      <Specimen title="Full width, long title">
        <Button title={verbatim('Connect the calendar that you share with your family and friends')} />
      </Specimen>
      <Specimen title="At work until the next one is pressed" across>
        <Button title={verbatim('Save')} size="md" busy={saving} onPress={() => setSaving(true)} />
        <Button title={verbatim('Saved')} kind="secondary" size="md" onPress={() => setSaving(false)} />
      </Specimen>
      <Specimen title="Gone once pressed" across>
        {left.map((name) => (
          <Button
            key={name}
            title={verbatim(name)}
            kind="secondary"
            size="md"
            onPress={() => setLeft((names) => names.filter((other) => other !== name))}
          />
        ))}
      </Specimen>
      <Specimen title="Icon buttons" across>
        <IconButton icon="add" label={verbatim('Add')} size={44} bg={colors.hover} />
        <IconButton icon="search" label={verbatim('Search')} />
        <IconButton icon="options-outline" label={verbatim('Options')} active />
        <IconButton icon="close" label={verbatim('Close')} size={32} />
        <IconButton icon="close" label={verbatim('Close, small')} size={height.sm} />
        <IconButton icon="trash-outline" label={verbatim('Delete')} disabled />
      </Specimen>
      <Specimen title="Chips" across>
        <Chip
          label={verbatim('Think longer')}
          icon="bulb-outline"
          on={thinks}
          onPress={() => setThinks(!thinks)}
        />
        <Chip label={verbatim('Auto')} caret />
        <Chip label={verbatim('Auto')} caret open />
        <Chip label={verbatim('No questions')} tone="warn" icon="flash-outline" />
        <Chip label={verbatim('Loading')} icon="cloud-outline" busy />
        <Chip icon="attach" accessibilityLabel={verbatim('Attach')} />
        <Chip label={verbatim('A long name that is cut')} maxWidth={96} />
      </Specimen>
      <Specimen title="Filters">
        <FilterRow style={{ marginHorizontal: -space(4) }}>
          {FILTERS.map((name, index) => (
            <FilterChip
              key={name}
              label={verbatim(name)}
              count={index * 3}
              selected={filter === name}
              onPress={() => setFilter(name)}
            />
          ))}
        </FilterRow>
      </Specimen>
      <Specimen title="Anything can be pressed">
        <Press
          testID="press"
          accessibilityLabel={verbatim('Count')}
          onPress={() => setPresses((count) => count + 1)}
          style={{ padding: space(4), borderRadius: radius.lg, backgroundColor: colors.accentSoft }}
        >
          <Text testID="presses" style={type.body}>
            {verbatim(`Pressed ${presses} times`)}
          </Text>
        </Press>
      </Specimen>
    </>
  );
}
