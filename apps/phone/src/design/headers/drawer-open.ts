// Whether the navigation drawer is open: joins the menu buttons to the drawer, which stands above all screens.
import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';

const drawer = createStore(() => false);

export const openDrawer = () => drawer.setState(true);
export const closeDrawer = () => drawer.setState(false);
export const isDrawerOpen = drawer.getState;
export const useDrawerOpen = () => useStore(drawer);
