// Whether the navigation drawer is open: joins the menu buttons to the drawer, which stands above all screens.
import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';

const drawer = createStore(() => false);
let isThere = false;

/** Without a drawer nothing opens: what it lies over would be out of reach for nothing. */
export const openDrawer = () => drawer.setState(isThere);
export const closeDrawer = () => drawer.setState(false);
export const isDrawerOpen = drawer.getState;
export const useDrawerOpen = () => useStore(drawer);

/** Called by the drawer. Returns what tells that it is gone, maybe in a crash. */
export function drawerIsThere(): () => void {
  isThere = true;
  return () => {
    isThere = false;
    closeDrawer();
  };
}
