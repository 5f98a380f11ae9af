/*
 * Passes the title and the ten lines of a river story, in reading order, to the shared builder and
 * exports the result as the Season B mission sheets.
 */
import { missionSheets } from '../mission-sheets.ts';

/**
 * Later lines lean on earlier ones, so keep their order: the stick taken in the fourth line is
 * flung in the seventh, and the stone Papa stands on in the fifth is the one he slips off in the
 * eighth.
 */
export const SEASON_B_MISSION_SHEETS = missionSheets('A Day at the River', [
  'It is a hot day, so we go to the river.',
  'Mama takes a big pot of beans.',
  'Papa takes his net and a long pole.',
  'Ada and Obi take the dog, and the dog takes a stick.',
  'Papa stands on a flat stone and waits for fish.',
  '“Keep still!” he tells us. “Fish hate a loud sound.”',
  'Just then Obi flings the stick. Splash!',
  'The dog dives in, and Papa slips off his stone.',
  'He gets up with a fat fish in his wet hat.',
  'Mama smiles. “Next time, leave the net and bring the dog!”',
]);
