interface TodayListProps {
  /** Shows an event in the calendar. */
  onOpenEvent?: (id: string) => void;
}

/** Keeps the place of the day's todos. */
export const TodayList = (_props: TodayListProps) => null;
