// Marks tell every instance of the app on this device what one of them is doing. An instance that ends, however it
// ends, loses its marks. A phone runs a single instance.

const own = new Set<{ mark: string }>();

export function hold(mark: string): () => void {
  const holding = { mark };
  own.add(holding);
  return () => void own.delete(holding);
}

export const heldMarks = async (): Promise<ReadonlySet<string>> => new Set([...own].map(({ mark }) => mark));
