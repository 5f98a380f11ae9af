/*
 * Applies one event to the open part of a skill check and returns the next check, or a sentence
 * that says why the event is refused. Until a part is finished, its marks and timer live in
 * run.works, and nextWork changes them there. EARLY_STOP and FINISH_PART instead score the part,
 * put the result into the check's subtests and close the part. Times come in with the events, so
 * no clock is read here.
 */
import { withChanges } from '../../../base/fields.ts';
import { spliced } from '../../../base/spliced.ts';
import { earlyStopAfter } from './part-items.ts';
import { partResult, withPartResult } from './part-results.ts';
import {
  canEarlyStop,
  newPartWork,
  type PartWork,
  partElapsedSec,
  partTimeLimit,
} from './part-work.ts';
import type { SkillCheck, SkillCheckRun } from './skill-check.ts';
import type { SkillCheckForm } from './skill-check-bank.ts';
import type { OpenPartEvent, PartWorkEvent } from './skill-check-events.ts';
import type { SkillCheckPart } from './skill-enums.ts';
import { scorePart } from './skill-scoring.ts';
import { untaughtWords } from './untaught-words.ts';

interface OpenPart {
  form: SkillCheckForm;
  part: SkillCheckPart;
  work: PartWork;
  /** Seconds of its timer; null for an untimed part. */
  limit: number | null;
}

/** The check after an event in its open part, or the refusal in plain words. */
export function openPartStep(
  form: SkillCheckForm,
  check: SkillCheck,
  run: SkillCheckRun,
  event: OpenPartEvent,
): SkillCheck | string {
  const part = run.current;
  const work = part && run.works[part];
  if (!part || !work) return 'Open a part first.';
  // START is the only event let through before the part has begun; even RESTART is refused until
  // then.
  if (event.type !== 'START' && !work.begun) return 'Press Start first.';

  const limit = partTimeLimit(part, check.purpose);
  const open = { form, part, work, limit };
  if (event.type === 'EARLY_STOP') return stopEarly(check, run, open, event.at);
  if (event.type === 'FINISH_PART') return finishPart(check, run, open, event.at);
  const next = nextWork(open, event);
  if (typeof next === 'string') return next;
  // A mark that is already set gives back the same work object, and so the same check, which a
  // caller can tell by identity.
  return next === work
    ? check
    : { ...check, run: { ...run, works: { ...run.works, [part]: next } } };
}

function nextWork({ part, work, limit }: OpenPart, event: PartWorkEvent): PartWork | string {
  switch (event.type) {
    case 'START':
      if (work.begun) return 'This part has already started.';
      return { ...work, begun: true, running_since: event.at };
    case 'RESTART':
      // Starting over drops the timer, the self-corrections and the Igbo note too, so it is
      // refused while any answer is marked. Afterwards START is needed again.
      if (work.responses.some(response => response !== null)) {
        return 'Answers are already marked.';
      }
      return newPartWork(work.responses.length);
    case 'MARK':
      return withResponse(work, event.index, event.correct);
    case 'CLEAR':
      return withResponse(work, event.index, null);
    case 'PAUSE': {
      if (!work.running_since) return 'The timer is not running.';
      const banked_sec = partElapsedSec(work, event.at, limit);
      // A pause at or past the limit ends the timer for good: 45 banked seconds plus 20 running
      // are capped at 60, which sets stopped, and RESUME is then refused.
      const stopped = limit !== null && banked_sec >= limit;
      return { ...work, banked_sec, running_since: null, stopped };
    }
    case 'RESUME':
      // Resuming a running timer would overwrite running_since and lose the seconds since it was
      // set.
      if (work.stopped || work.running_since) return 'Nothing to resume.';
      return { ...work, running_since: event.at };
    case 'TIME_UP':
      if (limit === null) return 'This part has no timer.';
      if (work.stopped) return 'The timer has already stopped.';
      // Banks the full limit and not the measured time, so a signal that comes early or late makes
      // no difference.
      return { ...work, banked_sec: limit, running_since: null, stopped: true };
    case 'STOP': {
      if (work.stopped) return 'The timer has already stopped.';
      const banked_sec = partElapsedSec(work, event.at, limit);
      return { ...work, banked_sec, running_since: null, stopped: true };
    }
    case 'SET_SELF_CORRECTIONS':
      if (part !== '4B') return 'Self-corrections are counted on 4B only.';
      if (!isCountUpTo(event.count, work.responses.length)) return 'That is not a valid count.';
      return withChanges(work, { self_corrections: event.count });
    case 'SET_IGBO_BRIDGE':
      if (part !== 'subtest5_understand') return 'Igbo answers are noted on Understand only.';
      return withChanges(work, { used_igbo_bridge: event.used });
  }
}

function withResponse(work: PartWork, index: number, response: boolean | null): PartWork | string {
  // The highest index is one below the length, so a part without items refuses every index.
  if (!isCountUpTo(index, work.responses.length - 1)) return 'There is no such item.';
  return work.responses[index] === response
    ? work
    : { ...work, responses: spliced(work.responses, index, 1, response) };
}

function isCountUpTo(value: number, max: number): boolean {
  return Number.isInteger(value) && value >= 0 && value <= max;
}

function stopEarly(
  check: SkillCheck,
  run: SkillCheckRun,
  open: OpenPart,
  at: string,
): SkillCheck | string {
  const { form, part, work } = open;
  if (!canEarlyStop(form, part, work)) {
    return 'Early stop needs the whole first row marked wrong.';
  }
  // Cannot be null here, because canEarlyStop is false for parts without an early stop.
  const count = earlyStopAfter(form, part)!;
  // Rewrites the marks: with a count of 5 and 8 items, five become wrong and three unmarked, even
  // if some of those three had been marked.
  return withFinishedPart(check, run, open, {
    responses: work.responses.map((_, index) => (index < count ? false : null)),
    elapsed_sec: partElapsedSec(work, at, open.limit),
    early_stop: true,
  });
}

function finishPart(
  check: SkillCheck,
  run: SkillCheckRun,
  open: OpenPart,
  at: string,
): SkillCheck | string {
  const { work, limit } = open;
  const elapsed_sec = partElapsedSec(work, at, limit);
  // A timed part needs a stopped timer or a full limit; one still running past its limit can be
  // finished without TIME_UP. Untimed parts skip this test.
  if (limit !== null && !work.stopped && elapsed_sec < limit) return 'Stop the timer first.';
  return withFinishedPart(check, run, open, {
    responses: work.responses,
    elapsed_sec,
    early_stop: false,
  });
}

function withFinishedPart(
  check: SkillCheck,
  run: SkillCheckRun,
  { form, part, work }: OpenPart,
  marking: { responses: (boolean | null)[]; elapsed_sec: number; early_stop: boolean },
): SkillCheck {
  // Scoring runs before the result is stored, so `passage` is the 4B result held so far, or null
  // if there is none.
  const result = scorePart({
    part,
    purpose: check.purpose,
    ...marking,
    untaught: check.purpose === 'MOVE_UP_CHECK' ? untaughtWords(form, run.track) : [],
    self_corrections: work.self_corrections,
    used_igbo_bridge: work.used_igbo_bridge,
    passage: partResult(check.subtests, '4B'),
  });
  // Removes the part's work and clears current, so further events are refused until a part is open
  // again.
  const { [part]: _, ...works } = run.works;
  return {
    ...check,
    subtests: withPartResult(check.subtests, part, result),
    run: { ...run, current: null, works },
  };
}
