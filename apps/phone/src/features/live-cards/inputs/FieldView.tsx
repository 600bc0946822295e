/*
 * Draws one field of a form with the control that suits its kind. The value and error are read
 * once by the field's id and passed down through the memoised switch, and each change goes back to
 * the card with setValue under the same id. Nothing is sent from here. Controls without a note or
 * lock of their own get InputNote and Lockable around them, while the others take help, error and
 * lock as props.
 */
import type { FormField } from '@ruvo/protocol/live-cards/card-spec';
import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { Segmented } from '#/design/fields/Segmented';
import { Select } from '#/design/fields/Select';
import { Toggle } from '#/design/fields/Toggle';
import { styles as kit } from '#/design/styles';
import { Text } from '#/design/text/Text';
import { verbatim } from '#/design/text/verbatim';
import { space } from '#/design/theme';
import { type CardInput, useCard, useInput } from '#/features/live-cards/card/card-scope';
import { look } from '#/features/live-cards/nodes/card-look';
import { lt } from '#/i18n/live-texts';
import { Choice } from './Choice';
import { fieldLabel } from './field-label';
import { InputNote, useErrorText } from './InputNote';
import { Lockable } from './Lockable';
import { fitsSegments } from './segmented-for';
import { TypedField } from './TypedField';

/** One field of a form. */
export const FieldView = ({ f }: { f: FormField }) => <Kind f={f} {...useInput(f.id)} />;

interface FieldProps extends CardInput {
  f: FormField;
}

/**
 * Memoised on the field, its value and its error, so a new render of the form alone doesn't redraw
 * a field for which these stayed the same.
 */
const Kind = memo((field: FieldProps) => {
  const { f } = field;
  switch (f.kind) {
    case 'toggle':
      return <ToggleField {...field} />;
    case 'select':
    case 'segmented':
      // The two kinds are not told apart: the options decide. Three options with labels of up to
      // 16 characters become segments, while a fourth option or a single label of 17 characters
      // makes it a select.
      return fitsSegments(f.options ?? []) ? <SegmentedField {...field} /> : <SelectField {...field} />;
    case 'multiselect': {
      // Choice reads the value and error by this id itself, so neither is passed on. It also wraps
      // its label itself, which is why it gets the bare text out of fieldLabel, star included.
      // Without an action, its picks are only stored.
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
      return <TypedField {...field} />;
  }
});

/**
 * Only true counts as on, so a field without a value shows as off and nothing is written until it
 * is switched. The drawn label is hidden from screen readers because the Toggle speaks it already.
 */
function ToggleField({ f: { id, label, help }, value, error }: FieldProps) {
  const { setValue, locked } = useCard();
  return (
    <View style={styles.field}>
      <View style={styles.toggle}>
        <Text aria-hidden style={[look.text, look.fill]}>
          {verbatim(label)}
        </Text>
        <Toggle
          label={verbatim(label)}
          hint={help ? verbatim(help) : undefined}
          value={value === true}
          disabled={locked}
          onValueChange={(on) => setValue(id, on)}
        />
      </View>
      <InputNote inputId={id} error={error} help={help} />
    </View>
  );
}

/** The options of a field, as the design system takes them. */
const optionsOf = ({ options = [] }: FormField) =>
  options.map(({ id, label }) => ({ value: id, label: verbatim(label) }));

/**
 * A missing value, or anything else that isn't a string, shows as nothing chosen.
 */
const chosenIn = (value: unknown) => (typeof value === 'string' ? value : null);

/**
 * Lockable stops touches and clicks only. The check in onChange also keeps a change that comes
 * another way, such as from a keyboard, from being stored while the card is locked.
 */
function SegmentedField({ f, value, error }: FieldProps) {
  const { setValue, locked } = useCard();
  const { id, help } = f;
  return (
    <View style={styles.field}>
      <Text aria-hidden style={kit.label}>
        {fieldLabel(f)}
      </Text>
      <Lockable locked={locked}>
        <Segmented
          label={fieldLabel(f)}
          value={chosenIn(value)}
          options={optionsOf(f)}
          onChange={(option) => locked || setValue(id, option)}
        />
      </Lockable>
      <InputNote inputId={id} error={error} help={help} />
    </View>
  );
}

/**
 * Select shows its own label, help, error and lock, so it needs no InputNote or Lockable. The
 * error text therefore comes straight from the hook.
 */
function SelectField({ f, value, error }: FieldProps) {
  const { setValue, locked } = useCard();
  const { id, help } = f;
  return (
    <Select
      label={fieldLabel(f)}
      value={chosenIn(value)}
      options={optionsOf(f)}
      placeholder={verbatim(lt('choose'))}
      help={help ? verbatim(help) : undefined}
      error={useErrorText(id, error)}
      disabled={locked}
      onChange={(option) => setValue(id, option)}
    />
  );
}

const styles = StyleSheet.create({
  field: { marginBottom: space(3) },
  toggle: { flexDirection: 'row', alignItems: 'center', gap: space(3), minHeight: 28 },
});
