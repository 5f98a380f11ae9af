import { cycleWeeks } from '../../course/calendar/club-cycles.ts';
import type { ClubConfig } from '../../model/club-config.ts';
import type { Student } from '../../model/student.ts';
import type { Assessment } from '../placement/assessment-record.ts';
import { currentWave } from './assessment-windows.ts';
import {
  hasEndToMakeUp,
  type WaveStatusLists,
  waveHistories,
  waveStatusLists,
  withWaveElsewhere,
} from './round-status.ts';

/**
 * The open round as its children take it. Null where nobody has to any more, as most were assessed just before. In the
 * first weeks of a cycle it is the End round before, while some have that still to make up.
 */
export function roundUnderWay(
  config: ClubConfig,
  week: number,
  children: readonly Student[],
  assessments: readonly Assessment[],
): WaveStatusLists | null {
  const wave = currentWave(config, week);
  if (!wave) return null;
  const own = waveStatusLists(wave, config, children, assessments, week);
  const { done, skipped, due, span } = own;
  if (due.length === 0 && skipped.length > done.length) return null;

  const histories = waveHistories(assessments);
  const isLate = (child: Student) =>
    hasEndToMakeUp(config, week, withWaveElsewhere(child, histories.get(child.student_id) ?? []));
  if (!due.some(isLate)) return own;
  const weekBefore = cycleWeeks(config, week)!.from - 1;
  const end = waveStatusLists('ENDLINE', config, children, assessments, weekBefore);
  // Held longer ago, it spares nobody the Start.
  if (end.done.some(child => due.includes(child))) return own;
  return {
    ...end,
    // Whoever has just joined did the Start.
    done: [...end.done, ...done],
    due,
    span: { from_week: end.span.from_week, to_week: span.to_week },
  };
}
