import { router } from 'expo-router';
import { type ComponentType, useEffect, useState } from 'react';
import { useScreenFocused } from '#/design/motion/ScreenFocus';
import { clock } from '#/platform/clock';
import { useWork } from './work-store';

/** A screen of an organization. It begins anew in another one, and who belongs to none is led to the way in. */
export const membersOnly = (Screen: ComponentType) =>
  function MembersOnly() {
    const name = useWork(({ org }) => (org === null ? null : org?.org.name));
    const [latest, setLatest] = useState({ name, count: 0 });
    // Only who comes from another one sees something new: at first, nobody may know yet.
    if (name && name !== latest.name) setLatest({ name, count: latest.count + (latest.name ? 1 : 0) });
    const mustLeave = useScreenFocused() && name === null;
    useEffect(() => {
      // A browser that is just coming back to it would lose its way.
      if (mustLeave) return clock.after(0, () => router.dismissTo('/work'));
    }, [mustLeave]);
    return name === null ? null : <Screen key={latest.count} />;
  };
