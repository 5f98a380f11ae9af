/*
 * Tests the merge preview in a browser, from the texts an adult reads to the choices that are
 * handed to `onApply`. The previews are not made up: `previewOf` runs the real `mergeBundle` on a
 * local state and a bundle, so a change in the merge rules can fail these tests too. `show` mounts
 * the view once and returns the two callbacks as mocks, with `change` to alter the props of the
 * view that is already on screen.
 */
import { signal } from '@preact/signals';
import { expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import type { SyncBundle } from '../../rules/sync/bundle/sync-bundle.ts';
import { type CohortState, EMPTY_STATE } from '../../rules/sync/cohort-state.ts';
import { mergeBundle } from '../../rules/sync/merge/merge-bundle.ts';
import { aBigAssessment } from '../../testing/assessment/big-assessments.ts';
import { aPlacementRun } from '../../testing/assessment/placement-runs.ts';
import { aChild, aClub, aSession } from '../../testing/club/club.ts';
import { mount } from '../../testing/mount.tsx';
import { aBundle, aState, at, by } from '../../testing/sync/states.ts';
import { MergePreviewView, type MergePreviewViewProps } from './MergePreviewView.tsx';

/**
 * Each call gives a new preview object, even for the same input. The test of choices relies on
 * that.
 */
const previewOf = (local: CohortState, bundle: SyncBundle) => ({
  bundle,
  preview: { bundle, local, result: mergeBundle(local, bundle) },
});

function show(local: CohortState, bundle: SyncBundle, canMergeResults = true) {
  const [onApply, onCancel] = [vi.fn(), vi.fn()];
  // The props sit in a signal so that `change` renders the same mounted view again. Mounting anew
  // would lose the state inside it, and nothing could then be said about choices that outlive a
  // preview.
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

/**
 * Reads `innerText`, which sets lines apart, and turns each run of white space into one space. The
 * expected texts can so be written as one sentence, whatever the markup.
 */
const textOf = (testid: string) =>
  // biome-ignore lint/performance/useDomNodeTextContent: the words as they are read, lines apart
  (page.getByTestId(testid).element() as HTMLElement).innerText.replace(/\s+/g, ' ');
const button = (name: string) => page.getByRole('button', { name, exact: true });

test("any adult may merge a children's list, even one with nothing new", async () => {
  // The month counts from zero, so 2 is March. The date is built in local time and the page shows
  // local time, so the text reads 14:05 in any time zone.
  const created_at = new Date(2026, 2, 7, 14, 5).toISOString();
  const { onApply, change } = show(aState(), { ...aBundle({}, 'ROSTER'), created_at }, false);
  expect(textOf('merge-preview')).toBe(
    "Children's list Exported 7 Mar 2026, 14:05. 0 new 0 updated 0 conflicts " +
      'Nothing new: this device already has everything in it. Cancel Merge into this device',
  );
  await button('Merge into this device').click();
  // Nobody picked anything, so the map is empty.
  expect(onApply.mock.calls).toEqual([[new Map()]]);
  change({ busy: true });
  await expect.element(button('Merging…')).toBeDisabled();
  await expect.element(button('Cancel')).toBeDisabled();
});

test('a conflict shows both sides; the choice goes with the merge and not into the next preview', async () => {
  // The two conflicts point opposite ways: the child was changed last on the laptop (11:00 against
  // 10:00), the assessment last on the phone. This shows that the suggestion follows the time and
  // not the device.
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
  // Only the conflict that was clicked is in the map. The one about taps keeps its suggestion and
  // has no entry.
  expect(onApply.mock.calls).toEqual([[new Map([['student:child-1', 'INCOMING']])]]);

  // The content is the same but the preview object is new, so the earlier pick is dropped and the
  // suggestion is back.
  change(previewOf(local, bundle));
  await expect.element(mine).toBeChecked();
});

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
    // `canMergeResults` is false in each case, yet the first two expect `merge-error`: a merge
    // that failed is reported before the missing right.
    const { onCancel } = show(local, aBundle({}, 'RESULTS_SUMMARY'), false);
    expect(textOf(id)).toBe(text);
    expect(page.getByRole('button').elements()).toHaveLength(1);
    await button('Back').click();
    expect(onCancel).toHaveBeenCalledOnce();
  },
);

test('deletions, unknown children and doubled big assessments are spelt out', () => {
  const big = aBigAssessment('L1', 'BASELINE', { student_id: 'obi' });
  const local = aState({
    students: [aChild(), aChild({ student_id: 'obi', display_name: 'Obi' })],
    class_sessions: [aSession()],
    assessments: [big],
  });
  // The bundle deletes one child and one session, repeats Obi's big assessment under another id,
  // and has a result for a child who is on neither list. Each of these leads to one of the
  // warnings below.
  const bundle = aBundle({
    tombstones: [{ student_id: 'child-1', deleted_at: at('08:00') }],
    session_tombstones: [{ class_session_id: 'session-1', deleted_at: at('08:00') }],
    assessments: [{ ...big, assessment_id: 'again' }, aPlacementRun('L1', { student_id: 'new' })],
  });
  show(local, bundle);
  const ids = ['counts', 'removed', 'removed-sessions', 'unknown', 'wave-replaced'];
  // “2 new” are the two assessments. “1 to delete” is the child alone: the session is not counted
  // there and shows up only in its own warning.
  expect(ids.map(id => textOf(`merge-${id}`))).toEqual([
    '2 new 0 updated 0 conflicts 1 to delete',
    'A guardian took back consent for this child. Merging deletes them and all their records from this device too: Ada ZLM-001',
    "A session was deleted on another device. Merging deletes it from this device too, with its check-ins. Scores and class notes stay on each child's record: Sat 17 Jan 2026 · week 2",
    "1 child has results but is not on this device's list yet. Import the latest children's list too.",
    'Big assessment done twice. The one finished later counts; the other is kept but marked “replaced”. Obi ZLM-001 · Baseline (week 1)',
  ]);
  expect(page.getByTestId('merge-nothing').query()).toBeNull();
});
