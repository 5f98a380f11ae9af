/*
 * Drives useKeptSignal and hasUnsavedInput through a real session in the browser. A small form is
 * shown only while the session is unlocked, so locking unmounts it just as the frame does with a
 * page. Kept input is filed by adult, address and name, which is why an adult is signed in and a
 * route opened before each test.
 */
import { render } from 'preact';
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { getStore } from '../../store/store.ts';
import { TEST_PIN } from '../../testing/memory-store.ts';
import { effectsDone, mount } from '../../testing/mount.tsx';
import { signInAs } from '../../testing/sign-in.ts';
import { openRoute } from '../routing/router.ts';
import { session } from './session.ts';
import { hasUnsavedInput, useKeptSignal } from './use-kept.ts';

const field = page.getByRole('textbox');

function Form() {
  const typed = useKeptSignal('name', '');
  return (
    <input
      value={typed.value}
      onInput={event => {
        typed.value = event.currentTarget.value;
      }}
    />
  );
}

/** As the frame does: the page goes while nobody is signed in. */
const Page = () => (session.status === 'unlocked' ? <Form /> : <p>Locked</p>);

/**
 * The order matters: the hook's cleanup stores the entry only if the session is still locked when
 * it runs. Unlocking before the effects have ended would lose the typed text.
 */
async function lockAndUnlock(teacherId: string): Promise<void> {
  await session.lock();
  await expect.element(page.getByText('Locked')).toBeVisible();
  // The page's effects end with the next frame, and no adult types a PIN that fast.
  await effectsDone();
  await session.unlock(teacherId, TEST_PIN);
}

beforeEach(async () => {
  await signInAs('LEAD_TEACHER', 'ADMIN');
  openRoute('/students/new');
});

test('what an adult typed outlasts a lock, and no other adult sees it', async () => {
  const ngozi = session.teacher!.teacher_id;
  const obi = await getStore().addTeacher(
    { display_name: 'Obi', seat: 'T2', roles: ['TEACHER'] },
    TEST_PIN,
  );
  mount(<Page />);
  await field.fill('Zikọra');
  // Obi's id gives another key, so his form begins empty while Ngozi's entry stays in the map.
  await lockAndUnlock(obi.teacher_id);
  await expect.element(field).toHaveValue('');
  await lockAndUnlock(ngozi);
  await expect.element(field).toHaveValue('Zikọra');
  // Once back it is a draft like any other.
  await field.fill('');
  // Coming back took the entry out of the map, so this lock stores the emptied field and not the
  // earlier text.
  await lockAndUnlock(ngozi);
  await expect.element(field).toHaveValue('');
});

test('who leaves the page drops what was typed there', async () => {
  const host = mount(<Page />);
  await field.fill('Zikọra');
  // Unmounted while unlocked: the cleanup returns before it stores anything.
  render(null, host);
  mount(<Page />);
  await expect.element(field).toHaveValue('');
});

// JSON.stringify turns a Set into {} whatever it holds. The hook spreads it first, so [] becomes
// ["child-1"] and the change is noticed.
test('ticked children hold up an update, as typed text does', async () => {
  function Ticks() {
    const ticked = useKeptSignal<ReadonlySet<string>>('ticked', new Set());
    return <button type="button" onClick={() => (ticked.value = new Set(['child-1']))} />;
  }
  mount(<Ticks />);
  // The entry counts as on the page only once its effect has run; without this wait the next check
  // would pass with nothing registered.
  await effectsDone();
  expect(hasUnsavedInput()).toBe(false);
  await page.getByRole('button').click();
  expect(hasUnsavedInput()).toBe(true);
});

test('an adult who has gone home holds up no update', async () => {
  mount(<Page />);
  await field.fill('Zikọra');
  await session.lock();
  await expect.element(page.getByText('Locked')).toBeVisible();
  await effectsDone();
  expect(hasUnsavedInput()).toBe(true);
  // The limit is 3,600,000 ms after the lock. Moving the clock 7,200,000 ms on puts the lock
  // outside it. Only Date is faked, so real timers go on running.
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 2 * 3_600_000 });
  onTestFinished(() => void vi.useRealTimers());
  expect(hasUnsavedInput()).toBe(false);
});
