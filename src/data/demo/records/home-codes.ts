/*
 * Makes four home codes for two children, and three check-ins that answer the codes of week 3.
 * Codes come first, as a check-in takes its child, week and ref from one of them.
 */
import { newId } from '../../../base/ids.ts';
import type { NextStepPlan } from '../../../rules/assessment/skill/next-step-plans.ts';
import type { HomeLink, HomeSyncReport } from '../../../rules/home/home-records.ts';
import { homeRefFor } from '../../../rules/home/home-refs.ts';
import { encodeReportCode } from '../../../rules/home/report-codes.ts';
import { NO_STAMPS } from '../demo-club.ts';
import { type DemoSetting, onSaturday, recordOfChild } from './demo-setting.ts';

/**
 * Child, week and time of issue. The last row is two minutes after the plan of child 11 was
 * approved at 12:10, so that code alone carries a plan.
 */
const CODES = [
  [7, 3, '11:30:00'],
  [11, 3, '11:31:00'],
  [7, 4, '11:30:00'],
  [11, 4, '12:12:00'],
] as const;

/** The number of the home code, from 1; the days practised; when it was entered in week 4. */
const CHECK_INS = [
  [1, '1101100', '09:06:00'],
  [2, '0111100', '09:07:00'],
  [2, '0000011', '09:40:00'],
] as const;

/** A code carries the child's plan, where one was approved before it was issued. */
export function demoHomeLinks(setting: DemoSetting, plans: readonly NextStepPlan[]): HomeLink[] {
  const links: HomeLink[] = [];
  for (const [child, week_number, clock] of CODES) {
    const issued_at = onSaturday(setting, week_number, clock);
    const record = recordOfChild(setting, child, issued_at);
    const plan = plans.find(
      ({ student_id, decided_at }) =>
        student_id === record.student_id && decided_at !== undefined && decided_at < issued_at,
    );
    // Looks at the codes made so far, which is why the list grows inside the loop: child 7 gets
    // C01 in week 3 and the same ref again in week 4.
    const ref = homeRefFor(record.student_id, links)!;
    links.push({ ...record, ref, week_number, issued_at, ...(plan && { plan_id: plan.id }) });
  }
  return links;
}

export function demoCheckIns(setting: DemoSetting, links: readonly HomeLink[]): HomeSyncReport[] {
  return CHECK_INS.map(([number, days_completed, clock]) => {
    // The numbers count from 1. The week is that of the code, 3, though the entry is dated in week
    // 4.
    const { cohort_id, student_id, week_number, ref } = links[number - 1]!;
    const entered_at = onSaturday(setting, 4, clock);
    return {
      id: newId(new Date(entered_at)),
      cohort_id,
      student_id,
      week_number,
      days_completed,
      entered_by: setting.teachers.T1,
      entered_at,
      code: encodeReportCode({ week: week_number, ref, days_completed }),
      ...NO_STAMPS,
    };
  });
}
