import { signal } from '@preact/signals';

/** Room for the rail beside the page. */
const query = matchMedia('(min-width: 75rem)');

const wide = signal(query.matches);
query.addEventListener('change', () => {
  wide.value = query.matches;
});

/** Whether the window is wide; components that ask follow its changes. */
export const isWideWindow = (): boolean => wide.value;
