/*
 * Puts the chart model into words: a one-line summary, and a spoken text for each lane. Both count
 * sessions with the same helper, so their numbers agree. The wording depends on whether the axis
 * was trimmed, because an empty lane then says nothing about earlier weeks.
 */
import { asSentence } from '../../../base/as-sentence.ts';
import { shortDay } from '../../../base/dates.ts';
import { countText } from '../../../base/figure-text.ts';
import { skillCheckFormLabel } from '../../assessment/skill/skill-views.ts';
import { PLACEMENT_LEVELS } from '../../model/club-constants.ts';
import { NOTHING_RECORDED } from '../timeline/record-entry.ts';
import type { GrowthChartModel } from './growth-chart.ts';
import { LEVEL_WORDS, levelWithWord } from './growth-source.ts';

/** The chart in one sentence. */
export function growthSummary(chart: GrowthChartModel): string {
  const { here, away } = sessionCounts(chart);
  // Parts with nothing to tell come out as null or false and are filtered away, so no stray
  // separator is left. Unmarked sessions are in neither count: 5 here, 2 away and 3 unmarked read
  // as 5 of 7.
  const parts = [
    levelSummary(chart),
    here + away > 0 && `here ${here} of ${here + away} sessions`,
    chart.home.length > 0 && `Home ticked at ${countText(chart.home.length, 'session')}`,
  ].filter(Boolean);
  if (parts.length > 0) return `${parts.join(' · ')}.`;
  return chart.axis.trimmed ? 'Nothing recorded in these weeks.' : NOTHING_RECORDED;
}

function levelSummary({ placements, placement_before, axis }: GrowthChartModel): string | null {
  // Two adults may have placed the child on one day: the later result holds.
  const counted = placements.filter(({ date }, i) => date !== placements[i + 1]?.date);
  const [first] = counted;
  // With no placement on the chart, the level from before it still holds, but no date is given.
  // Without that level either, this is null and the summary leaves the part out.
  if (!first) return placement_before && `Reading level ${levelWithWord(placement_before)}`;
  const from = placement_before ?? first.level;
  const to = counted.at(-1)!.level;
  // A level from before the chart is dated to the first day of the axis, not to its own placement.
  const since = shortDay(placement_before ? axis.start : first.date);
  const gained = PLACEMENT_LEVELS.indexOf(to) - PLACEMENT_LEVELS.indexOf(from);
  if (gained <= 0) {
    // Finds where the unbroken run at the present level begins. For L3, L2, L2 the last other
    // level is at 0, so the run starts at 1 and the second placement gives the date. The index
    // always exists, because the last placement is at `to`.
    const heldFrom = counted.findLastIndex(({ level }) => level !== to) + 1;
    // The second test catches a change right at the start: L3 before the chart and then L2
    // throughout has a run from 0, yet the level dates from the first placement and not from the
    // axis.
    const isChanged = heldFrom > 0 || from !== to;
    const heldSince = isChanged ? shortDay(counted[heldFrom]!.date) : since;
    return `Reading level ${levelWithWord(to)} since ${heldSince}`;
  }
  const words = `${LEVEL_WORDS[from]} → ${LEVEL_WORDS[to]}`;
  return `Up ${countText(gained, 'reading level')} since ${since} (${words})`;
}

/**
 * `back` is counted apart from the marks, so one session can be in both `here` and `back`.
 */
function sessionCounts({ sessions }: GrowthChartModel) {
  return {
    here: sessions.filter(({ status }) => status === 'P').length,
    away: sessions.filter(({ status }) => status === 'A').length,
    back: sessions.filter(({ returnee }) => returnee).length,
  };
}

/** Ends what an empty lane says: in a child's second year there may have been something before these weeks. */
export function orYet({ axis }: Pick<GrowthChartModel, 'axis'>): '' | ' yet' {
  return axis.trimmed ? '' : ' yet';
}

export type LaneId = 'level' | 'checks' | 'sessions' | 'home';

/** What a screen reader says in place of each lane's drawing. */
export function spokenLanes(chart: GrowthChartModel, childName: string): Record<LaneId, string> {
  const { here, away, back } = sessionCounts(chart);
  const levels = chart.placements.map(({ level, date }) => `${level} on ${shortDay(date)}`);
  // Spoken only when no placement is on the chart. If this is missing too, there has been none up
  // to today, so "yet" is right there even on a trimmed axis.
  const earlier = chart.placement_before && `${chart.placement_before} before this time`;
  const checks = chart.checks.map(({ alien_only, form, date }) => {
    return `${alien_only ? '30-second check' : skillCheckFormLabel(form)} on ${shortDay(date)}`;
  });
  const ticks = chart.home.map(({ date }) => shortDay(date));
  const yet = orYet(chart);
  return {
    level: `${asSentence(childName)} Reading level: ${levels.join(', ') || earlier || 'no placement yet'}.`,
    checks: `Skill checks: ${checks.join(', ') || `none${yet}`}.`,
    sessions: chart.empty.sessions
      ? `Sessions: no attendance taken${yet}.`
      : `Sessions: here ${here}, away ${away}, back after a gap ${back}.`,
    home: chart.empty.home
      ? `Home practice: not ticked at check-in${yet}.`
      : `Home practice ticked at check-in: ${ticks.join(', ')}.`,
  };
}
