import { localDate } from '../../base/dates.ts';
import { isFields, isText, isWholeNumber, parseJson } from '../../base/fields.ts';
import { preference } from '../../shell/preference.ts';

/** The page that the class sees. */
export interface ShownPlace {
  /** Of a run that was started anew no page is kept: the one before may have been a rehearsal. */
  readonly run: string;
  readonly stop: string;
  /** The stop's own view, or what it has led on to. */
  readonly view: string;
  readonly slot: string;
  /** The step inside the slot. */
  readonly step: number;
}

const MOST_STEPS = 1000;

const stored = preference('qv-club-place', text => {
  const value = parseJson(text ?? '');
  if (!isFields(value) || value.day !== localDate()) return null;
  const { run, stop, view, slot, step } = value;
  return isText(run) &&
    isText(stop) &&
    isText(view) &&
    isText(slot) &&
    isWholeNumber(step, 0, MOST_STEPS)
    ? { run, stop, view, slot, step }
    : null;
});

/** Where the class was today when this window was closed, reloaded or locked. */
export function placeBefore(run: string): ShownPlace | null {
  const place = stored.read();
  return place?.run === run ? place : null;
}

export function keepPlace(place: ShownPlace): void {
  stored.write(JSON.stringify({ ...place, day: localDate() }));
}
