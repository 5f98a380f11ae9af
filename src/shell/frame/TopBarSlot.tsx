import type { ComponentChildren } from 'preact';
import { useLayoutEffect, useRef } from 'preact/hooks';
import { type TopBarStart, topBarState } from './top-bar-state.ts';

interface TopBarSlotProps {
  start?: TopBarStart | null;
  row?: ComponentChildren;
  children?: ComponentChildren;
}

/** Puts a page's own content and its start button into the top bar for as long as the page is shown. */
export function TopBarSlot({ start = null, row = null, children = null }: TopBarSlotProps) {
  const own = useRef({ start, row, children });

  useLayoutEffect(() => {
    own.current = { start, row, children };
    topBarState.current = children;
    topBarState.row = row;
    topBarState.start = start;
  });

  useLayoutEffect(
    () => () => {
      // The page shown next may have put its own there already.
      if (topBarState.current === own.current.children) topBarState.current = null;
      if (topBarState.row === own.current.row) topBarState.row = null;
      if (topBarState.start === own.current.start) topBarState.start = null;
    },
    [],
  );

  return null;
}
