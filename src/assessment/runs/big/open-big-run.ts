/*
 * Opens a big assessment from the page's address, either one that is already stored or a new one.
 * The forms have to be loaded first, as a run cannot start without them. openRun does the finding
 * and creating and is told here what counts as a big assessment and how a new record is made. A
 * successful start goes back with the forms added, a failed one as it came.
 */
import { isOneOf } from '../../../base/fields.ts';
import { waveBundle } from '../../../content/assessment/big-forms.ts';
import { nextWaveFromHistory } from '../../../rules/assessment/big/form-rotation.ts';
import {
  isResumableWave,
  latestOpenWaveRecord,
} from '../../../rules/assessment/big/open-wave-run.ts';
import type { WaveBundle } from '../../../rules/assessment/big/wave-bundle.ts';
import { newWaveRecord } from '../../../rules/assessment/big/wave-record.ts';
import type { Assessment } from '../../../rules/assessment/placement/assessment-record.ts';
import { WAVE_FORMS, WAVES } from '../../../rules/model/club-constants.ts';
import { openRun, type RunStart } from '../open-run.ts';
import { notStarted, type Started } from '../started.ts';

export interface BigStart extends RunStart {
  forms: WaveBundle;
}

export async function openBigRun(params: URLSearchParams): Promise<Started<BigStart>> {
  if (!waveBundle.ok) return notStarted('The big assessment forms did not load. Update the app.');
  const forms = waveBundle.bundle;
  const [wave, form] = [params.get('wave'), params.get('form')];
  const opened = await openRun(params, {
    missing: 'This big assessment is not on this device.',
    canShow: isBigAssessment,
    latestOpen: latestOpenWaveRecord,
    isResumable: isResumableWave,
    // The address may name a wave and a form. Each is checked on its own, so an unknown or absent
    // one falls back to what the child's history gives while the other still counts.
    newRecord: (fields, { assessments, child }) => {
      const next = nextWaveFromHistory(child, assessments);
      return newWaveRecord({
        ...fields,
        wave: isOneOf(WAVES, wave) ? wave : next.wave,
        form_id: isOneOf(WAVE_FORMS, form) ? form : next.form_id,
      });
    },
  });
  return opened.ok ? { ok: true, start: { ...opened.start, forms } } : opened;
}

/** Abandoned ones have nothing to show. One that runs on another device is told from its form. */
function isBigAssessment({ status, form_id, wave }: Assessment): boolean {
  const isOpen = status === 'IN_PROGRESS' && isOneOf(WAVE_FORMS, form_id);
  return isOpen || wave !== undefined || status === 'ABORTED_NO_ASSENT';
}
