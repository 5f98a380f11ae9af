/*
 * Feeds fixed times and positions into the clock functions, so no timer has to be faked. Songs are
 * checked by position and by the samples of their click track, stations by short scripts of
 * actions run through `stepStationClock`, and screen time around its thresholds.
 */
import { describe, expect, test } from 'vitest';
import { eyeRestSecondsLeft, screenTime } from './screen-time.ts';
import { songClickWav } from './song-clicks.ts';
import { songPosition, toggleSong } from './song-clock.ts';
import {
  INITIAL_STATIONS,
  type StationClockAction,
  stationLevelAt,
  stationMsLeft,
  stepStationClock,
} from './station-clock.ts';

describe('a song of two lines at 60 beats a minute', () => {
  const line = { text: 'La', action: 'Clap', beats: 4 };
  // A beat lasts 1000 ms here, so the count-in ends at 4000, the first line at 8000 and the song
  // at 12,000.
  const song = { bpm: 60, lines: [line, line] };

  test.each([
    [0, { line: null, counting_in: true, finished: false, next_change_ms: 4000 }],
    [4000, { line: 0, counting_in: false, finished: false, next_change_ms: 4000 }],
    [11_500, { line: 1, counting_in: false, finished: false, next_change_ms: 500 }],
    [12_000, { line: null, counting_in: false, finished: true, next_change_ms: null }],
  ])('at %i ms', (position, expected) => {
    expect(songPosition(song, position)).toEqual(expected);
  });

  test('"play" leaves it playing, and starts it from the top once it is over', () => {
    const playing = { status: 'PLAYING', offset_ms: 2000, started_at_ms: 0 } as const;
    // The offset counts too: 2000 + 9999 is 1 ms short of the 12,000 ms song, so the same object
    // comes back; one millisecond later the song is over.
    expect(toggleSong(playing, song, 9999, true)).toBe(playing);
    expect(toggleSong(playing, song, 10_000, true)).toEqual({
      status: 'PLAYING',
      offset_ms: 0,
      started_at_ms: 10_000,
    });
  });

  test('its click track has a click on every beat, the loudest where a line begins', () => {
    const wav = songClickWav(song);
    // 12 s at 11,025 samples a second, 2 bytes each, is 264,600 bytes, plus 44 of header.
    expect(wav).toHaveLength(264_644);
    const samples = new Int16Array(wav.buffer, 44);
    // The first sample of a click is sin(0), so zero for every kind; the second one tells them
    // apart.
    const secondOf = (beat: number) => samples[beat * 11_025 + 1];
    const click = (amplitude: number, hertz: number) => {
      const t = 1 / 11_025;
      return Math.round(
        amplitude * Math.exp(-t / 0.015) * Math.sin(2 * Math.PI * hertz * t) * 0.6 * 32_767,
      );
    };
    // Beat 3 ends the count-in, 4 and 8 open a line, and 5 lies inside one.
    expect([3, 4, 5, 8].map(secondOf)).toEqual([
      click(0.5, 1320),
      click(0.9, 880),
      click(0.55, 660),
      click(0.9, 880),
    ]);
    // A click of 0.06 s rounds to 662 samples, so the rest of the first beat must be silent.
    expect(samples.subarray(662, 11_025).some(sample => sample !== 0)).toBe(false);
  });
});

describe('the station clock', () => {
  /** `GO@0 TICK@25`: actions with their minutes. */
  const after = (script: string) =>
    script.split(' ').reduce((stations, step) => {
      const [action, minute = 0] = step.split('@');
      return stepStationClock(stations, action as StationClockAction, Number(minute) * 60_000);
    }, INITIAL_STATIONS);
  const shorter = (count: number) => Array(count).fill('SHORTER').join(' ');

  test.each([
    ['GO@0 TICK@9', 9, 'RUNNING', 0, 1],
    ['GO@0 TICK@25', 25, 'RUNNING', 2, 5],
    ['GO@0 TICK@31', 31, 'DONE', 2, 0],
    ['GO@0 GO@4 TICK@50', 50, 'PAUSED', 0, 6],
    ['GO@0 GO@4 GO@20 TICK@27', 27, 'RUNNING', 1, 9],
    ['GO@0 GO@4 NEXT@5', 9, 'PAUSED', 1, 10],
    ['NEXT NEXT NEXT GO NEXT', 0, 'DONE', 2, 0],
    ['LONGER GO@0 NEXT@1 RESET', 5, 'READY', 0, 11],
    [shorter(9), 0, 'READY', 0, 3],
    // Shortened below what it had run: the other two stations still get their time.
    [`GO@0 GO@9 ${shorter(7)} GO@10 TICK@10`, 10, 'RUNNING', 1, 3],
  ])('%s, at minute %i: %s at station %i with %i minutes left', (script, minute, ...expected) => {
    // In `GO@0 GO@4 GO@20 TICK@27` the pause keeps 4 minutes, the 6 left run out at 26, and the
    // second station has 9 of its 10 left at 27.
    const stations = after(script);
    const left = stationMsLeft(stations, minute * 60_000) / 60_000;
    expect([stations.clock, stations.rotation, left]).toEqual(expected);
  });

  test('at each move every group goes one station on', () => {
    const board = (rotation: number) => [0, 1, 2].map(at => stationLevelAt(rotation, at)).join(' ');
    expect([0, 1, 2].map(board)).toEqual(['UGO ODUM ENYI', 'ENYI UGO ODUM', 'ODUM ENYI UGO']);
  });
});

// In the fourth row, 1000 s counted before plus 80 s reach 1080, so the reminder is due and the
// next change is the nudge, 280 s on.
test.each([
  [0, 0, 359_500, false, false, 500],
  [0, 0, 360_000, true, false, 720_000],
  [1000, 0, 30_000, false, false, 50_000],
  [1000, 0, 80_000, false, true, 280_000],
  [1000, 0, 360_000, true, true, null],
  [1000, null, 999_000, false, false, null],
])(
  'screen time after %i s, lit since %s, at %i ms',
  (screen_sec, screen_since_ms, now, nudge, remind, next_change_ms) => {
    expect(screenTime({ screen_sec, screen_since_ms }, now)).toMatchObject({
      nudge,
      remind,
      next_change_ms,
    });
  },
);

test('an eye rest shows 0 only when it is over', () => {
  const left = (now: number) => eyeRestSecondsLeft({ until_ms: 20_000 }, now);
  // Rounding up still shows 1 at 19,999, and the lower bound of 0 holds 5 s past the end.
  expect([0, 19_999, 25_000].map(left)).toEqual([20, 1, 0]);
});
