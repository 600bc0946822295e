/*
 * Shows the work kit's parts together: headers, sections, cards, inputs, chips, avatars and texts.
 * Four pieces of local state make some of them react: the headers to a pretended scroll, the
 * inputs and the error to a question, two chips to a choice. Odd values are mixed in on purpose
 * places, such as an unknown tone and a blank name, to show what the parts make of them.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { ErrorText } from '#/design/text/ErrorText';
import { verbatim } from '#/design/text/verbatim';
import { space } from '#/design/theme';
import { Avatar } from '#/design/work-kit/Avatar';
import { Btn } from '#/design/work-kit/Btn';
import { Card } from '#/design/work-kit/Card';
import { CardHead } from '#/design/work-kit/CardHead';
import { Chip } from '#/design/work-kit/Chip';
import { Header } from '#/design/work-kit/Header';
import { Input } from '#/design/work-kit/Input';
import { LinkCard } from '#/design/work-kit/LinkCard';
import { LinkText } from '#/design/work-kit/LinkText';
import { openDoc } from '#/design/work-kit/open-doc';
import { Section } from '#/design/work-kit/Section';
import { T } from '#/design/work-kit/T';
import { Specimen } from '#/gallery/Specimen';

/**
 * For presses that need a handler but lead nowhere. The 'Shipping rules' link doesn't use it and
 * calls openDoc.
 */
const open = () => {};
/**
 * The cast gets a tone past the type checker that Chip's type doesn't list, so the page shows how
 * Chip draws a value it doesn't know. The label is the tone itself, so that chip reads 'unheard
 * of'.
 */
const TONES = ['ok', 'warn', 'bad', 'accent', 'dim', 'unheard of' as 'dim'] as const;
/**
 * The const assertion keeps these as literal names, so T can check each kind. Each is also the key
 * and part of the text shown.
 */
const KINDS = ['title', 'heading', 'body', 'small', 'faint'] as const;

export function WorkKit() {
  // Holds the name of the chosen chip, so 'All' and 'Mine' exclude each other. At the start 'All'
  // gets 'accent' and 'Mine' gets 'dim'; pressing 'Mine' swaps the two. Pressing the chosen one
  // again changes nothing.
  const [scope, setScope] = useState('All');
  // Flipped by the button and not by scrolling, so both looks of a header can be compared at rest.
  // The third header doesn't get it and stays the same.
  const [scrolled, setScrolled] = useState(false);
  // Shared by both inputs, so what is typed in one appears in the other.
  const [question, setQuestion] = useState('');
  // Set by the first press on 'Ask' and never cleared. The error needs this and an empty question:
  // pressing 'Ask' with nothing typed shows it, one typed letter hides it, and deleting that
  // letter brings it back without another press.
  const [asked, setAsked] = useState(false);
  return (
    <>
      <Specimen title="Headers" bare>
        <Header title={verbatim('Work')} scrolled={scrolled} />
        <Header title={verbatim('Approvals')} back scrolled={scrolled} />
        <Header title={verbatim('Store change')} back largeTitle={false} />
        <Btn
          title={verbatim(scrolled ? 'Scroll back up' : 'Scroll down')}
          kind="secondary"
          small
          onPress={() => setScrolled(!scrolled)}
        />
      </Specimen>
      <Specimen title="A section" bare>
        <Section
          title={verbatim('Waiting for you')}
          right={<LinkText onPress={open}>{verbatim('See all')}</LinkText>}
        >
          <View style={{ gap: space(2) }}>
            <Card onPress={open} label={verbatim('Refund order 1042. Iris Park asks for € 64.00. Today')}>
              <CardHead
                leading={<Avatar name="Iris Park" />}
                title={verbatim('Refund order 1042')}
                subtitle={verbatim('Iris Park asks for € 64.00')}
                right={<Chip tone="warn" label={verbatim('Today')} />}
              />
            </Card>
            <LinkCard
              icon="storefront-outline"
              title={verbatim('Atelier Norte')}
              subtitle={verbatim('Connected, 3 changes this week')}
              onPress={open}
            />
          </View>
        </Section>
      </Specimen>
      <Specimen title="Asking the company">
        <Input
          label={verbatim('Question')}
          placeholder={verbatim('What do we pay for shipping?')}
          value={question}
          onChangeText={setQuestion}
        />
        <Input
          aria-label={verbatim('Question')}
          placeholder={verbatim('Ask anything')}
          value={question}
          onChangeText={setQuestion}
          trailing={<Btn title={verbatim('Ask')} onPress={() => setAsked(true)} />}
        />
        <ErrorText>{asked && !question ? verbatim('Write a question first.') : null}</ErrorText>
        <View style={{ flexDirection: 'row' }}>
          <LinkText onPress={() => openDoc('https://example.com/shipping')}>
            {verbatim('Shipping rules')}
          </LinkText>
        </View>
      </Specimen>
      <Specimen title="Chips" across>
        {TONES.map((tone) => (
          <Chip key={tone} tone={tone} label={verbatim(tone)} />
        ))}
        {['All', 'Mine'].map((name) => (
          <Chip
            key={name}
            tone={scope === name ? 'accent' : 'dim'}
            label={verbatim(name)}
            onPress={() => setScope(name)}
          />
        ))}
      </Specimen>
      <Specimen title="Avatars" across>
        <Avatar name="ana de sousa" />
        <Avatar name="Ana" size={44} />
        <Avatar name="Store keeper" agent />
        <Avatar name="Store keeper" agent size={44} />
        <Avatar name=" " />
      </Specimen>
      <Specimen title="Texts">
        {KINDS.map((kind) => (
          <T key={kind} kind={kind}>
            {verbatim(`Kind ${kind}`)}
          </T>
        ))}
      </Specimen>
    </>
  );
}
