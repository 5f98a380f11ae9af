/*
 * Applies the adult's actions in an open timed part to its `TimedWork`, without changing the work
 * passed in. A step returns either new data or a string that tells why it was refused, so callers
 * must test for a string. The usual order is start, toggle wrong items, stop, mark the last item
 * if time ran out, then finish into a `TimedResult`. `stopEarly` instead builds its result
 * straight from the first row.
 */
import type { TimedPart } from './timed-parts.ts';
import {
  earlyStopResult,
  resultOfReading,
  type TimedResult,
  type TimedWork,
} from './timed-results.ts';

// What an adult does while a timed part is open. Each step gives the new work or its refusal.

export function startTimer(work: TimedWork, at: string): TimedWork | string {
  if (work.elapsed_sec !== null) return 'the timer is already stopped';
  if (work.started_at !== null && work.incorrect.length > 0) {
    return 'items are already marked; the timer cannot restart';
  }
  return { ...work, started_at: at };
}

export function toggleItem(part: TimedPart, work: TimedWork, index: number): TimedWork | string {
  if (!isItemOf(part, index)) return `item ${index} is out of range`;
  const others = work.incorrect.filter(wrong => wrong !== index);
  const isWrong = others.length < work.incorrect.length;
  // The sort needs its comparer, since the default one would put 10 before 9. With [2, 25], item 7
  // gives [2, 7, 25], and toggling it again gives back [2, 25].
  return { ...work, incorrect: isWrong ? others : [...others, index].sort((a, b) => a - b) };
}

/** A child who finished in time has read every item; else the adult marks the last one. */
export function stopTimer(part: TimedPart, work: TimedWork, seconds: number): TimedWork | string {
  if (work.elapsed_sec !== null) return 'the timer is already stopped';
  if (!isWithinLimit(part, seconds)) return limitRefusal(part);
  // Only a time below the limit sets the last item: with 50 items and a limit of 60, 42 seconds
  // gives index 49, but 60 seconds gives null, which `finishTimedPart` refuses.
  const hasFinished = seconds < part.time_limit_sec;
  return {
    ...work,
    elapsed_sec: seconds,
    last_index: hasFinished ? part.items.length - 1 : null,
  };
}

export function markLastItem(part: TimedPart, work: TimedWork, index: number): TimedWork | string {
  if (work.elapsed_sec === null) return 'stop the timer before marking the last item';
  if (!isItemOf(part, index)) return `item ${index} is out of range`;
  return index === work.last_index ? work : { ...work, last_index: index };
}

/** Spares a child who gets the whole first row wrong the rest of the part. */
export function stopEarly(part: TimedPart, work: TimedWork, seconds: number): TimedResult | string {
  if (!isFirstRowWrong(part, work)) return 'early stop needs the whole first row wrong';
  if (!isWithinLimit(part, seconds)) return limitRefusal(part);
  return earlyStopResult(part.first_row, seconds);
}

export function finishTimedPart(work: TimedWork): TimedResult | string {
  const { elapsed_sec, last_index, incorrect } = work;
  // Both are compared with null because index 0 is a valid last item.
  if (elapsed_sec === null || last_index === null) {
    return 'stop the timer and mark the last item first';
  }
  return resultOfReading(last_index, incorrect, elapsed_sec);
}

export function isFirstRowWrong({ first_row }: TimedPart, { incorrect }: TimedWork): boolean {
  // Counting is enough because `toggleItem` keeps an index at most once.
  return incorrect.filter(index => index < first_row).length === first_row;
}

function isItemOf({ items }: TimedPart, index: number): boolean {
  return Number.isInteger(index) && index >= 0 && index < items.length;
}

function isWithinLimit({ time_limit_sec }: TimedPart, seconds: number): boolean {
  return seconds > 0 && seconds <= time_limit_sec;
}

function limitRefusal({ time_limit_sec }: TimedPart): string {
  return `elapsed seconds must be in (0, ${time_limit_sec}]`;
}
