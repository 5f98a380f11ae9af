/**
 * For `onWheel` of a number field. With the focus, it would take the mouse wheel that scrolls the page on for another
 * number, just after the right one was typed.
 */
export const leaveOnWheel = ({ currentTarget }: { currentTarget: HTMLInputElement }): void =>
  currentTarget.blur();
