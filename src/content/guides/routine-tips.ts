/*
 * Explains how a session is divided and how to adapt it on the day, as one lead text and a list of
 * tips.
 */
import type { GuideLine } from './guide-text.ts';

/**
 * The three times must add up to the class length: 60 + 30 + 30 = 120.
 */
export const ROUTINE_LEAD =
  'Every session has three parts, always in the same order: Phonics & Reading, then Storytelling, then Q&A & Games. In the standard class of 120 minutes they take 60, 30 and 30 minutes. The other lengths keep the order and share the time out.';

/**
 * Tips are strings, or objects with a testid. Square brackets followed by a path make a link.
 */
export const ROUTINE_TIPS: readonly GuideLine[] = [
  'Plan the lesson in [Teach › Schedule Builder](/schedule). There, *Run the session ↗* opens the whole plan on the big screen, and *Open on big screen* opens one block.',
  {
    testid: 'routine-moving-on',
    text: 'There are no bells and no countdown. The big screen moves only when you press →. At the end of a block, click its name at the foot of the screen and pick the next one.',
  },
  'Started late? You decide: finish later, or hide a block for today: press *…* on its row. Try to keep a little of all three parts.',
  'Only two adults? Press *Adults* in Schedule Builder, choose who takes A1 and A2, and set A3 to *Not here*. The plan then uses two.',
  'The big screen shows one block at a time, so the children see only what they are doing now.',
];
