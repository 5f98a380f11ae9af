/*
 * Runs the page of a child's forms in a browser against the test store, from the alert that a form
 * is due to the draft that gets written. The tests sign in first and put their records straight
 * into the store, while openChild adds the child and mounts the page. Disk errors are made by
 * letting a single store call reject, so that the next press or retry gets through. Results are
 * checked on the screen and in the stored forms.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { localDate } from '../../../base/dates.ts';
import { loadVrnhFormsDue } from '../../../data/records/vrnh-forms.ts';
import { getStore } from '../../../store/store.ts';
import { arriveAt } from '../../../testing/arrive.ts';
import { aBigAssessment, bigRunContent } from '../../../testing/assessment/big-assessments.ts';
import { aVrnhForm } from '../../../testing/assessment/vrnh-forms.ts';
import { aChild } from '../../../testing/club/club.ts';
import { daysAgo } from '../../../testing/days.ts';
import { mount } from '../../../testing/mount.tsx';
import { signInAs } from '../../../testing/sign-in.ts';
import { VrnhStudent } from './VrnhStudent.tsx';

// A spy left on the store would reach into the next test.
afterEach(() => void vi.restoreAllMocks());

const create = page.getByRole('button', { name: 'Create form' });

/**
 * The route must be in place before the page is mounted, because VrnhStudent takes the child's id
 * from the query. Records that the page should find on its first read go into the store before
 * this is called.
 */
async function openChild(): Promise<void> {
  await getStore().students.put(aChild({ created_at: `${daysAgo(90)}T12:00:00Z` }));
  await arriveAt('/vrnh', { student: 'child-1' });
  mount(<VrnhStudent />);
}

