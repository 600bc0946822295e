/**
 * What one feature keeps about each account (or chat, or run): made when it is first asked for, gone with its
 * owner. So a feature needs no room in records that others define.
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
