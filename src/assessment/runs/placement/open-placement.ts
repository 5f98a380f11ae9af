import { isDueForBig } from '../../../data/assessment/open-round.ts';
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
import { lastFormsRead } from '../../../rules/assessment/placement/used-forms.ts';
import type { PlacementFormId } from '../../../rules/model/club-constants.ts';
import { weekNumberOf } from '../../../rules/model/club-weeks.ts';
import { session } from '../../../shell/session/session.ts';
import { openRun, type RunKind, type RunStart } from '../open-run.ts';
import type { Started } from '../started.ts';

export interface PlacementStart extends RunStart {
  /** The form that is suggested for this child. */
  autoForm: PlacementFormId;
  /** What the last child on this device read; null before the first. */
  deviceForm: PlacementFormId | null;
  /** The big assessment begins with a placement of its own. */
  isDueForBig: boolean;
}

const PLACEMENT: RunKind = {
  missing: 'This assessment is not on this device.',
  // Paper entry shows the results of both kinds on this page.
  canShow: () => true,
  latestOpen: latestResumablePlacement,
  isResumable: isResumablePlacement,
  newRecord: (fields, { child, assessments, deviceForm }) => {
    const form_id = nextPlacementForm(lastFormsRead(assessments)(child), deviceForm);
    return newPlacementRecord({ ...fields, form_id });
  },
};

export async function openPlacement(params: URLSearchParams): Promise<Started<PlacementStart>> {
  const opened = await openRun(params, PLACEMENT);
  if (!opened.ok) return opened;
  const { isStored, record, child, others } = opened.start;
  const { config, start_date } = session.cohort!;
  const week = weekNumberOf(record.assessed_on, start_date);
  const autoForm = !isStored && isPlacementForm(record.form_id) ? record.form_id : 'FORM_A';
  const [{ last_form_used: deviceForm }, isBig] = await Promise.all([
    loadRunDevice(),
    !isStored && isDueForBig(child, others, config, week).catch(() => false),
  ]);
  return { ok: true, start: { ...opened.start, autoForm, deviceForm, isDueForBig: isBig } };
}
