import { signal } from '@preact/signals';
import { expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import type { SyncBundle } from '../../rules/sync/bundle/sync-bundle.ts';
import { type CohortState, EMPTY_STATE } from '../../rules/sync/cohort-state.ts';
import { mergeBundle } from '../../rules/sync/merge/merge-bundle.ts';
import { aBigAssessment } from '../../testing/assessment/big-assessments.ts';
import { aPlacementRun } from '../../testing/assessment/placement-runs.ts';
import { aChild, aClub, aSession, marks } from '../../testing/club/club.ts';
import { mount } from '../../testing/mount.tsx';
import { aBundle, aState, at, by } from '../../testing/sync/states.ts';
import { MergePreviewView, type MergePreviewViewProps } from './MergePreviewView.tsx';

const previewOf = (local: CohortState, bundle: SyncBundle) => ({
  bundle,
  preview: { bundle, local, result: mergeBundle(local, bundle) },
});

function show(local: CohortState, bundle: SyncBundle, canMergeResults = true) {
  const [onApply, onCancel] = [vi.fn(), vi.fn()];
  const props = signal<MergePreviewViewProps>({
    ...previewOf(local, bundle),
    canMergeResults,
    busy: false,
    onApply,
    onCancel,
  });
  const Panel = () => <MergePreviewView {...props.value} />;
  mount(<Panel />);
  const change = (changes: Partial<MergePreviewViewProps>) => {
    props.value = { ...props.value, ...changes };
  };
  return { onApply, onCancel, change };
}

const textOf = (testid: string) =>
  // biome-ignore lint/performance/useDomNodeTextContent: the words as they are read, lines apart
  (page.getByTestId(testid).element() as HTMLElement).innerText.replace(/\s+/g, ' ');
const button = (name: string) => page.getByRole('button', { name, exact: true });

test.each([
  [
    'merge-error',
    aState({ cohort: aClub({ cohort_id: 'club-2' }) }),
    'This comes from a different club than the one on this device. Nothing was imported.',
  ],
  ['merge-error', EMPTY_STATE, "This has results only. Import the children's list first."],
  [
    'merge-not-allowed',
    aState(),
    "Only a lead teacher can merge results into a device. Send these to the lead teacher's device instead.",
  ],
])(
  'results that can not be merged say why and offer only the way back: %s',
  async (id, local, text) => {
    const { onCancel } = show(local, aBundle({}, 'RESULTS_SUMMARY'), false);
    expect(textOf(id)).toBe(text);
    expect(page.getByRole('button').elements()).toHaveLength(1);
    await button('Back').click();
    expect(onCancel).toHaveBeenCalledOnce();
  },
);

test('results that came in vain are kept for the lead teacher', async () => {
  const { change } = show(aState(), aBundle({}, 'RESULTS_SUMMARY'), false);
  expect(page.getByTestId('merge-keep').query()).toBeNull();
  change({ via: 'scan' });
  await expect.element(page.getByTestId('merge-keep')).toHaveTextContent('press “Back”');
  change({ via: 'file' });
  await expect.element(page.getByTestId('merge-keep')).toHaveTextContent('Keep the file');
});

test("any adult may merge a children's list, even one with nothing new", async () => {
  const created_at = new Date(2026, 2, 7, 14, 5).toISOString();
  const { onApply, change } = show(aState(), { ...aBundle({}, 'ROSTER'), created_at }, false);
  expect(textOf('merge-preview')).toBe(
    "Children's list Exported 7 Mar 2026, 14:05. 0 new 0 updated 0 conflicts " +
      'Nothing new: this device already has everything in it. Cancel Merge into this device',
  );
  change({ preview: { ...previewOf(aState(), aBundle({}, 'ROSTER')).preview, isOwn: true } });
  await expect.element(page.getByTestId('merge-nothing')).toHaveTextContent('another device’s?');
  await button('Merge into this device').click();
  expect(onApply.mock.calls).toEqual([[new Map()]]);
  change({ busy: true });
  await expect.element(button('Merging…')).toBeDisabled();
  await expect.element(button('Cancel')).toBeDisabled();
});

test('a pack without results sends to the phone only when no other pack waits here', async () => {
  const { change } = show(aState(), aBundle({}, 'RESULTS_SUMMARY'));
  // Codes of a later Saturday lack them.
  expect(textOf('merge-preview')).toMatch(
    /Results still on a phone\?.* choose “Results” and the week/,
  );
  change({ otherPacks: 2 });
  await expect
    .element(page.getByTestId('merge-preview'))
    .toHaveTextContent('They may be in the other 2 packs');
  expect(textOf('merge-preview')).not.toContain('still on a phone');
});

test('deletions, unknown children and doubled big assessments are spelt out', () => {
  const big = aBigAssessment('L1', 'BASELINE', { student_id: 'obi' });
  const local = aState({
    students: [aChild(), aChild({ student_id: 'obi', display_name: 'Obi' })],
    class_sessions: [aSession()],
    assessments: [big],
  });
  const bundle = aBundle({
    tombstones: [{ student_id: 'child-1', deleted_at: at('08:00') }],
    session_tombstones: [{ class_session_id: 'session-1', deleted_at: at('08:00') }],
    assessments: [{ ...big, assessment_id: 'again' }, aPlacementRun('L1', { student_id: 'new' })],
  });
  show(local, bundle);
  const ids = ['counts', 'removed', 'removed-sessions', 'unknown', 'wave-replaced'];
  expect(ids.map(id => textOf(`merge-${id}`))).toEqual([
    '2 new 0 updated 0 conflicts 1 to delete',
    'A guardian took back consent for this child. Merging deletes them and all their records from this device too: Ada ZLM-001',
    "A session was deleted on another device. Merging deletes it from this device too, with its check-ins. Scores and class notes stay on each child's record: Sat 17 Jan 2026 · week 2",
    "1 child has results but is not on this device's list yet. Import the latest children's list too.",
    'Big assessment done twice. The one finished later counts; the other is kept but marked “replaced”. Obi ZLM-001 · Baseline (week 1)',
  ]);
  expect(page.getByTestId('merge-nothing').query()).toBeNull();
});

test('a children’s list that lacks a child with results does not send for the latest list', async () => {
  const local = aState({ assessments: [aPlacementRun('L1', { student_id: 'new' })] });
  show(local, aBundle({}, 'ROSTER'));
  expect(textOf('merge-unknown')).toContain('the device on which they were added');
});

test('a conflict shows both sides; the choice goes with the merge and not into the next preview', async () => {
  const local = aState({
    students: [aChild({ active: false, ...by('laptop', '11:00') })],
    assessments: [aPlacementRun('L1', by('laptop', '10:00'))],
  });
  const bundle = aBundle({
    students: [aChild({ current_group: 'ODUM_B', ...by('phone', '10:00') })],
    assessments: [aPlacementRun('L0', by('phone', '11:00'))],
  });
  const { onApply, change } = show(local, bundle);
  const radio = (name: string) => page.getByRole('radio', { name, exact: true });
  const mine = radio('This device (newer): Level: No level yet · Status: Inactive');
  await expect.element(mine).toBeChecked();
  await expect.element(radio("Other device's taps (newer)")).toBeChecked();
  await expect
    .element(page.getByText('The assessment on 2026-01-17 has different taps on the two devices.'))
    .toBeVisible();

  await radio('Other device: Level: Intermediate · Status: Active').click();
  await expect.element(mine).not.toBeChecked();
  await button('Merge into this device').click();
  expect(onApply.mock.calls).toEqual([[new Map([['student:child-1', 'INCOMING']])]]);

  change(previewOf(local, bundle));
  await expect.element(mine).toBeChecked();
});

test('a child whose code another one has by now is asked about under its new code', () => {
  const local = aState({ students: [aChild({ team_id: 'team-1', ...by('laptop', '10:00') })] });
  const recoded = aChild({ learner_code: 'ZLM-002', active: false, ...by('phone', '11:00') });
  const namesake = aChild({ student_id: 'namesake', ...by('phone', '09:00') });
  show(local, aBundle({ students: [recoded, namesake] }));
  expect(textOf('conflict')).toMatch(/^Ada ZLM-002 /);
});

test('two children who got the same code on two devices are named, and one gets another', async () => {
  const child = (student_id: string, display_name: string, time: string) =>
    aChild({ student_id, display_name, learner_code: 'ZLM-014', created_at: at(time) });
  const local = aState({ students: [child('ada', 'Ada', '10:00')] });
  const other = child('obi', 'Obi', '09:00');
  const { onApply, change } = show(local, aBundle({ students: [other] }, 'ROSTER'));
  const group = page.getByRole('group', { name: 'Who keeps ZLM-014?' });
  await expect
    .element(group.getByLabelText('Obi (other device) keeps it, Ada gets ZLM-015'))
    .toBeChecked();
  await group.getByLabelText('Ada (this device) keeps it, Obi gets ZLM-015').click();
  await button('Merge into this device').click();
  expect(onApply.mock.calls).toEqual([[new Map([['code:obi', 'LOCAL']])]]);

  const both = { students: [...local.students, other] };
  change(previewOf(aState(both), aBundle(both)));
  await expect.element(group.getByLabelText('Obi keeps it, Ada gets ZLM-015')).toBeChecked();
});

test('a backup opened to get a deleted session back says that it stays deleted', async () => {
  const backup = aBundle({ students: [aChild()], class_sessions: [aSession()] });
  const deletion = { class_session_id: aSession().class_session_id, deleted_at: at('12:00') };
  const { change } = show(aState({ students: [aChild()], session_tombstones: [deletion] }), backup);
  await expect
    .element(page.getByTestId('merge-stays-deleted'))
    .toHaveTextContent('It also has 1 session that the club has deleted.');
  expect(textOf('merge-nothing')).toContain('has everything else in it');
  expect(page.getByTestId('merge-club').query()).toBeNull();
  expect(page.getByTestId('merge-is-newest').query()).toBeNull();

  // A device that was erased has not heard of any deletion.
  change(previewOf(EMPTY_STATE, backup));
  await expect
    .element(page.getByTestId('merge-club'))
    .toHaveTextContent(`Club: ${aClub().name} · 1 child`);
  expect(page.getByTestId('merge-stays-deleted').query()).toBeNull();
  expect(textOf('merge-is-newest')).toContain('A child who was deleted later comes back');
  expect(textOf('merge-is-newest')).not.toContain('The clock was wrong');
  const attendance_records = marks({ ada: 'P' });
  const class_sessions = [
    aSession({ attendance_records }),
    aSession({ class_session_id: 'to come', session_date: '2026-05-30' }),
  ];
  for (const year of [2999, 2020]) {
    const created_at = `${year}-01-02T10:00:00.000Z`;
    change(previewOf(EMPTY_STATE, { ...backup, class_sessions, created_at }));
    await expect
      .element(page.getByTestId('merge-preview'))
      .toHaveTextContent(new RegExp(`Jan ${year}.* its last check-in is of 17 Jan 2026\\. If you`));
  }
});

test('results of a deleted child are not said to be on this device already', async () => {
  const results = aBundle({ assessments: [aPlacementRun('L1')] }, 'RESULTS_SUMMARY');
  const { student_id } = aChild();
  const tombstones = [{ student_id, deleted_at: at('12:00') }];
  const { change } = show(aState({ tombstones }), results);
  await expect
    .element(page.getByTestId('merge-stays-deleted'))
    .toHaveTextContent('It also has 1 child that the club has deleted.');
  expect(textOf('merge-nothing')).toContain('has everything else in it');

  // Deleted by this very merge: that is said above.
  change(previewOf(aState({ students: [aChild()] }), { ...results, tombstones }));
  await expect.element(page.getByTestId('merge-removed')).toBeVisible();
  expect(page.getByTestId('merge-stays-deleted').query()).toBeNull();
});
