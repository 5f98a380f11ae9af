import { afterEach, beforeEach } from 'vitest';
import { type Host, startHost } from './host.ts';

/** The application's host, with a line of its own for each test. */
export let host: Host;

beforeEach(async () => {
  host = await startHost();
});

afterEach(() => host.close());
