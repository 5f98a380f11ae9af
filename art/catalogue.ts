// What the kit can draw beyond single things, as scenes for the check sheets. None of it ships.
import { bird, chick, cock, duck, hen } from './kit/animals/birds.ts';
import { cat } from './kit/animals/cat.ts';
import { dog } from './kit/animals/dog.ts';
import { dez, enyi, odum, ugoTheEagle } from './kit/animals/friends.ts';
import { frog, toad } from './kit/animals/frog.ts';
import { goat } from './kit/animals/goat.ts';
import { pig } from './kit/animals/pig.ts';
import { ram, sheep } from './kit/animals/sheep.ts';
import { ant, bee, beetle, fish, rat, snail } from './kit/animals/small-animals.ts';
import { arrange, type Drawing, put, within } from './kit/pen.ts';
import { baby } from './kit/people/baby.ts';
import { CAST } from './kit/people/cast.ts';
import { crowd } from './kit/people/crowd.ts';
import { FACES } from './kit/people/faces.ts';
import { frim } from './kit/people/frim.ts';
import { head } from './kit/people/head.ts';
import { person } from './kit/people/person.ts';
import { POSES } from './kit/people/poses.ts';
import { PLACES } from './kit/places/places.ts';
import { type Scenes, wordPicture } from './kit/scene.ts';
import { boot, sock } from './kit/things/clothing.ts';
import { basket } from './kit/things/containers.ts';
import { bed, blanket } from './kit/things/furniture.ts';
import { brimmedHat, cap, chiefCap, cookHat, crown, wig } from './kit/things/hats.ts';
import { potOnFire } from './kit/things/kitchen.ts';
import { wallow } from './kit/things/outdoors.ts';
import { paddle } from './kit/things/tools.ts';
import { boat, bus, van } from './kit/things/vehicles.ts';

/**
 * Object.keys gives plain strings, so the cast restores the literal names that person, head and
 * the pose and face options ask for. It holds only while a table has no keys beyond its declared
 * type. The scenes built from a table follow its own order.
 */
const namesOf = <T extends object>(table: T) => Object.keys(table) as (keyof T & string)[];
/**
 * Sets drawings side by side on one ground line. The gap runs from one (0, 0) to the next and not
 * between edges, so it has to allow for the width of the drawings: row(200, a, b, c) puts them at
 * x 0, 200 and 400. The result is itself a drawing, so put can move a whole row down to make a
 * second one.
 */
const row = (gap: number, ...drawings: Drawing[]) =>
  drawings.map((drawing, i) => put(drawing, { at: [i * gap, 0] }));

/**
 * Each key becomes part of a scene's name, and each function is called with run, lie and walk
 * besides its default pose, so a new entry has to take them all. The key dog is also compared as a
 * string: it gets dig in the place of walk.
 */
const FOUR_LEGGED = { goat, sheep, ram, dog, pig };
/**
 * These are called with run, sit and flap. The chick and the small bird have no run pose, which is
 * why they cannot join this table and share an entry of their own.
 */
const BIRDS = { hen, cock, duck };
/**
 * Made once when the module loads, then each shown on a head, three to a row: the fifth, i = 4,
 * goes to [200, 200]. The layout has two rows only, so a seventh, i = 6, would land at [0, 200] on
 * top of the fourth.
 */
const HATS = [cap(), brimmedHat(), chiefCap(), crown(), cookHat(), wig()];

