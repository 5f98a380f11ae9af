import type { TodoAction } from '../../rules/dashboard/todo.ts';
import { mayOpenPath } from '../session/permissions.ts';
import { storedHelperAddress } from './helper-address.ts';

/** By which way the laptop's newer list comes onto this phone. An admin alone has no Sync tab. */
export function wayToNewerList(): TodoAction {
  return storedHelperAddress.read() && mayOpenPath('/teacher/sync')
    ? { label: 'Sync with the laptop', path: '/teacher/sync' }
    : { label: 'Import the children’s list', path: '/import' };
}
