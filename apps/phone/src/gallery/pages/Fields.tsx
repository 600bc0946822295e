/*
 * Shows text fields, a search field and a select in their various conditions: with help, with an
 * error, multiline, without a label and locked. Name, search and city are controlled by state
 * here, while the fields with a defaultValue keep their own text.
 */
import { useState } from 'react';
import { Field } from '#/design/fields/Field';
import { SearchField } from '#/design/fields/SearchField';
import { Select } from '#/design/fields/Select';
import { verbatim } from '#/design/text/verbatim';
import { Specimen } from '#/gallery/Specimen';

/**
 * Just one option carries a hint, so rows with and without one can be compared in the same list.
 */
const CITIES = [
  { value: 'lisbon', label: verbatim('Lisbon') },
  { value: 'kyoto', label: verbatim('Kyoto'), hint: verbatim('Two places left') },
  { value: 'oslo', label: verbatim('Oslo') },
];

export function Fields() {
  const [name, setName] = useState('');
  // Starts filled, so the search field is first seen with a query in it.
  const [query, setQuery] = useState('flights');
  // Undefined until an option is picked, which shows the select before any choice.
  const [city, setCity] = useState<string>();
  return (
    <>
      <Specimen title="Field">
        <Field
          label={verbatim('Name')}
          placeholder={verbatim('As on your passport')}
          help={verbatim('Only you see this.')}
          value={name}
          onChangeText={setName}
        />
        <Field
          label={verbatim('Email')}
          defaultValue="ada@example"
          error={verbatim('This address is not complete.')}
        />
        <Field label={verbatim('Notes')} placeholder={verbatim('Anything else?')} multiline />
        <Field placeholder={verbatim('Without a label')} />
        <Field label={verbatim('Locked')} defaultValue="Can't be changed" editable={false} />
      </Specimen>
      <Specimen title="Search">
        <SearchField value={query} onChangeText={setQuery} testID="search" />
      </Specimen>
      <Specimen title="Select">
        <Select
          label={verbatim('City')}
          value={city}
          options={CITIES}
          onChange={setCity}
          help={verbatim('Where the trip begins.')}
          testID="city"
        />
      </Specimen>
    </>
  );
}
