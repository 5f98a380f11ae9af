/*
 * Opens a placement for the child and record that the address's parameters point to. The shared
 * openRun does the work, steered by the functions in PLACEMENT, and openPlacement adds the two
 * form values of PlacementStart. When openRun fails, its answer goes back unchanged and the
 * device's last form is not loaded.
 */
import { loadRunDevice } from '../../../data/assessment/run-device.ts';
import { newPlacementRecord } from '../../../rules/assessment/placement/assessment-record.ts';
import {
  isResumablePlacement,
  latestResumablePlacement,
} from '../../../rules/assessment/placement/open-placement-run.ts';
import {
  isPlacementForm,
  nextPlacementForm,
} from '../../../rules/assessment/placement/placement-result.ts';
import type { PlacementFormId } from '../../../rules/model/club-constants.ts';
import { openRun, type RunKind, type RunStart } from '../open-run.ts';
import type { Started } from '../started.ts';

export interface PlacementStart extends RunStart {
  /** The form that is suggested for this child. */
  autoForm: PlacementFormId;
  /** What the last child on this device read; null before the first. */
  deviceForm: PlacementFormId | null;
}

const PLACEMENT: RunKind = {
  missing: 'This assessment is not on this device.',
  // Paper entry shows the results of both kinds on this page.
  canShow: () => true,
  latestOpen: latestResumablePlacement,
  isResumable: isResumablePlacement,
  newRecord: (fields, { child, deviceForm }) => {
    const form_id = nextPlacementForm(child.last_form_used, deviceForm);
    return newPlacementRecord({ ...fields, form_id });
  },
};

export async function openPlacement(params: URLSearchParams): Promise<Started<PlacementStart>> {
  const opened = await openRun(params, PLACEMENT);
  if (!opened.ok) return opened;
  const { isStored, record } = opened.start;
  // A record that is not stored yet holds the form just picked for it, so that one is the
  // suggestion. A stored record gives FORM_A whatever form it holds, and so does a form id that is
  // not a placement form.
  const autoForm = !isStored && isPlacementForm(record.form_id) ? record.form_id : 'FORM_A';
  const { last_form_used: deviceForm } = await loadRunDevice();
  return { ok: true, start: { ...opened.start, autoForm, deviceForm } };
}
