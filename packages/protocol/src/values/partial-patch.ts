import { z } from 'zod';

type WithoutDefault<Field extends z.core.SomeType> =
  Field extends z.ZodDefault<infer Inner>
    ? WithoutDefault<Inner>
    : Field extends z.ZodPrefault<infer Inner>
      ? WithoutDefault<Inner>
      : Field;

type PatchShape<Shape extends z.core.$ZodShape> = {
  [Key in keyof Shape]: z.ZodOptional<WithoutDefault<Shape[Key]>>;
};

/**
 * The record of a change: any subset of the fields, each with its own rules. `.partial()` won't do, since it
 * fills in defaults and so would reset whatever a change doesn't name.
 */
export function partialPatch<Shape extends z.core.$ZodShape>(
  record: z.ZodObject<Shape>,
): z.ZodObject<PatchShape<Shape>> {
  const fields = Object.entries(record.shape).map(([key, field]) => [key, z.optional(withoutDefault(field))]);
  return z.object(Object.fromEntries(fields) as PatchShape<Shape>);
}

function withoutDefault(field: z.core.$ZodType): z.core.$ZodType {
  if (field instanceof z.core.$ZodDefault || field instanceof z.core.$ZodPrefault) {
    return withoutDefault(field._zod.def.innerType);
  }
  // A default inside `.nullable()` or `.optional()` would be filled in as well.
  if (field instanceof z.core.$ZodNullable || field instanceof z.core.$ZodOptional) {
    const { def } = field._zod;
    return z.core.clone(field, { ...def, innerType: withoutDefault(def.innerType) });
  }
  return field;
}
