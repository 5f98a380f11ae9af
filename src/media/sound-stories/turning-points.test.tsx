/*
 * Builds sound stories on a mounted stage and checks, at chosen seconds, what is visible, where it
 * stands and how it is shaped. Most tests go through `watch`, which builds a story once and
 * returns a function that draws a time and then queries the elements, so one test can jump back
 * and forth within the same story. The table of full clips reads cue lists instead and draws
 * nothing.
 */
import { expect, it } from 'vitest';
import { FULL_CLIPS, newStage } from '../../testing/media/stage.ts';
import { mount } from '../../testing/mount.tsx';
import { buildStory } from './build-story.ts';
import { loadStory } from './registry.ts';

/** Gives what can be seen of the story at a time, among the elements that a selector names. */
async function watch(sound: string) {
  const stage = newStage(mount(null));
  const draw = await buildStory(stage, await loadStory(sound));
  return (t: number, selector: string) => {
    draw(t);
    const all = [...stage.querySelectorAll(selector)];
    // `closest` starts at the node itself, so a node counts as hidden when it or an ancestor has
    // the attribute. Opacity is not looked at: a fully faded element still counts as seen.
    return all.filter(node => !node.closest('[display="none"]'));
  };
}

const mouth = (who: string, shape: string) => `[data-character="${who}"] [data-mouth="${shape}"]`;

// biome-ignore format: a table.
const APPEARANCES: [sound: string, what: string, selector: string, seen: number[], unseen: number[]][] = [
  ['ai', 'the first half of the glide', mouth('ada', 'e'), [17.91, 18.27], [17.89, 18.29]],
  ['ai', 'the second half of the glide', mouth('ada', 'ee'), [18.29, 18.69], [18.27, 18.71]],
  ['b', 'the dusk', '[data-prop="veil"]', [0, 13], [15.41]],
  ['b', 'a shut bud', '[data-part="bud"]', [0, 16.9], [17.2]],
  ['b', 'an open flower', '[data-part="head"]', [15.7], [15.5]],
  ['c_k', 'Grandma', '[data-character="grandma"]', [22], [0, 21.3]],
  ['e', 'the sound', mouth('obi', 'e'), [18.41, 18.51], [18.39, 18.53]],
  ['e', 'the question mark', '[data-prop="question"]', [18.21, 19.4], [18.19, 19.42]],
  ['e', 'the hen', '[data-prop="hen"]', [20.1], [0, 19.99]],
  ['ee', 'the wide smile', mouth('ada', 'ee'), [22.21, 23.69, 27.89], [11, 23.71]],
  ['h', 'the loose pair of glasses', '[data-prop="specs"]', [4.51, 19.9], [4.49, 20.2]],
  ['d', 'the first card', '[data-card]', [2.8, 21.5], [0, 2.69, 22.3]],
  ['d', 'the tick for the pen', '[data-tick="pen"]', [18.6], [6, 17.5, 18.49]],
  ['i', 'the fish on the heap', '[data-prop="first-fish"]', [0, 22.99], [23.01, 29]],
  ['i', 'the fish for Chika', '[data-prop="travelling-fish"]', [23.01, 29], [0, 22.99]],
  ['i', 'the dot over the finger', '[data-mark="dot"]', [18.3, 20.6, 26], [18, 22.3, 28]],
  ['j', 'the sound', mouth('chidi', 'u'), [20.21, 20.49, 22.89], [20.19, 20.51]],
  ['m', 'the crying face', '[data-face="crying"]', [0, 12, 22.8], [24.4, 29]],
  ['m', 'the sleeping face', '[data-face="asleep"]', [26.5], [0, 25.9]],
  ['m', 'music', '[data-prop="notes"] > *', [12, 21.3, 25.9], [9, 15, 21.1, 28]],
  ['n', 'the open eyes of Nedu', '[data-face="awake"]', [0, 22.3, 22.8], [22.45, 23.41, 27]],
  ['n', 'the rattle', '[data-prop="rattle"]', [11, 14], [10.85, 14.2]],
  ['n', 'the hum', mouth('ada', 'l'), [21.76, 22.79, 25.59], [21.74, 22.81, 25.61]],
  ['o', "an orange in Mama's basket", '[data-prop="shopping"] > *', [14.11, 16.8], [14.09, 17.5]],
];

