import { deleteDB } from 'idb';
import { beforeEach } from 'vitest';
import { getStore } from '../store/store.ts';
import { forgetLastPress, takeDoublePressesAsOne } from '../ui/buttons/double-press.ts';
import '../ui/styles.css';
import { arriveAt } from './arrive.ts';

takeDoublePressesAsOne();
// Nearly every test sets the device up: its PIN gets the cheapest check that the store allows.
Object.assign(getStore(), { calibrateKdf: async () => 0 });
// A test clicks faster than anybody reads, and means each click: only `dblClick()` is a double press.
addEventListener('mousedown', event => event.detail === 1 && forgetLastPress(), { capture: true });

// Test files take turns in a few browsers, in no fixed order: none finds what another has stored.
localStorage.clear();
await Promise.all((await indexedDB.databases()).map(({ name }) => deleteDB(name!)));

// A move that the last test began must not end in this one: it would open the page anew.
beforeEach(() => arriveAt('/'));
