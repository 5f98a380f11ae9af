/*
 * Draws the picture that belongs to a station letter. A table maps the letter to a drawing, and
 * the wrapper supplies the view box, ink and line style, which shapes inherit unless they set
 * their own. The drawings therefore return bare shapes in the coordinates of one 240 by 130 box.
 */
import { palette } from '../../../rules/media/palette.ts';

/** What the children find at a station. */
export function StationPicture({ station }: { station: keyof typeof PICTURES }) {
  // The capital letter is needed: JSX would take a lower-case name for an HTML tag.
  const Picture = PICTURES[station];
  return (
    <svg
      viewBox="0 0 240 130"
      stroke="var(--ink)"
      stroke-width="3"
      stroke-linecap="round"
      stroke-linejoin="round"
      aria-hidden="true"
    >
      <Picture />
    </svg>
  );
}

/**
 * The keys are also the type of `station`, so a new entry widens what callers may pass. The table
 * can stand below its user because it is read at render time, after the module has run.
 */
const PICTURES = { A: ScreenOnStand, B: CapsAndBook, C: Mat };

function ScreenOnStand() {
  return (
    <>
      <path d="M120 94v16m0 0-30 17m30-17 30 17m-30-17v17" fill="none" stroke-width="4" />
      <rect x="42" y="8" width="156" height="86" fill={palette.white} />
      <rect x="34" y="3" width="172" height="9" rx="4" fill={palette.navy} />
      <Cap x={90} y={53} r={26} letter="s" />
      <Cap x={150} y={53} r={26} letter="a" isVowel />
    </>
  );
}

function CapsAndBook() {
  return (
    <>
      <path d="M44 62v60q38-6 76 5 38-11 76-5V62Z" fill={palette.red} />
      <path d="M120 62Q90 48 52 55v59q38-6 68 8 30-14 68-8V55q-38-7-68 7v60" fill={palette.cream} />
      <path
        d="M64 70q24-2 44 5M64 84q24-2 44 5M64 98q24-2 44 5M176 70q-24-2-44 5M176 84q-24-2-44 5M176 98q-24-2-44 5"
        fill="none"
        stroke={palette.stone}
      />
      <Cap x={72} y={24} r={20} letter="p" />
      <Cap x={120} y={24} r={20} letter="i" isVowel />
      <Cap x={168} y={24} r={20} letter="n" />
    </>
  );
}

function Mat() {
  // Twelve tufts on each long edge: x runs from 18 to 221.5 in front and from 54 to 186 at the
  // back, within the mat's edges. The front tufts lean outwards and the back ones inwards, in line
  // with the slanting sides: the leftmost go about 3.6 to the left and 3 to the right.
  const fringe = Array.from({ length: 12 }, (_, tuft) => {
    const [front, back] = [18 + tuft * 18.5, 54 + tuft * 12];
    return `M${front} 110l${(front - 120) / 28} 11M${back} 26l${(120 - back) / 22} -8`;
  });
  // The order is the layering. The fringe comes first, so the mat covers its roots. The outline is
  // drawn again at the end because the stripes run over it: the red one at y 38 reaches x 43 with
  // its round cap, past the edge at about 44.6.
  return (
    <>
      <path d={fringe.join('')} stroke={palette['wood-dark']} />
      <path d="M50 26h140l38 84H12Z" fill={palette.mat} />
      <path d="M46 38h148M20 98h200" stroke={palette.red} stroke-width="6" />
      <path d="M41 49h158M26 86h188" stroke={palette.leaf} stroke-width="4" />
      <path
        d="m48 67 18-11 18 11-18 12Zm54 0 18-11 18 11-18 12Zm54 0 18-11 18 11-18 12Z"
        fill={palette.blue}
        stroke="none"
      />
      <path d="M50 26h140l38 84H12Z" fill="none" />
    </>
  );
}

/**
 * Letter size and position follow the radius: 20 gives a font size of 27 and a baseline 7.2 below
 * the centre. The shift is needed because `text-anchor` centres sideways only. The letter turns
 * off the stroke that it would inherit from the SVG.
 */
function Cap(cap: { x: number; y: number; r: number; letter: string; isVowel?: boolean }) {
  const { x, y, r, letter, isVowel } = cap;
  return (
    <>
      <circle
        cx={x}
        cy={y}
        r={r}
        fill={isVowel ? 'var(--sun-soft)' : 'var(--accent-soft)'}
        stroke={isVowel ? 'var(--mark-vowel)' : 'var(--mark-consonant)'}
      />
      <text
        x={x}
        y={y + r * 0.36}
        font-size={r * 1.35}
        font-weight="700"
        text-anchor="middle"
        fill="var(--ink)"
        stroke="none"
      >
        {letter}
      </text>
    </>
  );
}
