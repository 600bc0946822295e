interface Identified {
  id: string;
}

/**
 * Tells which of two records is newer: an event counts from when it came, an answer from when it was asked for. So no late
 * answer undoes what was saved, told of or removed meanwhile.
 */
export class Order {
  #last = 0;
  readonly #told = new Map<string, number>();

  next = () => ++this.#last;

  /** Something was just told of this record, be it that it's gone. */
  tell = (list: string, id: string) => void this.#told.set(`${list} ${id}`, this.next());

  isSince = (list: string, id: string, moment: number) => (this.#told.get(`${list} ${id}`) ?? 0) > moment;

  /** `isGone` says which records no longer exist when the answer lacks them. */
  merge<Row extends Identified>(
    list: string,
    known: readonly Row[],
    answer: readonly Row[],
    asked: number,
    isGone: (row: Row) => boolean = () => false,
  ): Row[] {
    const isNewer = ({ id }: Identified) => this.isSince(list, id, asked);
    const answered = new Set(answer.map(({ id }) => id));
    const others = known.filter((row) => !answered.has(row.id) && (isNewer(row) || !isGone(row)));
    const rows = answer.flatMap((row) => (isNewer(row) ? known.filter(({ id }) => id === row.id) : row));
    for (const row of answer) if (!isNewer(row)) this.#told.set(`${list} ${row.id}`, asked);
    return [...rows, ...others];
  }

  forget = () => this.#told.clear();
}
