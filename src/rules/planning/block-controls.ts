import type { ClubGameKind } from '../course/games/club-game/club-game-board.ts';
import type { PlanBlockType } from '../course/plan/block-types/block-catalogue.ts';
import type { KeyGroup, KeyItem } from '../course/run/live-keys.ts';

const item = (keys: string, does: string): KeyItem => ({ keys: keys.split(' '), does });
const note = (does: string): KeyItem => ({ keys: [], does });
/** The class sees the big screen, so the adults' notes are on a page of their own. */
const ON_RUN_PAGE = ' on the page "Run the session"';
const onRunPage = (what: string) => note(what + ON_RUN_PAGE);
const MUSIC = item('=', 'music');
const STAR = item('A', 'gives the class a star');
const CALL = note('Click a square for the number a child calls');

/**
 * The keys that steer each kind of block on the big screen, in the teacher's words. The most
 * important group comes first: a help line that grows too long keeps only two.
 */
export const BLOCK_CONTROLS: Readonly<Record<PlanBlockType, readonly KeyGroup[]>> = {
  silent_signal: [
    [item('→', 'next card'), item('←', 'back'), item('=', 'club song at the start')],
    [item('Space', 'plays the pure sound'), item('V', 'plays the story')],
    [note('Click the letter to hear it')],
  ],
  station_split: [
    [item('→', 'next word, card or line'), item('←', 'back')],
    [item('H', 'shows or hides the sound dots, not on the sound pages')],
    [item('M', 'covers or shows the dictation word')],
    [item('Space', 'next card or sound, shows the answer, or replays the letter')],
    [item('N', 'next tool; on the sound pages, goes straight to practice')],
  ],
  break: [[MUSIC], [item('B', 'eyes-on-teacher screen to call everyone back')]],
  storytelling: [
    [item('→ Space', 'next page'), item('Backspace', 'back')],
    [item('K', 'opens the Igbo meaning of a dotted word')],
    [note('Click an empty spot to close the meanings')],
  ],
  buddy_reading: [
    [item('Space', 'shows or hides "Swap who reads"'), MUSIC],
    [onRunPage('The prompts are')],
  ],
  tiered_qa: [
    [item('→ Space', 'lights the next card'), item('Backspace', 'back'), MUSIC],
    [item('Q W E R', 'shows a kind of question big, in card order')],
    [item('A', 'shows the answer')],
    [item('Esc', 'closes the big card')],
  ],
  learning_game: [
    [item('Space', 'spins, then ticks the square'), item('Backspace', 'back')],
    [CALL],
    [STAR],
    [item('R', 'starts a new board')],
  ],
  fold_and_bookbank: [[item('→', 'next folding step'), item('←', 'back')], [MUSIC]],
  custom_card: [[MUSIC], [onRunPage('See who leads this card')]],
  typed: [
    [item('→', 'next word or next page (words, chosen book)'), item('←', 'back')],
    [onRunPage('See this block’s settings')],
  ],
  one_to_one_tests: [
    [note('The quiet activity card stays up while the checks go on'), MUSIC],
    [onRunPage('To see who is being checked today, tap "Start assessment"')],
  ],
};

/** The keys of the game that the class plays: only a bingo board spins. */
export function gameControls(kind: ClubGameKind): readonly KeyGroup[] {
  if (kind === 'BINGO') {
    // A long line keeps two groups, and nothing else tells how the class gets its stars.
    const [moves = []] = BLOCK_CONTROLS.learning_game;
    return [moves, [CALL, STAR]];
  }
  const next = `${kind === 'REAL_OR_ALIEN' ? 'shows the answer' : 'ticks the card'}, then the next card`;
  return [[item('Space', next), item('Backspace', 'back')], [STAR], [item('R', 'starts again')]];
}

/** For a game in which the club gives no stars. */
export function withoutStars(controls: readonly KeyGroup[]): KeyGroup[] {
  return controls
    .map(group => group.filter(control => control !== STAR))
    .filter(group => group.length > 0);
}

/** For the page that the other notes point to. */
export function controlsOnRunPage(type: PlanBlockType): KeyGroup[] {
  return BLOCK_CONTROLS[type].filter(
    group => !group.some(({ does }) => does.endsWith(ON_RUN_PAGE)),
  );
}
