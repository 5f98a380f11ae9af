import { preference } from './preference.ts';

/** The class on which the schedule builder opens: a class's id, a level, or `ALL`. */
export const planClassChoice = preference('qv-plan-class', text => text);