// biome-ignore format: a table
const SPECIMENS: [string, Drawing][] = [
  ...namesOf(CAST).map((name): [string, Drawing] => [`cast ${name}`, person(name)]),
  ['cast crowd', crowd()],
  ['cast baby', row(190, baby('sit', { face: 'crying' }), baby('wrapped', { face: 'asleep' }))],
  ['cast frim', frim({ face: 'glad' })],
  ['cast hats', HATS.map((hat, i) => put(head(CAST.obi, { hat }), { at: [(i % 3) * 200, i < 3 ? 0 : 200] }))],
  ...namesOf(POSES).map((pose): [string, Drawing] => [`pose ${pose}`, pose === 'lie' ? person('ada', pose) : row(270, person('obi', pose), person('mama', pose))]),
  ...namesOf(FACES).map((face): [string, Drawing] => [`face ${face}`, head(CAST.obi, { face })]),
  ...Object.entries(FOUR_LEGGED).map(([name, draw]): [string, Drawing] => [`animal ${name}`, [
    row(300, draw(), draw('run', { mouth: 'open' })),
    put(row(300, draw('lie', { eyes: 'closed' }), name === 'dog' ? dog('dig') : draw('walk', { neck: 80, mouth: 'lick' })), { at: [0, 220] }),
  ]]),
  ...Object.entries(BIRDS).map(([name, draw]): [string, Drawing] => [`animal ${name}`, [
    row(220, draw(), draw('run', { mouth: 'open' })),
    put(row(220, draw('sit', { eyes: 'closed' }), draw('flap')), { at: [0, 190] }),
  ]]),
  ['in bed', within(bed(), put(person('obi', 'lie', { face: 'asleep', shadow: false }), { at: [0, -78] }))],
  ['in bed, sitting', within(bed(), put(person('ada', 'sitUp', { arms: 'cheer', shadow: false }), { at: [-90, -78] }))],
  ['in a blanket', [person('obi', 'lie', { face: 'asleep' }), blanket()]],
  ['in a boat', [within(boat(), put(person('ada', 'row', { shadow: false }), { at: [-40, -50] })), put(paddle(), { at: [-14, -112], rot: 34 })]],
  ['in a bus', within(bus(), arrange([[-270, -70, 1, person('ada', 'sit', { shadow: false })], [80, -66, 0.8, person('grandma', 'sit', { shadow: false })]]))],
  ['in mud', within(wallow(), put(person('man', 'floor', { arms: 'shrug', shadow: false }), { at: [0, 16] }))],
  ['in a van', [van(), put(person('trader', 'carry', { onHead: within(basket()) }), { at: [400, 0] })]],
  ['in socks', person('ugo', 'hop', { shoes: [boot(), sock()], hat: cap() })],
  ['in a pot', potOnFire(put(hen('sit', { shadow: false }), { at: [0, 30] }))],
  ['animal cat', [row(220, cat(), cat('curl', { eyes: 'closed' })), put(cat('leap', { mouth: 'open' }), { at: [110, 110] })]],
  ['animal frog, toad', [row(200, frog(), toad()), put(frog('leap', { mouth: 'open' }), { at: [110, 80] })]],
  ['animal chick, bird', [row(100, chick(), chick('flap', { mouth: 'open' }), chick('sit', { eyes: 'closed' })), put(row(150, bird(), bird('flap')), { at: [30, 120] })]],
  ['animal fish, snail, rat', [row(200, fish(), fish({ teeth: true })), put(row(230, snail(), rat()), { at: [0, 170] })]],
  ['animal dez', row(260, dez(), dez({ pose: 'walk', face: 'glad', far: [96, -120] }), dez({ pose: 'sit', face: 'happy' }))],
  ['animal enyi', row(300, enyi(), enyi({ pose: 'sit', face: 'glad', trunk: [120, -230] }))],
  ['animal odum', row(280, odum(), odum({ face: 'singing', near: [-96, -150], far: [100, -160] }))],
  ['animal ugo the eagle', row(330, ugoTheEagle(), ugoTheEagle({ pose: 'fly', near: 96, far: 96, face: 'glad' }))],
  ['animal ant, bee, beetle', [ant(), put(row(160, bee(), beetle()), { at: [-70, 100] })]],
];

/**
 * A name used twice would silently keep only the later scene; the first words, such as pose, face,
 * animal and place, keep the groups apart. specimensOf looks for an export called exactly SCENES,
 * so under another name these scenes would not be found.
 */
export const SCENES: Scenes = Object.fromEntries([
  ...SPECIMENS.map(([name, drawing]) => [name, wordPicture(name, drawing)]),
  ...namesOf(PLACES).map(place => [`place ${place}`, { says: place, place, cast: [] }]),
]);
