interface Option {
  label: string;
}

const MOST_OPTIONS = 3;
const LONGEST_LABEL = 16;

/** Whether all options fit side by side. */
export const fitsSegments = (options: readonly Option[]) =>
  options.length <= MOST_OPTIONS && options.every(({ label }) => label.length <= LONGEST_LABEL);

/** Whether a choice is shown as segments rather than lines. */
export const segmentedFor = ({ multi, options }: { multi?: unknown; options: readonly Option[] }) =>
  !multi && fitsSegments(options);
