/** What one line says of a new todo: "Buy milk !high #Errands". */
interface TodoText {
  title: string;
  priority: 0 | 1 | 2 | 3;
  listName: string | null;
}

// Marks stand by themselves, between blanks. Japanese keyboards have wide ones.
const PRIORITIES = [
  [/(^|\s)[!！](?:high|urgent|p1|[!！]{2})(?=\s|$)/i, 3],
  [/(^|\s)[!！](?:medium|med|p2)(?=\s|$)/i, 2],
  [/(^|\s)[!！](?:low|p3)(?=\s|$)/i, 1],
] as const;
/** Marks are part of Hindi and Thai words, and joiners of Persian ones. */
const LIST = /(^|\s)[#＃]([\p{L}\p{M}\p{Nd}_\-\u200C\u200D]{1,60})(?=\s|$)/u;

/** A "#" before anything that `isList` doesn't know belongs to the title. */
export function parseTodoText(text: string, isList = (_name: string) => true): TodoText {
  let rest = text;
  let priority: TodoText['priority'] = 0;
  for (const [mark, level] of PRIORITIES) {
    const without = rest.replace(mark, ' ');
    if (without !== rest) priority = priority || level;
    rest = without;
  }
  const named = LIST.exec(rest)?.[2];
  const listName = named && isList(named) ? named : null;
  if (listName) rest = rest.replace(LIST, ' ');
  const title = rest.replace(/\s+/g, ' ').trim();
  return { title: title || text.trim(), priority, listName };
}

const MARKS = ['', '!low ', '!med ', '!high '] as const;

/** The line from which `parseTodoText` reads the same. */
export const writeTodoText = ({ title, priority, listName }: TodoText) =>
  `${MARKS[priority]}${title}${listName && LIST.test(`#${listName}`) ? ` #${listName}` : ''}`;
