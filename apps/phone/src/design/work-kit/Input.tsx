import type { ComponentProps, ReactNode } from 'react';
import { View } from 'react-native';
import { Field } from '#/design/fields/Field';

/** A field with something beside it, such as the button that sends it. */
export const Input = ({ trailing, ...field }: ComponentProps<typeof Field> & { trailing?: ReactNode }) => (
  <View style={{ flexDirection: 'row', alignItems: 'flex-start', gap: 8 }}>
    {/* The margin takes back the distance that a field keeps below itself. */}
    <View style={{ flex: 1, marginBottom: -12 }}>
      <Field {...field} />
    </View>
    {trailing}
  </View>
);
