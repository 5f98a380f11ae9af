/*
 * Drives the form page in a browser and compares what the fields show with what the store holds.
 * `openForm` signs an adult in, stores a child and a form, and mounts the page behind a small
 * gate. Its `stored` reads the record afresh, and its `changeElsewhere` writes past the page,
 * which does not know of it until a merge is announced or a save meets the new record. Locking,
 * leaving and failing writes are then played through to see which edits are stored, held or
 * dropped.
 */
import { afterEach, expect, onTestFinished, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { localDate } from '../../../base/dates.ts';
import { loadVrnhForm } from '../../../data/records/vrnh-forms.ts';
import type { StaffRole } from '../../../rules/model/club-constants.ts';
import type { VrnhFormRecord } from '../../../rules/model/vrnh-form-record.ts';
import { SaveFailureBanner } from '../../../shell/frame/SaveFailureBanner.tsx';
import { openRoute, router } from '../../../shell/routing/router.ts';
import { session } from '../../../shell/session/session.ts';
import { announceMerge } from '../../../shell/windows/merges.ts';
import { getStore } from '../../../store/store.ts';
import { arriveAt } from '../../../testing/arrive.ts';
import { aVrnhForm, FIRST_OPTIONS } from '../../../testing/assessment/vrnh-forms.ts';
import { aChild } from '../../../testing/club/club.ts';
import { TEST_PIN } from '../../../testing/memory-store.ts';
import { effectsDone, mount } from '../../../testing/mount.tsx';
import { signInAs } from '../../../testing/sign-in.ts';
import { VrnhForm } from './VrnhForm.tsx';

// A test that fails before its own `mockRestore` would otherwise leave `write` rejecting for the
// next one.
afterEach(() => void vi.restoreAllMocks());

/**
 * Without `exact`, a name also matches as a part of a longer one.
 */
const button = (name: string) => page.getByRole('button', { name, exact: true });
const radio = (name: string) => page.getByRole('radio', { name, exact: true });
const says = (text: string | RegExp) => expect.element(page.getByText(text)).toBeVisible();
/**
 * A locator looks its element up at each use, so these two stay good when the page is taken away
 * and mounted again.
 */
const comments = page.getByLabelText('24. Additional comments');
const reason = page.getByLabelText('Why are you changing a finished form?');

/** As the page gate does it: a lock or another address takes the page away. */
function Gate() {
  // When this turns false, `VrnhForm` is unmounted, and its edits must be stored or held. The
  // banner stands outside the condition, so it can be seen while the form is gone.
  const isShown = session.status === 'unlocked' && router.path === '/vrnh/form';
  return (
    <>
      <SaveFailureBanner />
      {isShown && <VrnhForm />}
    </>
  );
}

/**
 * Returns once the link with the child's name is visible, so the form and the child have been read
 * before a test touches a field.
 */
async function openForm(fields: Partial<VrnhFormRecord> = {}, role: StaffRole = 'TEACHER') {
  await signInAs(role);
  const store = getStore();
  const id = crypto.randomUUID();
  await store.students.put(aChild());
  await store.vrnhForms.put(aVrnhForm({ vrnh_form_id: id, ...fields }));
  await arriveAt('/vrnh/form', { id });
  mount(<Gate />);
  await expect.element(page.getByRole('link', { name: '← VRNH forms · Ada' })).toBeVisible();
  const stored = async () => (await store.vrnhForms.get(id))!;
  // Answers are merged by item, so `{ 24: 'Theirs' }` keeps the others. Another field, such as
  // `observations`, is replaced as a whole.
  const changeElsewhere = async (change: Partial<VrnhFormRecord>) => {
    const form = await stored();
    await store.vrnhForms.put({
      ...form,
      ...change,
      answers: { ...form.answers, ...change.answers },
    });
  };
  return { stored, changeElsewhere };
}

const addObi = () =>
  getStore().addTeacher({ display_name: 'Obi', seat: null, roles: ['TEACHER'] }, TEST_PIN);

/**
 * The default is taken at the call, while somebody is still signed in. Passing another teacher
 * hands the device over to that adult.
 */
async function lockAndUnlock({ teacher_id } = session.teacher!): Promise<void> {
  await session.lock();
  await expect.element(comments).not.toBeInTheDocument();
  // The page's effects end with the next frame, and no adult types a PIN that fast.
  await effectsDone();
  await session.unlock(teacher_id, TEST_PIN);
}

test('a draft follows the child’s corrected profile, but for what was typed into it', async () => {
  const profile_answers = { 1: 'Ada', 2: '8' };
  // Three corrections follow: one before anything is typed, one after the name was typed and
  // saved, and one after the form is finished.
  const { stored } = await openForm({ answers: FIRST_OPTIONS, profile_answers });
  const correct = async (display_name: string, age_years: number) => {
    await getStore().students.put(aChild({ display_name, age_years }));
    // The new profile is written behind the page, and the window's focus makes the page read
    // again.
    dispatchEvent(new Event('focus'));
  };
  const name = page.getByLabelText("1. Child's Full Name");
  await correct('Adaeze (slow)', 6);
  await expect.element(name).toHaveValue('Adaeze');
  await name.fill('Adaeze Okafor');
  await button('Save draft').click();
  await says('Draft saved.');

  // The name was typed by hand and stays "Adaeze Okafor", while the untouched age still follows
  // from 6 to 7.
  await correct('Ada Okafor', 7);
  await expect.element(page.getByLabelText('Age', { exact: true })).toHaveValue('7');
  await button('Finish form').click();
  await says('Form finished. You can print it now.');
  await correct('Ada', 9);
  // The age of 9 comes too late for a finished form. The loaded form is checked besides the stored
  // one, because a profile could also show through on reading.
  expect((await stored()).answers).toMatchObject({ 1: 'Adaeze Okafor', 2: '7' });
  expect((await loadVrnhForm((await stored()).vrnh_form_id))?.answers[2]).toBe('7');
});

test('suggestions must be taken or replaced before the form is finished; a change then needs a reason', async () => {
  // Takes items 7 and 12 out, so that their suggestions are still undecided.
  const { 7: _, 12: __, ...answers } = FIRST_OPTIONS;
  const prefill = {
    7: { value: 'Identifies some letter sounds', basis: 'Letter sounds: 5 of 10 right' },
    12: { value: 'Reads accurately but slowly', basis: 'Story: 1 error, not fluent' },
  };
  // No assessment has this id, so the line on the source must say that it is no longer on the
  // device.
  const { stored } = await openForm({ answers, prefill, source_assessment_id: 'gone' });
  await says(/an assessment that is no longer on this device/);
  await says('2 suggestions to check: items 7, 12.');
  await radio('Reads smoothly and accurately').click();
  await expect
    .element(page.getByTestId('suggestion-12'))
    .toHaveTextContent('Changed by the assessor');
  // Item 12 has an answer now, though not the suggested one, so 7 is the one item that still holds
  // the form back.
  await button('Finish form').click();
  await expect
    .element(page.getByTestId('vrnh-missing'))
    .toHaveTextContent(/finish again\.7\. .* \(check the suggestion\)$/);
  // A refused finish stores nothing, not even the answer to item 12 that was chosen before it.
  expect((await stored()).answers[12]).toBeUndefined();

  // The box of item 12 is decided and has lost its button, so this name finds the one of item 7.
  await button('Use suggestion').click();
  await expect.element(page.getByTestId('suggestion-7')).toHaveAttribute('data-state', 'confirmed');
  await expect.element(radio('Identifies some letter sounds')).toHaveFocus();
  await button('Finish form').click();
  await says('Form finished. You can print it now.');
  await expect.element(comments).toBeDisabled();

  await button('Change this form').click();
  // Cancelling drops the edits, and the field falls back to the stored answer, which is empty.
  await comments.fill('Dropped');
  await button('Cancel').click();
  await expect.element(comments).toHaveValue('');
  await button('Change this form').click();
  await comments.fill('Nne ');
  await page.getByRole('button', { name: 'ọ' }).first().click();
  await button('Save changes').click();
  await says('Write one sentence on why you are changing a finished form.');
  // The change is refused for want of a reason: the comment stays in the field and is not stored
  // yet.
  expect((await stored()).answers[24]).toBeUndefined();
  await reason.fill('Forgot the comment');
  await button('Save changes').click();
  await says(/ · Ngozi: Forgot the comment$/);
  expect(await stored()).toMatchObject({
    status: 'FINAL',
    answers: { 7: prefill[7].value, 12: 'Reads smoothly and accurately', 24: 'Nne ọ' },
  });
});

test('a merge leaves what is being typed and brings the rest; a lock and leaving store the draft', async () => {
  const { stored, changeElsewhere } = await openForm();
  await comments.fill('Mine');
  // Item 19 has no edit here, so the new answer shows. Item 24 has one, and an edit lies over
  // whatever is stored.
  await changeElsewhere({ answers: { 19: 'Shows some interest', 24: 'Theirs' } });
  announceMerge(() => router.path);
  await expect.element(radio('Shows some interest')).toBeChecked();
  await expect.element(comments).toHaveValue('Mine');
  await expect.element(comments).toHaveFocus();
  await says('Unsaved changes');

  // This write is not announced. The lock must put the edits onto the record as it is stored at
  // that moment; saving the page's older copy would lose the observation.
  await changeElsewhere({ observations: { 2: 'Unseen here' } });
  await lockAndUnlock();
  await expect.element(comments).toHaveValue('Mine');
  expect(await stored()).toMatchObject({
    answers: { 19: 'Shows some interest', 24: 'Mine' },
    observations: { 2: 'Unseen here' },
  });

  // A draft may be left with an empty date: leaving stores it as it stands, together with the new
  // type.
  await radio('Progress assessment').click();
  await page.getByLabelText('3. Date of Assessment').fill('');
  openRoute('/students');
  await expect.poll(stored).toMatchObject({ form_type: 'PROGRESS', assessed_on: '' });
  history.back();
  await says('3-month · no date');
});

test('a draft that was finished elsewhere stays finished, and the changes wait for a reason', async () => {
  const { stored, changeElsewhere } = await openForm();
  await comments.fill('Mine');
  // Without an announcement the page still takes the form for a draft and offers "Save draft". The
  // refusal comes from the stored status, read during the save.
  await changeElsewhere({ status: 'FINAL', answers: FIRST_OPTIONS });
  await button('Save draft').click();
  await says(/^This form was finished meanwhile/);
  expect(await stored()).toMatchObject({ status: 'FINAL' });
  expect((await stored()).answers[24]).toBeUndefined();
  // The refused save brought the finished record back to the page. With edits over it, the form is
  // now being revised and asks for a reason.
  await reason.fill('Added on the laptop');
  await button('Save changes').click();
  await says('Changes saved.');
  // `[{}]` asks for exactly one revision, whatever it contains.
  expect(await stored()).toMatchObject({ answers: { 24: 'Mine' }, revisions: [{}] });
});

test('a change of a finished form waits unstored for the adult who typed it, and for nobody else', async () => {
  const { stored } = await openForm({ status: 'FINAL', answers: FIRST_OPTIONS });
  const ngozi = session.teacher!;
  const obi = await addObi();
  const before = await stored();
  await button('Change this form').click();
  await comments.fill('Mine');
  await reason.fill('Half a sen');
  // Obi gets the stored form with an empty comment and an empty reason, since the unsaved revision
  // belongs to Ngozi.
  await lockAndUnlock(obi);
  await expect.element(comments).toHaveValue('');
  await button('Change this form').click();
  await expect.element(reason).toHaveValue('');

  await lockAndUnlock(ngozi);
  await expect.element(comments).toHaveValue('Mine');
  // Leaving the page holds the revision just as the lock did, down to the half-typed reason. It is
  // no failed save, so the banner stays away.
  openRoute('/students');
  await expect.element(comments).not.toBeInTheDocument();
  history.back();
  await expect.element(comments).toHaveValue('Mine');
  await expect.element(reason).toHaveValue('Half a sen');
  await expect.element(page.getByTestId('save-failure')).not.toBeInTheDocument();
  expect(await stored()).toEqual(before);
  await button('Cancel').click();
  await expect.element(comments).toHaveValue('');
});

test('answers that a lock could not store are saved by whoever opens the draft next', async () => {
  const { stored } = await openForm();
  const obi = await addObi();
  const write = vi.spyOn(getStore(), 'write').mockRejectedValue(new Error('Disk error'));
  await comments.fill('Mine');
  await session.lock();
  await expect.element(page.getByTestId('save-failure')).toBeVisible();
  // Writing must work again before the unlock, because the form retries on arrival without a press
  // of any button.
  write.mockRestore();
  // Unlike a revision, a draft's unsaved answers go on to the next adult, here Obi.
  await session.unlock(obi.teacher_id, TEST_PIN);
  await says('Draft saved.');
  expect((await stored()).answers[24]).toBe('Mine');
  await expect.element(page.getByTestId('save-failure')).not.toBeInTheDocument();
});

test('a form never takes the time point of another one, which it would hide', async () => {
  const another = (form_type: VrnhFormRecord['form_type']) =>
    getStore().vrnhForms.put(aVrnhForm({ vrnh_form_id: form_type, form_type }));
  const { stored } = await openForm();
  await another('PROGRESS');
  // An announced form disables its time point at once. The "FINAL" one below is stored without a
  // word, so its radio can still be chosen and the save itself has to refuse it.
  announceMerge(() => router.path);
  await expect.element(radio('Progress assessment')).toBeDisabled();

  await another('FINAL');
  await radio('Final assessment').click();
  await comments.fill('Mine');
  await button('Save draft').click();
  await says(/^The child already has another form for “Final assessment”/);
  await button('5. Assessment Type').click();
  await expect.element(radio('Initial assessment')).toHaveFocus();
  // The form's own stored type is accepted again, and the comment typed before the refusal is
  // saved with it.
  await radio('Initial assessment').click();
  await button('Save draft').click();
  await says('Draft saved.');
  expect(await stored()).toMatchObject({ form_type: 'INITIAL', answers: { 24: 'Mine' } });
});

// Finishing a draft and changing a finished form are separate saves, and both must check the date.
test.each([
  ['DRAFT', 'Finish form'],
  ['FINAL', 'Save changes'],
] as const)('a %s form dated after today is refused by "%s"', async (status, save) => {
  const { stored } = await openForm({ status, answers: FIRST_OPTIONS });
  const before = await stored();
  // Without a reason the save would be refused before it came to the date.
  if (status === 'FINAL') {
    await button('Change this form').click();
    await reason.fill('Wrong day');
  }
  const date = page.getByLabelText('3. Date of Assessment');
  await date.fill('2999-01-17');
  await button(save).click();
  await expect
    .element(page.getByTestId('vrnh-missing'))
    .toHaveTextContent(/^This date is after today/);
  expect(await stored()).toEqual(before);
  // Today is the latest date allowed: the check refuses a date that is greater than today's, not
  // an equal one.
  await date.fill(localDate());
  await button(save).click();
  await expect.poll(stored).toMatchObject({ status: 'FINAL', assessed_on: localDate() });
});

test('answers that cannot be stored are held, also after the page is left, until a save works', async () => {
  const { stored } = await openForm();
  const write = vi.spyOn(getStore(), 'write').mockRejectedValue(new Error('Disk error'));
  await comments.fill('Mine');
  await button('Save draft').click();
  await says('Could not save: Disk error');
  // Leaving tries to save once more, fails again and hands the edits to the banner, which names
  // the cause.
  openRoute('/students');
  await expect
    .element(page.getByTestId('save-failure'))
    .toHaveTextContent(/unsaved answers.*Disk error/);

  write.mockRestore();
  await button('Try again').click();
  await says('Draft saved.');
  await expect.element(page.getByTestId('save-failure')).not.toBeInTheDocument();
  expect((await stored()).answers[24]).toBe('Mine');
});

test('what a power cut would take is stored while the adult types', async () => {
  // Intervals alone are faked, so the waiting of `expect.element` and `expect.poll` still runs on
  // real time.
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] });
  onTestFinished(() => void vi.useRealTimers());
  const { stored } = await openForm();
  const write = vi.spyOn(getStore(), 'write').mockRejectedValue(new Error('Disk error'));
  // The space at the end stands for an adult in mid-sentence: it must reach the store and stay in
  // the field.
  await comments.fill('Mixes up b and ');
  await says('Unsaved changes');
  vi.advanceTimersByTime(10_000);
  await says('Could not save: Disk error');
  write.mockRestore();
  // After a failure the next round tries again by itself, and success clears the message.
  vi.advanceTimersByTime(10_000);
  await expect.poll(stored).toMatchObject({ status: 'DRAFT', answers: { 24: 'Mixes up b and ' } });
  await expect.element(page.getByText(/^Could not save/)).not.toBeInTheDocument();
  await expect.element(page.getByText('Unsaved changes')).not.toBeInTheDocument();
  await expect.element(comments).toHaveValue('Mixes up b and ');
  // With nothing left to store, no interval may go on running, although the page is still open.
  expect(vi.getTimerCount()).toBe(0);
});

