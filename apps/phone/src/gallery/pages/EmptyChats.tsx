/*
 * Previews the empty chat with its starter tiles for three different days. The chosen chip sets a
 * seed of 0, 3 or 6, and that seed both picks the starters and decides which special case joins
 * them: an extra question at 0, an overlong label at 3, the engine card at 6. Pressing a tile only
 * shows a toast.
 */
import type { Starter } from '@ruvo/protocol/starters/catalog';
import { pickStarters } from '@ruvo/protocol/starters/pick-starters';
import { useState } from 'react';
import { View } from 'react-native';
import { FilterChip, FilterRow } from '#/design/buttons/FilterChip';
import { toast } from '#/design/overlays/toast';
import { verbatim } from '#/design/text/verbatim';
import { space } from '#/design/theme';
import { EmptyChatHero } from '#/features/chat/empty/EmptyChatHero';
import { EngineCard } from '#/features/chat/empty/EngineChoice';
import { StarterGrid } from '#/features/chat/empty/StarterGrid';
import { inReadersWords } from '#/features/chat/empty/starter-answer';

/**
 * Everything but the seed is held constant, so differences between the days come from the seed
 * alone.
 */
const pick = (seed: number) =>
  inReadersWords(pickStarters({ connections: null, interests: [], role: null, recent: [], seed }));

/**
 * Takes the fourth place at seed 3, after the first three picks, so the grid does not grow because
 * of it.
 */
const LONG: Starter = {
  key: 'long',
  icon: 'calendar',
  action: 'prefill',
  label: 'Something that takes more words than there is room for on two lines of a tile',
  text: 'Remind me to ',
};

const question = {
  key: 'disk-space',
  glyph: 'laptop' as const,
  label: 'How much disk space is free on my Mac?',
  onPress: () => toast(verbatim('How much disk space?')),
};

/**
 * Stays pending for 1.5 seconds and then resolves with nothing, standing in for a choice that
 * takes time to save.
 */
const later = () => new Promise<void>((resolve) => setTimeout(resolve, 1500));

export function EmptyChats() {
  const [seed, setSeed] = useState(0);
  return (
    <View style={{ flex: 1, gap: space(2) }}>
      <FilterRow>
        {['Today', 'In three days', 'In six days'].map((name, index) => (
          <FilterChip
            key={name}
            label={verbatim(name)}
            selected={seed === 3 * index}
            onPress={() => setSeed(3 * index)}
          />
        ))}
      </FilterRow>
      <EmptyChatHero>
        <StarterGrid
          starters={seed === 3 ? [...pick(seed).slice(0, 3), LONG] : pick(seed)}
          extra={seed === 0 ? [question] : []}
          onStarter={({ text }) => toast(verbatim(text))}
        />
      </EmptyChatHero>
      {seed === 6 ? (
        <View style={{ padding: space(4) }}>
          <EngineCard onChoose={later} />
        </View>
      ) : null}
    </View>
  );
}
