/*
 * Stacks the fields of a form node in their order. Each FieldView reads and stores its own value,
 * so the form gathers and sends nothing itself.
 */
import type { NodeOf } from '@ruvo/protocol/live-cards/card-spec';
import { StyleSheet, View } from 'react-native';
import { space } from '#/design/theme';
import { FieldView } from './FieldView';

export const Form = ({ n: { fields } }: { n: NodeOf<'form'> }) => (
  <View style={styles.form}>
    {fields.map((field) => (
      <FieldView key={field.id} f={field} />
    ))}
  </View>
);

// Every field brings the room below it.
const styles = StyleSheet.create({ form: { marginBottom: -space(3) } });
