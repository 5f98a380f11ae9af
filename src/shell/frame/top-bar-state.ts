import type { ComponentChildren } from 'preact';
import { observable } from '../observable.ts';

/** The page's main action, at the end of the top bar; a button with `onclick`, a link with `href`. */
export interface TopBarStart {
  label: string;
  onclick?: () => void;
  href?: string;
  title?: string;
  disabled?: boolean;
  /** `open-big-screen` when absent. */
  testid?: string;
}

interface TopBarState {
  current: ComponentChildren;
  /** Controls that the line has no room for: they take a row of their own below the tabs. */
  row: ComponentChildren;
  start: TopBarStart | null;
}

/** What the page that is shown has put into the top bar. Pages write it through `TopBarSlot`. */
export const topBarState = observable<TopBarState>({
  current: null,
  row: null,
  start: null,
});
