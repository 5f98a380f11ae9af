/*
 * Drives a StoryPlayback by hand, with a story of 3 seconds and an output that only takes notes.
 * Time passes solely through advance, so no test waits for a clock or plays a sound. One list
 * keeps what would be heard, in order, and the other keeps the times that were drawn.
 */
import { expect, it } from 'vitest';
import type { CueTiming } from '../../../rules/media/sound-stories/cue-timing.ts';
import { StoryPlayback } from './story-playback.ts';

/**
 * Two cues share second 2, which shows that they start in the order of the list.
 */
const TIMING: CueTiming = {
  id: 's',
  length: 3,
  cues: [
    { name: 'intro', kind: 'say', at: 0.5, dur: 1, text: 'Hello.' },
    { name: 'knock', kind: 'sfx', at: 2, dur: 0.2 },
    { name: 's1', kind: 'sound', at: 2, dur: 0.5, sound: 's' },
  ],
};

/**
 * The story comes back already playing: 'announce' is in the log, and the constructor has drawn 0.
 */
function playing() {
  const log: string[] = [];
  const drawn: number[] = [];
  const story = new StoryPlayback(TIMING, {
    draw: t => drawn.push(t),
    announce: () => log.push('announce'),
    start({ name, kind }) {
      log.push(name);
      if (kind === 'sound') return null;
      return { pause: () => log.push(`pause ${name}`), resume: () => log.push(`resume ${name}`) };
    },
  });
  story.play();
  /** What is heard while this many seconds pass, and since it was last asked. */
  const heardIn = (seconds: number) => {
    // A sixteenth is exact in binary and shorter than the longest step, so 2 seconds are 32 steps
    // that end at exactly 2.
    for (let frame = 0; frame < seconds * 16; frame++) story.advance(1 / 16);
    return log.splice(0);
  };
  return { story, drawn, heardIn };
}

it('every cue sounds once and in order; at the end the story stops and can be played again', () => {
  const { story, heardIn } = playing();
  expect(heardIn(5)).toEqual(['announce', 'intro', 'knock', 's1']);
  expect([story.position, story.isPlaying.value]).toEqual([3, false]);
  story.play();
  // Play at the end seeks to 0 first, so the old clips are paused before the announcement.
  expect(heardIn(1)).toEqual(['pause intro', 'pause knock', 'announce', 'intro']);
});

it('a long frame does not skip ahead, and an early time stamp does not go back', () => {
  const { story, drawn } = playing();
  story.advance(-0.01);
  story.advance(60);
  // The first 0 is the constructor's, the second is -0.01 held at 0, and 60 seconds count as 0.1.
  expect(drawn).toEqual([0, 0, 0.1]);
});

it('a pause holds the clock and the clips, but not the sound itself', () => {
  const { story, heardIn } = playing();
  heardIn(2);
  story.pause();
  expect(heardIn(5)).toEqual(['pause intro', 'pause knock']);
  expect(story.position).toBe(2);
  story.play();
  expect(heardIn(0.5)).toEqual(['announce', 'resume intro', 'resume knock']);
});

it('a seek silences the clips, skips what lies behind it and arms the rest again', () => {
  const { story, heardIn } = playing();
  heardIn(1);
  story.seek(2);
  expect(heardIn(0.5)).toEqual(['pause intro']);
  story.seek(0.75);
  // From 0.75 the intro at 0.5 stays behind, while both cues at 2 lie ahead again and sound once
  // more.
  expect(heardIn(1.5)).toEqual(['knock', 's1']);
});

it('a seek while paused is drawn at once, within the story, and in silence', () => {
  const { story, drawn, heardIn } = playing();
  story.pause();
  story.seek(-5);
  story.seek(99);
  expect(drawn.slice(1)).toEqual([0, 3]);
  expect(heardIn(1)).toEqual(['announce']);
});
