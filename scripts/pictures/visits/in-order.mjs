// What is to be seen: every built screen with its forms, dialogs and menus.

import { ASSESSMENT_VISITS, CARD_SCREEN_VISIT } from './assessment.mjs';
import { CHILDREN_VISITS } from './children.mjs';
import { DATA_VISITS } from './data.mjs';
import { DEVICE_VISITS } from './device.mjs';
import { FAMILY_VISITS, HOME_VISITS } from './home.mjs';
import { PHONE_VISITS } from './phones.mjs';
import { PLACEMENT_VISITS } from './placement.mjs';
import { PLANNING_VISITS } from './planning.mjs';
import { PRINT_VISITS } from './print.mjs';
import { RECORD_VISITS } from './records.mjs';
import { SESSION_VISITS } from './sessions.mjs';
import { press } from './steps.mjs';
import { STORY_VISITS } from './stories.mjs';
import { LITTLE, visit } from './visit.mjs';

/** One device goes through them all: a visit finds what those before it stored, and the last ones lock. */
export const VISITS = [
  ...DEVICE_VISITS,
  ...SESSION_VISITS,
  ...PLANNING_VISITS,
  ...CHILDREN_VISITS,
  ...PLACEMENT_VISITS,
  ...ASSESSMENT_VISITS,
  ...STORY_VISITS,
  ...RECORD_VISITS,
  ...DATA_VISITS,
  ...PHONE_VISITS,
  ...PRINT_VISITS,
  ...HOME_VISITS,
  visit(LITTLE, '/students', ['lock-who', press('Lock')]),
  CARD_SCREEN_VISIT,
  ...FAMILY_VISITS,
];

/** Only in a narrow window. */
export const NARROW_VISITS = [
  visit(LITTLE, '/students', ['menu', press('Menu')]),
  visit(LITTLE, '/screen/lesson', ['upright-lesson']),
];
