/*
 * Shows a row of chips for the suggestions of a scan, and marks a chip as selected while the draft
 * ends with its prompt. A press only reports the prompt through onPropose; the mark comes from the
 * draft's text, so it goes away once something is typed behind the prompt.
 */
import { useCallback } from 'react';
import { FilterChip, FilterRow } from '#/design/buttons/FilterChip';
import { space } from '#/design/theme';
import { useDraftCheck } from '#/state/outbox/drafts';
import type { ScanSuggestion } from '#/state/scan-draft';

interface ScanSuggestionsProps {
  suggestions: ScanSuggestion[];
  draftKey: string;
  onPropose: (prompt: string) => void;
}

/** What Ruvo could do with what was scanned. */
export const ScanSuggestions = ({ suggestions, ...rest }: ScanSuggestionsProps) => (
  <FilterRow style={{ marginHorizontal: -space(3) }}>
    {suggestions.map((suggestion) => (
      <Suggestion key={suggestion.id} suggestion={suggestion} {...rest} />
    ))}
  </FilterRow>
);

interface SuggestionProps extends Omit<ScanSuggestionsProps, 'suggestions'> {
  suggestion: ScanSuggestion;
}

/**
 * A component of its own, because useDraftCheck is a hook and can't be called in a map over a list
 * whose length may change.
 */
function Suggestion({ suggestion: { label, prompt }, draftKey, onPropose }: SuggestionProps) {
  // Looks at the end only, as a prompt is added below what was written.
  const isAsked = useCallback((text: string) => text.endsWith(prompt), [prompt]);
  return (
    <FilterChip label={label} selected={useDraftCheck(draftKey, isAsked)} onPress={() => onPropose(prompt)} />
  );
}
