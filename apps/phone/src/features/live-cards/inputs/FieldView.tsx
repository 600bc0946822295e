import type { FormField } from '@ruvo/protocol/live-cards/card-spec';
import { StyleSheet, View } from 'react-native';
import { Segmented } from '#/design/fields/Segmented';
import { Select } from '#/design/fields/Select';
import { Toggle } from '#/design/fields/Toggle';
import { styles as kit } from '#/design/styles';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { space } from '#/design/theme';
import { useCard } from '#/features/live-cards/card/card-scope';
import { look } from '#/features/live-cards/nodes/card-look';
import { lt } from '#/i18n/live-texts';
import { Choice } from './Choice';
import { fieldLabel } from './field-label';
import { InputNote, useInputError } from './InputNote';
import { Lockable } from './Lockable';
import { fitsSegments } from './segmented-for';
import { TypedField } from './TypedField';

/** One field of a form. */
export function FieldView({ f }: { f: FormField }) {
  switch (f.kind) {
    case 'toggle':
      return <ToggleField f={f} />;
    case 'select':
    case 'segmented':
      return fitsSegments(f.options ?? []) ? <SegmentedField f={f} /> : <SelectField f={f} />;
    case 'multiselect': {
      const { id, options = [], help } = f;
      return (
        <View style={styles.field}>
          <Choice
            n={{ type: 'choice', id, label: fieldLabel(f).verbatim, multi: true, options }}
            help={help}
          />
        </View>
      );
    }
    default:
      return <TypedField f={f} />;
  }
}

function ToggleField({ f: { id, label, help } }: { f: FormField }) {
  const { values, setValue, locked } = useCard();
  return (
    <View style={styles.field}>
      <View style={styles.toggle}>
        <Text aria-hidden style={[look.text, look.fill]}>
          {verbatim(label)}
        </Text>
        <Toggle
          label={verbatim(label)}
          hint={help ? verbatim(help) : undefined}
          value={values.get(id) === true}
          disabled={locked}
          onValueChange={(on) => setValue(id, on)}
        />
      </View>
      <InputNote inputId={id} help={help} />
    </View>
  );
}

/** The options of a field, as the design system takes them. */
const optionsOf = ({ options = [] }: FormField) =>
  options.map(({ id, label }) => ({ value: id, label: verbatim(label) }));

const chosenIn = (value: unknown) => (typeof value === 'string' ? value : null);

function SegmentedField({ f }: { f: FormField }) {
  const { values, setValue, locked } = useCard();
  const { id, help } = f;
  return (
    <View style={styles.field}>
      <Text aria-hidden style={kit.label}>
        {fieldLabel(f)}
      </Text>
      <Lockable locked={locked}>
        <Segmented
          label={fieldLabel(f)}
          value={chosenIn(values.get(id))}
          options={optionsOf(f)}
          onChange={(value) => locked || setValue(id, value)}
        />
      </Lockable>
      <InputNote inputId={id} help={help} />
    </View>
  );
}

function SelectField({ f }: { f: FormField }) {
  const { values, setValue, locked } = useCard();
  const { id, help } = f;
  return (
    <Select
      label={fieldLabel(f)}
      value={chosenIn(values.get(id))}
      options={optionsOf(f)}
      placeholder={verbatim(lt('choose'))}
      help={help ? verbatim(help) : undefined}
      error={useInputError(id)}
      disabled={locked}
      onChange={(value) => setValue(id, value)}
    />
  );
}

const styles = StyleSheet.create({
  field: { marginBottom: space(3) },
  toggle: { flexDirection: 'row', alignItems: 'center', gap: space(3), minHeight: 28 },
});
