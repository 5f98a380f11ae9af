/*
 * Stages the chanting of lines on a beat. The layers are made once, from back to front, and the
 * function returned then works from the time: cues give the hits, and the hits give one beat value
 * that drives the bounce, the arms and the callers' own drawings. The line of words is the
 * exception, as its elements are emptied and made anew at each call.
 */
import type { Colour } from '../../../rules/media/characters.ts';
import type { Point } from '../../../rules/media/point.ts';
import type { Mouth } from '../../../rules/media/rig/faces.ts';
import type { ChantLine } from '../../../rules/media/sound-stories/full-clip.ts';
import { blinkAt, riseFall } from '../../../rules/media/timing.ts';
import { type Arms, type CharacterPose, makeCharacter, type Who } from '../character/character.ts';
import { popLetters } from '../effects.ts';
import type { Build, Kit, Span } from '../kit.ts';
import { rect } from '../shapes.ts';
import { el, STYLE, set, text, UI } from '../stage.ts';
import { cue, during } from '../timeline.ts';
import { softBackdrop } from './soft-backdrop.ts';

/** The beat swells to 1 at every hit. */
type DrawOnBeat = (t: number, beat: number) => void;

export interface ChantOptions {
  /** The cues of the beats. */
  hits: readonly string[];
  letter: string;
  /**
   * Shown only while the cue of a hit lasts, unless `pose` gives a mouth of its own.
   */
  mouth?: Mouth;
  lines?: readonly ChantLine[];
  /** Where the letters pop up, in turn. */
  spots?: readonly Point[];
  who?: Who;
  x?: number;
  y?: number;
  k?: number;
  back?: Build<DrawOnBeat>;
  front?: Build<DrawOnBeat>;
  /**
   * What it returns overrides the default pose, but its arms are merged side by side, so it may
   * give just one.
   */
  pose?: (t: number, beat: number, arms: Required<Arms>) => CharacterPose | undefined;
  bg?: Colour;
}

// biome-ignore format: a table.
const SPOTS: readonly Point[] = [[150, 120], [330, 95], [640, 90], [950, 95], [1130, 120], [790, 110], [490, 110]];
const LINE_SIZE = 56;
const LINE_WIDTH = 940;

/** On every beat the character bounces, the letter pops up and the next word of the line lights. */
export function chantSection(kit: Kit, span: Span, options: ChantOptions): void {
  const { hits, letter, mouth, lines, spots = SPOTS, who = 'ada', bg = UI.bgChant } = options;
  const { x = 470, y = 612, k = 2.9 } = options;
  kit.section('chant', span, { bg }, group => {
    const { soft } = STYLE;
    const backdrop = softBackdrop(group, 'chant');
    const drawBack = options.back?.(el(group, 'g'));
    const pops = el(group, 'g');
    const character = makeCharacter(group, who);
    const drawFront = options.front?.(el(group, 'g'));
    const words = el(group, 'g');
    return t => {
      const times = hits.map(name => cue(name).at);
      // The strongest hit counts, so hits close together do not add up. The 0 keeps the beat valid
      // when there are no hits.
      const beat = Math.max(0, ...times.map(at => (soft ? softBeat : sharpBeat)(t - at)));
      backdrop?.pose(t);
      drawBack?.(t, beat);
      // Spots are reused in turn, so with the default seven the eighth letter is back at the
      // first; a list given here must not be empty. The tilt cycles through -8, 0 and 8 degrees.
      const events = times.map((when, index) => {
        return { when, at: spots[index % spots.length]!, rot: ((index % 3) - 1) * 8 };
      });
      popLetters(pops, t, events, letter);
      const arm = { a: 40 + 25 * beat, b: 20 };
      const arms = { l: arm, r: arm };
      const fields = options.pose?.(t, beat, arms);
      // The order matters: `fields` may replace any default, and `arms` comes last so that one arm
      // given there does not drop the other. At a full beat the character stands 20 higher, at 592
      // by default.
      character.pose({
        x,
        y: y - 20 * beat,
        k,
        blink: blinkAt(t),
        headTilt: 6 * Math.sin(4.2 * t),
        squash: soft ? bounceSquash(beat) : 0,
        mouth: hits.some(name => during(t, name)) ? mouth : null,
        ...fields,
        arms: { ...arms, ...fields?.arms },
      });
      drawFront?.(t, beat);
      if (lines) litLines(words, t, lines);
    };
  });
}

/** The long hit that ends the line being chanted: the action is shown on it. */
export function chantKey(t: number, secondFrom = 'c9'): string {
  return t < cue(secondFrom).at ? 'c5' : 'c10';
}

/** The beat and the squash of the soft style, for a thing that must bounce with the character. */
export function chantBounce(t: number, hits: readonly string[]): { beat: number; squash: number } {
  // The same sum as in the section's soft style, so a thing moves in step with the character only
  // if it is given the same hits.
  const beat = Math.max(0, ...hits.map(name => softBeat(t - cue(name).at)));
  return { beat, squash: bounceSquash(beat) };
}

function softBeat(since: number): number {
  return riseFall(since, -0.2, 0.08, 0.08, 0.6);
}

function sharpBeat(since: number): number {
  // Jumps to 1 on the hit and falls evenly: 0.08 after it the beat is 0.75, and from 0.32 on it is
  // 0.
  return since >= 0 && since < 0.32 ? 1 - since / 0.32 : 0;
}

/** Stretched on the way, squashed at the top. */
function bounceSquash(beat: number): number {
  const top = Math.max(0, beat - 0.65) / 0.35;
  // At beat 0.45 the stretch is fullest and the result is -0.5; at beat 1 only the squash is left,
  // 0.9. Up to beat 0.2 it is 0, so the character rests in its own shape.
  return 0.9 * top - 0.5 * Math.max(0, 1 - Math.abs(beat - 0.45) / 0.25);
}

function litLines(group: Element, t: number, lines: readonly ChantLine[]): void {
  group.replaceChildren();
  // Takes the last line whose first word starts within 0.4 from now, so a line shows up early and
  // stays until the next one takes over. The lines must be in order of time; an empty one is
  // passed over.
  const current = lines.findLast(([first]) => first && cue(first.cue).at <= t + 0.4);
  if (!current) return;
  rect(group, [160, 628, 960, 80, 40], '#FFFFFF', { opacity: 0.92 });
  const node = text(group, '', { x: 640, y: 687, 'font-size': LINE_SIZE });
  for (const [index, word] of current.entries()) {
    // A word lights 0.05 before its cue and stays lit as long as its line is shown.
    const fill = t >= cue(word.cue).at - 0.05 ? UI.text : UI.faint;
    el(node, 'tspan', { fill }).textContent = index === 0 ? word.text : ` ${word.text}`;
  }
  const width = node.getComputedTextLength();
  if (width > LINE_WIDTH) set(node, 'font-size', (LINE_SIZE * LINE_WIDTH) / width);
}
