export type Values = Readonly<Record<string, string | number>>;

/** Replaces "{name}" by the value of that name. Values go in unchanged, even when they hold "$" or braces. */
export const fill = (template: string, values: Values) =>
  template.replace(/\{([A-Za-z0-9_]+)\}/g, (written, name: string) =>
    Object.hasOwn(values, name) ? String(values[name] ?? written) : written,
  );
