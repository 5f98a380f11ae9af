import { render } from 'preact';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { router } from '../../shell/routing/router.ts';
import { session } from '../../shell/session/session.ts';
import { useRecords } from '../../shell/use-records.ts';
import { getStore } from '../../store/store.ts';
import { arriveAt } from '../../testing/arrive.ts';
import { aChild } from '../../testing/club/club.ts';
import { heldPromise } from '../../testing/held-promise.ts';
import { mount } from '../../testing/mount.tsx';
import { handOver, signInAs } from '../../testing/sign-in.ts';
import { AddChildPage } from './AddChildPage.tsx';

beforeEach(async () => {
  await signInAs('TEACHER');
  await getStore().students.put(aChild({ learner_code: 'ZLM-012' }));
});

afterEach(() => {
  vi.useRealTimers();
});

function NamesOnPage() {
  const { value } = useRecords(() => getStore().students.list(), []);
  return <p data-testid="names">{value?.map(child => child.display_name).join(', ')}</p>;
}

const submit = () => page.getByRole('button', { name: 'Add child' }).click();

async function fillIn(): Promise<void> {
  await page.getByLabelText('Name', { exact: true }).fill(' Ọbị ');
  await page.getByLabelText('Age').fill('7');
  await page.getByRole('checkbox').click();
  await page.getByLabelText('Consent form number').fill('F-13');
  await page.getByLabelText('Date on the consent form').fill('2026-01-17');
}

test('a child is added with the next code and its consent; its profile takes the place of the form', async () => {
  await arriveAt('/students');
  await arriveAt('/students/new');
  mount(<AddChildPage />);
  await expect.element(page.getByLabelText('Learner code')).toHaveValue('ZLM-013');
  await expect.element(page.getByLabelText('Name', { exact: true })).toHaveFocus();
  await fillIn();
  await submit();
  await expect.poll(() => router.query.get('added')).toBe('1');
  expect(router.path).toBe('/student');
  expect(await getStore().students.get(router.query.get('id')!)).toMatchObject({
    display_name: 'Ọbị',
    learner_code: 'ZLM-013',
    guardian_consent_ref: 'F-13 · 2026-01-17',
  });
  history.back();
  await expect.poll(() => router.path).toBe('/students');
});

test('whoever goes elsewhere while a slow device adds the child stays there, and finds the child', async () => {
  await arriveAt('/students/new');
  const form = mount(<AddChildPage />);
  await fillIn();
  const slowDisk = heldPromise();
  void getStore().inTurn(() => slowDisk.promise);
  await submit();
  await arriveAt('/classes');
  render(null, form);
  mount(<NamesOnPage />);
  await expect.element(page.getByTestId('names')).toHaveTextContent('Ada');
  slowDisk.resolve();
  await expect.element(page.getByTestId('names')).toHaveTextContent('Ọbị');
  expect(location.hash).toBe('#/classes');
});

test('a consent form from a day to come is refused, and the page says what day it takes for today', async () => {
  mount(<AddChildPage />);
  await expect.element(page.getByLabelText('Learner code')).toBeVisible();
  await fillIn();
  await page.getByLabelText('Date on the consent form').fill('2099-01-17');
  await submit();
  const reason = page.getByText(/cannot be in the future\. This (laptop|phone) says today is/);
  await expect.element(reason).toBeVisible();
  expect(await getStore().students.list()).toHaveLength(1);
});

test('a child who comes back after a season is found by name', async () => {
  const gone = { active: false, enrollment_status: 'ALUMNI', learner_code: 'ZLM-004' } as const;
  await getStore().students.put(aChild({ ...gone, student_id: 'obi', display_name: 'Obi A.' }));
  mount(<AddChildPage />);
  const known = page.getByTestId('known-child');
  await page.getByLabelText('Name', { exact: true }).fill('Ọbị');
  await expect.element(known).toHaveTextContent('Obi A. ZLM-004 is on the list already as alumni.');
  await expect.element(known.getByRole('link')).toHaveAttribute('href', '#/student?id=obi');
  await page.getByLabelText('Name', { exact: true }).fill('Ọbịora');
  await expect.element(known).not.toBeInTheDocument();
});

test('a child who was added by its first name is found when the family name is typed, too', async () => {
  await getStore().students.put(aChild({ student_id: 'somto', display_name: 'Somto' }));
  mount(<AddChildPage />);
  await page.getByLabelText('Name', { exact: true }).fill('Somto Mbah');
  await expect
    .element(page.getByTestId('known-child'))
    .toHaveTextContent(/^Somto .* is on the list already\. Is this the same child\?/);
  // As the page advises where this is another child.
  await page.getByLabelText('Name', { exact: true }).fill('Somto O.');
  await expect.element(page.getByTestId('known-child')).not.toBeInTheDocument();
});

test('what an adult writes beside a name stays off the big screen, and the form says so', async () => {
  mount(<AddChildPage />);
  const forOthers = page.getByTestId('name-for-others');
  await page.getByLabelText('Name', { exact: true }).fill('Chidi F1 (slow)');
  await expect
    .element(forOthers)
    .toHaveTextContent('The big screen and certificates say only “Chidi”.');
  await page.getByLabelText('Name', { exact: true }).fill('Chidi Okafor');
  await expect.element(forOthers).not.toBeInTheDocument();
});

test('every missing item is marked after the first try, and no longer once it is filled in', async () => {
  mount(<AddChildPage />);
  await submit();
  await expect.element(page.getByRole('alert')).toHaveTextContent('Fix the 5 items marked above.');
  await expect.element(page.getByLabelText('Name', { exact: true })).toHaveFocus();
  await fillIn();
  await expect.element(page.getByRole('alert')).not.toBeInTheDocument();
  expect(await getStore().students.list()).toHaveLength(1);
});

test('a code that another window gave away meanwhile is refused, and all that was typed stays', async () => {
  mount(<AddChildPage />);
  await fillIn();
  await getStore().students.put(aChild({ student_id: 'other', learner_code: 'zlm-013' }));
  await submit();
  await expect
    .element(page.getByText('Another child already has this code.').first())
    .toBeVisible();
  await expect.element(page.getByLabelText('Name', { exact: true })).toHaveValue(' Ọbị ');
  expect(await getStore().students.list()).toHaveLength(2);
});

test('a half-typed child gets another code when the next adult’s child has taken the first', async () => {
  const Page = () => (session.status === 'unlocked' ? <AddChildPage /> : <p>Locked</p>);
  mount(<Page />);
  await fillIn();
  const handBack = await handOver('TEACHER');
  await expect.element(page.getByLabelText('Name', { exact: true })).toHaveValue('');
  await getStore().students.put(aChild({ student_id: 'other', learner_code: 'ZLM-013' }));
  await handBack();
  await expect.element(page.getByLabelText('Name', { exact: true })).toHaveValue(' Ọbị ');
  await submit();
  await expect.poll(() => router.query.get('added')).toBe('1');
  const added = await getStore().students.get(router.query.get('id')!);
  expect(added).toMatchObject({ display_name: 'Ọbị', learner_code: 'ZLM-014' });
});

test('a failed save says why and can be tried again', async () => {
  mount(<AddChildPage />);
  await fillIn();
  const put = vi.spyOn(getStore().students, 'put').mockRejectedValueOnce(new Error('disk full'));
  await submit();
  await expect.element(page.getByRole('alert')).toHaveTextContent('Could not save: disk full');
  await submit();
  await expect.poll(() => put.mock.calls.length).toBe(2);
  await expect.poll(() => getStore().students.list()).toHaveLength(2);
});
