// Marks let the instances of the app on this device see what the others are doing. An instance loses its marks when it
// ends, even by a crash. A phone runs a single instance.

const own = new Set<{ mark: string }>();

export function hold(mark: string): () => void {
  const holding = { mark };
  own.add(holding);
  return () => void own.delete(holding);
}

export const heldMarks = async (): Promise<ReadonlySet<string>> => new Set([...own].map(({ mark }) => mark));
