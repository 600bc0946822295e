/**
 * Keeps the state of one feature for each account (or chat, or run). It is made when first asked for and disappears
 * with its owner. So features can remember things without adding fields to records that others define.
 */
export function ownState<Owner extends object, State>(make: (owner: Owner) => State) {
  const states = new WeakMap<Owner, State>();
  return (owner: Owner): State => {
    const known = states.get(owner);
    if (known !== undefined) return known;
    const state = make(owner);
    states.set(owner, state);
    return state;
  };
}
