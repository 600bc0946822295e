export type Values = Readonly<Record<string, string | number>>;

/** Puts values where a text names them in braces. A value is put in as it is: money holds "$", names may hold braces. */
export const fill = (template: string, values: Values) =>
  template.replace(/\{([A-Za-z0-9_]+)\}/g, (written, name: string) =>
    Object.hasOwn(values, name) ? String(values[name] ?? written) : written,
  );
