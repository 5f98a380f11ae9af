import { testedChildren } from '../../rules/print/tested-children.ts';
import type { ClubDay } from '../../rules/screen/club/club-day.ts';
import { loadAssessmentHubData } from '../assessment/queue-data.ts';
import { loadChecksToPrint } from '../club/urgent-checks.ts';

/** Whom the adults test on that day, and the tests whose papers are printed besides those of its plan. */
export async function loadTestsOfDay(clubId: string, day: ClubDay) {
  const [toPrint, records] = await Promise.all([
    loadChecksToPrint(day.session.class_session_id, day.records),
    loadAssessmentHubData(clubId),
  ]);
  return { ...toPrint, tested: testedChildren(records, day, toPrint) };
}
