import { Icon, type IconName } from '../../ui/Icon.tsx';

const ICONS = new Map<string, IconName>([
  ['dashboard', 'home'],
  ['prep', 'calendar'],
  ['classes', 'classes'],
  ['students', 'students'],
  ['assessment', 'assess'],
  ['books', 'book'],
  ['home', 'house'],
  ['print', 'print'],
  ['phone', 'phone'],
  ['guide', 'help'],
  ['data', 'data'],
  ['settings', 'settings'],
]);

/** The drawing of a navigation group; an empty frame for a group without one. */
export function NavIcon({ group }: { group: string }) {
  return <Icon name={ICONS.get(group) ?? 'stop'} size={22} />;
}
