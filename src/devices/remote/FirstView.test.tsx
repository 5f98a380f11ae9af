/*
 * Checks which part of the first view is in the window after it mounts with the old way already
 * open.
 */
import { signal } from '@preact/signals';
import { expect, test } from 'vitest';
import { page } from 'vitest/browser';
import { mount } from '../../testing/mount.tsx';
import { FirstView } from './FirstView.tsx';

// Without a failure, the padding of one window height pushes the view out of sight, so the fold
// must be scrolled to.
test.each([
  { failure: null, inSight: 'remote-old-way' },
  { failure: 'Could not read the code', inSight: 'remote-failure' },
])('pairing again starts with $inSight in sight', async ({ failure, inSight }) => {
  mount(
    <div style={{ paddingTop: failure ? 0 : '100vh', paddingBottom: '200vh' }}>
      <FirstView
        isOldWayOpen={signal(true)}
        failure={failure}
        onCode={async () => null}
        onCancel={null}
      />
    </div>,
  );
  await expect.element(page.getByTestId(inSight)).toBeInViewport();
});