it.each(APPEARANCES)('%s: %s shows at its time only', async (sound, _, selector, seen, unseen) => {
  const at = await watch(sound);
  // Filtering both lists together checks both directions at once: a seen time that shows nothing
  // drops out, and an unseen time that shows something is added. For the open flower, [15.7, 15.5]
  // must come down to [15.7].
  expect([...seen, ...unseen].filter(t => at(t, selector).length > 0)).toEqual(seen);
});

it('c_k: the door shakes a little at a soft knock, fully at a loud one, and not between', async () => {
  const at = await watch('c_k');
  // Reads the sideways move from the first transform of the door, less its resting x of 66. A soft
  // knock gives 0.625, a quarter of the loud one's 2.5.
  const shift = (t: number) =>
    (at(t, '[data-part="door"]')[0] as SVGGElement).transform.baseVal.getItem(0).matrix.e - 66;
  expect([5.8, 18.1, 18.5, 22].map(shift)).toEqual([0.625, 2.5, 0, 0]);
});

it('g: Ada moves her legs while she walks and runs, and folds them only to sit', async () => {
  const at = await watch('g');
  // Compares the path data, which stays the same when the whole figure is merely moved by a
  // transform. The child selectors keep out the arms, which lie in deeper groups.
  const leg = (t: number) => at(t, '[data-character="ada"] > g > path')[0]!.getAttribute('d');
  const [standing, walking, running, sitting] = [5, 2.2, 8.5, 17].map(leg);
  expect(new Set([standing, walking, running, sitting]).size).toBe(4);
  // Drawn after second 17, so this also shows that going back in time unfolds the legs again.
  expect(leg(12)).toBe(standing);
});

it('g: the frog is wholly under the water while it is gone', async () => {
  const at = await watch('g');
  const top = (t: number, name: string) =>
    at(t, `[data-prop="${name}"]`)[0]!.getBoundingClientRect().top;
  // Screen y grows downwards, so the frog is under when its top edge lies more than 10 pixels
  // below that of the stream.
  const isUnder = (t: number) => top(t, 'frog') > top(t, 'stream') + 10;
  expect([9, 10.7, 16.7, 17.6, 20].filter(isUnder)).toEqual([10.7, 16.7]);
});

// biome-ignore format: a table.
it.each([
  ['ai', 'c10', 56.3], ['b', 'c10', 57.25], ['c_k', 'c10n', 55.5], ['e', 'c10', 55.3],
  ['ee', 'c10', 54.2], ['f', 'c10', 56.9], ['g', 'c10', 57.55], ['h', 'c10', 53.4],
])('the full clip of %s ends on %s at %d s', async (sound, name, at) => {
  const { CUES } = await FULL_CLIPS.get(sound)!();
  // Takes the last cue in list order and compares only its name and time.
  expect(CUES.at(-1)?.slice(0, 2)).toEqual([name, at]);
});

it('d: the question cards stay where they are when the camera closes in', async () => {
  const at = await watch('d');
  // `toJSON` turns the rectangle into a plain object, whose numbers `toEqual` can compare.
  const box = (t: number, selector: string) => at(t, selector)[0]!.getBoundingClientRect().toJSON();
  const mama = '[data-character="mama"]';
  // Proves that the camera has closed in; without this, the card would also stay put under a
  // camera that never moved.
  expect(box(14, mama).height).toBeGreaterThan(1.3 * box(6, mama).height);
  expect(box(14, '[data-card="book"]')).toEqual(box(6, '[data-card="book"]'));
});

it('l: the light opens with the flame and grows as the lamp is lifted', async () => {
  const at = await watch('l');
  const night = (t: number) => {
    const layer = at(t, '[data-layer="night"]')[0]!;
    // The fill has the form `url(#id)`; cutting four characters in front and one behind leaves
    // `#id`, a selector for the gradient that makes the hole.
    const [hole] = at(t, layer.getAttribute('fill')!.slice(4, -1));
    return [Number(hole!.getAttribute('r')), Number(layer.getAttribute('fill-opacity'))];
  };
  // In turn: no hole before the flame, a hole of 170 in an equally dark night, then a wider hole
  // in a paler night.
  expect([5.2, 9, 18].map(night)).toEqual([
    [0, 0.9],
    [170, 0.9],
    [560, 0.62],
  ]);
});
