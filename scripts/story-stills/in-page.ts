/*
 * Draws the stills of a story inside the browser page. The Node script calls drawStills through
 * page.evaluate and waits for its promise, so the sheet is complete before the screenshot is
 * taken.
 */
import '../../src/ui/styles.css';
import { buildStory } from '../../src/media/sound-stories/build-story.ts';
import { loadStory } from '../../src/media/sound-stories/registry.ts';
import { captionAt } from '../../src/rules/media/sound-stories/cue-timing.ts';
import { buildFullClip, FULL_CLIPS, newStage } from '../../src/testing/media/stage.ts';

const STILLS = 20;

async function drawStills(sound: string, asked: number[], teaching: boolean): Promise<void> {
  const story = await loadStory(sound);
  const clip = teaching ? await FULL_CLIPS.get(sound)?.() : undefined;
  if (teaching && !clip) throw new Error(`no full clip for ${sound}`);
  // The last second is the fade to white.
  const [from, to] = clip ? [clip.STORY_END, clip.LENGTH - 0.8] : [0, story.timing.length - 0.8];
  // With a span from 0 to 20 s the stills fall at 1, 2 and so on to 20: the start is left out, the
  // end is drawn.
  const even = Array.from({ length: STILLS }, (_, i) => from + ((i + 1) * (to - from)) / STILLS);
  const times = asked.length > 0 ? asked : even;

  const sheet = document.getElementById('sheet')!;
  // One still gets one column, three get two, and from ten on it stays at four.
  sheet.style.setProperty('--columns', String(Math.min(4, Math.ceil(Math.sqrt(times.length)))));
  for (const t of times) {
    const figure = sheet.appendChild(document.createElement('figure'));
    const stage = newStage(figure);
    // Built anew for every time, because each figure keeps its own stage standing at its own
    // moment.
    const draw = await (clip ? buildFullClip(stage, clip) : buildStory(stage, story));
    draw(t);
    figure.append(`${t.toFixed(2)}  ${captionAt(story.timing, t) ?? ''}`);
  }
}

// The functions of a module are not global, and page.evaluate finds this one by name on
// globalThis.
Object.assign(globalThis, { drawStills });
