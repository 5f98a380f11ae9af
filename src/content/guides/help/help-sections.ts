/*
 * Puts the help sections together in one list, whose order is the order of the array.
 */
import { ASSESSMENT_HELP, MARKING_HELP } from './assessment-help.ts';
import type { HelpSection } from './help-section.ts';
import { PHONE_HELP } from './phone-help.ts';
import { BREACH_HELP, DATA_HELP, FORGOTTEN_PIN_HELP, pinHelp } from './safety-help.ts';
import {
  BLOCK_TYPES_HELP,
  CLASSES_HELP,
  DASHBOARD_HELP,
  HOME_PRACTICE_HELP,
  PLANNING_HELP,
  SEASONS_HELP,
  TEACH_HELP,
} from './teaching-help.ts';

/**
 * The PIN help depends on the lock time, so it is made on each call and spread into the list; the
 * other sections are constants, shared between calls.
 */
export function helpSections(lockMinutes: number): HelpSection[] {
  return [
    ...pinHelp(lockMinutes),
    ASSESSMENT_HELP,
    DASHBOARD_HELP,
    TEACH_HELP,
    PLANNING_HELP,
    BLOCK_TYPES_HELP,
    CLASSES_HELP,
    MARKING_HELP,
    HOME_PRACTICE_HELP,
    SEASONS_HELP,
    PHONE_HELP,
    DATA_HELP,
    FORGOTTEN_PIN_HELP,
    BREACH_HELP,
  ];
}
