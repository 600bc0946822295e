import type { MemberRow } from '@ruvo/client/helper-teams/run-views';

/**
 * Rows that can be stopped keep their places, so that no finger stops another helper: whoever comes later stands below them.
 * `places` are the ids as they were shown last.
 */
export function keepPlaces(places: readonly string[], rows: readonly MemberRow[]): MemberRow[] {
  const placeOf = ({ member }: MemberRow) => {
    const place = places.indexOf(member.id);
    return place < 0 ? places.length : place;
  };
  // Phones know no `toSorted`.
  const placed = [...rows].sort((a, b) => placeOf(a) - placeOf(b));
  return placed.map((row, index) => {
    const above = placed[index - 1]?.member;
    const { parentId } = row.member;
    const isBelowParent = above?.id === parentId || (above?.parentId ?? null) === parentId;
    return row.indent === 1 && !isBelowParent ? { ...row, indent: 0 } : row;
  });
}