test('the form that is due is made from the big assessment of its round, questions included', async () => {
  await signInAs('TEACHER');
  const midline = aBigAssessment('L3', 'MIDLINE');
  // Only the first question is wrong. With five questions that makes 4 right, or 80%, which is the
  // basis expected in the prefill below.
  const items = bigRunContent().form.orf.comprehension_questions.map(({ q_id }, i) => ({
    q_id,
    asked: true,
    is_correct: i > 0,
    response_lang: 'EN' as const,
  }));
  const comprehension = { asked: 5, correct: 4, items };
  await getStore().assessments.put({ ...midline, wave: { ...midline.wave!, comprehension } });
  // A finished form for the initial time point is what leaves PROGRESS as the one that is due.
  await getStore().vrnhForms.put(aVrnhForm({ status: 'FINAL' }));
  await openChild();

  await expect.element(page.getByTestId('vrnh-due')).toHaveTextContent(/^3-month assessment due$/);
  expect(await loadVrnhFormsDue('club-1')).toMatchObject([{ due: { form_type: 'PROGRESS' } }]);
  await expect
    .element(page.getByTestId('timepoint-INITIAL'))
    .toHaveTextContent('Final · 17 Jan 2026 · Ngozi');
  await expect
    .element(page.getByRole('option', { name: 'Initial (already started)' }))
    .toBeDisabled();
  await expect
    .element(page.getByLabelText('Fill in suggestions from'))
    .toHaveDisplayValue(/^Matching big assessment \(Midline big assessment · 17 Jan 2026 · L3/);

  // The second press must not make a second form. The list of drafts below is matched with its
  // length, so one draft too many would fail the test.
  await create.dblClick();
  await expect.poll(() => location.hash).toMatch(/^#\/vrnh\/form\?id=/);
  // The query for drafts leaves out the finished initial form that was stored at the start.
  expect(await getStore().vrnhForms.query({ status: 'DRAFT' })).toMatchObject([
    {
      form_type: 'PROGRESS',
      source_assessment_id: midline.assessment_id,
      profile_answers: { 1: 'Ada', 2: '8' },
      answers: { 1: 'Ada', 2: '8', 3: localDate(), 4: 'Ngozi', 5: 'Progress assessment' },
      prefill: {
        15: {
          value: 'Answers factual and simple inferential questions',
          basis: 'Questions: 4 of 5 right (80%), including an inference question',
        },
      },
    },
  ]);
});

test('no date, a day to come and a failed write each say so; then a form is made by hand', async () => {
  await signInAs('TEACHER');
  await getStore().assessments.put(aBigAssessment('L2'));
  await openChild();
  await expect.element(page.getByText('for clubs that work with the VRNH')).toBeVisible();
  // The rejection waits for the first write that is tried. The first two dates are turned down
  // before any write, so it is the third one that meets the disk error.
  vi.spyOn(getStore().vrnhForms, 'put').mockRejectedValueOnce(new Error('Disk error'));
  await page
    .getByLabelText('Fill in suggestions from')
    .selectOptions('Nothing — fill in everything by hand');
  // A negative count lies ahead: daysAgo(-1) is tomorrow, the first day that is refused.
  for (const [date, problem] of [
    ['', 'Choose the date of the assessment.'],
    [daysAgo(-1), 'cannot be after today'],
    [daysAgo(1), 'Disk error'],
  ] as const) {
    await page.getByLabelText('Date of assessment').fill(date);
    await create.click();
    await expect.element(page.getByRole('alert')).toHaveTextContent(problem);
  }
  // Nothing is filled in again: the date and the choice have outlived the failed write, and this
  // time the store accepts the form.
  await create.click();
  await expect.poll(() => location.hash).toMatch(/^#\/vrnh\/form\?id=/);
  const forms = await getStore().vrnhForms.list();
  // One form in all shows that the three failed presses left nothing behind. Made by hand, it has
  // no source and no suggestions.
  expect(forms.map(form => [form.source_assessment_id, form.prefill])).toEqual([[null, {}]]);
});

test('a form that another window has started meanwhile is not started twice', async () => {
  await signInAs('TEACHER');
  await openChild();
  await expect.element(create).toBeEnabled();
  // Written after the page has read its records, as another window would do it. The time point can
  // still be selected, so the refusal has to come from creating the form.
  await getStore().vrnhForms.put(aVrnhForm());
  await page.getByLabelText('Time point').selectOptions('Initial');
  await create.click();
  await expect.element(page.getByRole('alert')).toHaveTextContent('already started this form');
  expect(await getStore().vrnhForms.list()).toHaveLength(1);
});

test('two forms for one time point can both be opened, the one that counts first', async () => {
  await signInAs('TEACHER');
  // The finished form is stored second and yet must be listed first, so the order cannot come from
  // the order of writing.
  await getStore().vrnhForms.putMany([
    aVrnhForm({ vrnh_form_id: 'phone', assessor_name: 'Obi' }),
    aVrnhForm({ vrnh_form_id: 'laptop', status: 'FINAL' }),
  ]);
  await openChild();
  const initial = page.getByTestId('timepoint-INITIAL');
  await expect
    .element(initial)
    .toHaveTextContent(/Final · 17 Jan 2026 · Ngozi.* counts\..*Draft · 17 Jan 2026 · Obi/);
  const links = initial.getByRole('link', { name: 'Open' }).elements();
  expect(links.map(link => link.getAttribute('href'))).toEqual([
    '#/vrnh/form?id=laptop',
    '#/vrnh/form?id=phone',
  ]);
});

test('a failed read can be tried again; an admin who is no teacher starts no form', async () => {
  await signInAs('ADMIN');
  // Only the first query fails, so "Try again" reads the real store.
  vi.spyOn(getStore().vrnhForms, 'query').mockRejectedValueOnce(new Error('Disk error'));
  await openChild();
  await expect.element(page.getByText('Could not read this device: Disk error')).toBeVisible();
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect.element(page.getByTestId('timepoint-FINAL')).toHaveTextContent('Not started.');
  // Checked once the time points are there. Before that the button would be missing simply because
  // nothing had loaded.
  await expect.element(create).not.toBeInTheDocument();
});