test('what is typed while a save is under way is not lost to it', async () => {
  const { stored } = await openForm();
  await comments.fill('First');
  let letThrough = () => {};
  // Holds the store's turn until `letThrough` is called, so the save below has to wait. Awaiting
  // this promise here would block the test for good.
  void getStore().inTurn(
    () =>
      new Promise<void>(end => {
        letThrough = end;
      }),
  );
  await button('Save draft').click();
  await comments.fill('First and second');
  letThrough();
  await says('Draft saved.');
  // The save took the edits as they were at the press. The longer text came after it, so it stays
  // as an unsaved edit and is stored on leaving.
  expect((await stored()).answers[24]).toBe('First');
  await expect.element(comments).toHaveValue('First and second');
  await says('Unsaved changes');
  openRoute('/students');
  await expect.poll(stored).toMatchObject({ answers: { 24: 'First and second' } });
});

test('an admin who is no teacher can only read and print', async () => {
  await openForm({}, 'ADMIN');
  await expect.element(page.getByRole('link', { name: 'Print' })).toBeVisible();
  // Looks through the whole document, so one enabled field or any button at all would fail it.
  // Printing is a link and may stay.
  expect(document.querySelectorAll('button, :is(input, select, textarea):enabled')).toHaveLength(0);
  openRoute('/vrnh/form', { id: 'nothing' });
  await says('This form is not on this device.');
});
