// Whether the navigation drawer is open: joins the menu buttons to the drawer, which stands above all screens.
import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';

const drawer = createStore(() => false);
let isThere = false;
let isWanted = false;

/** Until there is a drawer, nothing opens: what it lies over would be out of reach for nothing. It opens as soon as it comes. */
export function openDrawer() {
  isWanted = true;
  drawer.setState(isThere);
}

export function closeDrawer() {
  isWanted = false;
  drawer.setState(false);
}

export const isDrawerOpen = drawer.getState;
export const useDrawerOpen = () => useStore(drawer);

/** Called by the drawer. Returns what tells that it is gone, maybe in a crash. */
export function drawerIsThere(): () => void {
  isThere = true;
  drawer.setState(isWanted);
  return () => {
    isThere = false;
    closeDrawer();
  };
}
