/*
 * Draws a small SVG scene for a game, with a caption below it. The game's id picks the caption and
 * the children's poses, while its board picks which of three drawings is shown and how it is
 * described to a screen reader. Only the word card uses the poses; the other two drawings are
 * fixed. Everything is placed by hand in a view box of 240 by 200, so a change to one offset has
 * to be checked against its neighbours and the edges.
 */
import type { ClubGameKind } from '../../rules/course/games/club-game/club-game-board.ts';
import type { GameType, GameTypeId } from '../../rules/course/games/club-game/game-type-record.ts';
import { shortLevelName } from '../../rules/model/levels.ts';
import { TRACKS } from '../../rules/model/tracks.ts';
import styles from './GamePicture.module.css';
import { type Pose, StickChild } from './StickChild.tsx';

/**
 * Spoken in place of the drawing, so these must change along with what the three boards below
 * show. The Record type makes a board without a label a compile error.
 */
const BOARD_LABELS: Readonly<Record<ClubGameKind, string>> = {
  BINGO: 'A 3 by 3 Bingo board with one square lit and a line of three ticks',
  REAL_OR_ALIEN:
    'A word card; children show thumbs up for a real word or thumbs down for an alien word',
  TIER_CARDS: 'A word card with one word for every level and children acting it out',
};

/**
 * Three entries, to match the room that `WordCard` leaves for the children.
 */
const all = (pose: Pose): Pose[] => [pose, pose, pose];

/** `poses` are those of the three children under a word card. */
const SCENES: Readonly<Record<GameTypeId, { caption: string; poses?: readonly Pose[] }>> = {
  BINGO_3X3: {
    caption:
      'Spin: a square lights up and each level reads its own word. Tick it, then spin again.',
  },
  REAL_OR_ALIEN: {
    caption: 'Children read their word, then show thumbs up (real) or down (alien word).',
  },
  STAND_UP: { caption: 'Your level’s word is read: stand up!', poses: all('armsUp') },
  STAND_OR_SQUAT: {
    caption: 'One kind of word: stand. The other: squat.',
    poses: ['stand', 'squat', 'stand'],
  },
  WORD_CHAIN_SPINNER: {
    caption: 'Read the word, change one sound, read the next.',
    poses: all('point'),
  },
  TRICKY_WORD_BOMB: { caption: 'Read it fast, before the bomb goes off!', poses: all('run') },
  SOUND_TRAIL_42: { caption: 'Point to each sound along the trail.', poses: all('point') },
  COPY_MY_VOICE: { caption: 'Say it in a funny voice; the class copies.', poses: all('speak') },
  JUMP_LEFT_RIGHT: {
    caption: 'First word: jump left. Second word: jump right.',
    poses: ['jumpLeft', 'jump', 'jumpRight'],
  },
};

/** A sketch of the game's board, so that an adult knows it without opening the big screen. */
export function GamePicture({ game: { id, board } }: { game: GameType }) {
  // A scene without `poses` falls back to three standing children. For the Bingo and real-or-alien
  // scenes that value is never drawn, as long as their board is not the word card.
  const { caption, poses = all('stand') } = SCENES[id];
  return (
    <figure
      class={styles.picture}
      aria-label="How the game looks"
      data-testid="game-preview"
      data-board={board}
      data-game={id}
    >
      <svg viewBox="0 0 240 200" role="img" aria-label={BOARD_LABELS[board]}>
        {board === 'BINGO' && <BingoBoard />}
        {board === 'REAL_OR_ALIEN' && <RealOrAlienCard />}
        {board === 'TIER_CARDS' && <WordCard poses={poses} />}
      </svg>
      <figcaption>{caption}</figcaption>
    </figure>
  );
}

function BingoBoard() {
  // Nine squares, row by row from the top left.
  const squares = [0, 1, 2].flatMap(row => [0, 1, 2].map(column => ({ row, column })));
  return (
    <>
      {squares.map(({ row, column }) => {
        // The middle square, which is also the only one with a word in it.
        const isLit = row === 1 && column === 1;
        // Being lit is asked first, then the top row, which carries the three ticks; the other
        // five squares look plain.
        const look = isLit ? styles.lit : row === 0 ? styles.right : styles.card;
        // Columns start at 27, 91 and 155. With a width of 58 that leaves gaps of 6 and ends at
        // 213, so the margin is 27 on both sides of the 240. Rows start at 8, 63 and 118 and end
        // at 167, clear of the text at 190.
        return (
          <g key={`${row}${column}`} transform={`translate(${27 + column * 64} ${8 + row * 55})`}>
            <rect width="58" height="49" rx="9" class={look} />
            {row === 0 && <path d="m18 25 8 8 15-17" class={styles.tick} />}
            {isLit && (
              <text x="29" y="30" class={styles.word}>
                word
              </text>
            )}
          </g>
        );
      })}
      <text x="120" y="190">
        Three ticks in a line: Bingo!
      </text>
    </>
  );
}

/**
 * Both signs are drawn around their own origin, the centre of the circle, and then moved to 76 and
 * 164, which is 44 to either side of the middle at 120.
 */
function RealOrAlienCard() {
  return (
    <>
      <rect x="45" y="8" width="150" height="68" rx="12" class={styles.card} />
      <text x="120" y="54" class={styles.large}>
        blip
      </text>
      <g transform="translate(76 116)">
        <circle r="27" class={styles.right} />
        <path
          d="M-14-2h6v15h-6zM-8-1l6-14c5 0 5 4 4 11h9q4 0 3 4l-2 10q-1 3-4 3H-8"
          class={styles.card}
        />
        <text y="45">real</text>
      </g>
      <g transform="translate(164 116)">
        <circle r="27" class={styles.alien} />
        <path d="M0 17C-19 4-17-13 0-13S19 4 0 17ZM-6-12l-4-7M6-12l4-7" class={styles.card} />
        <path d="m-8-3 4 4M8-3 4 1" class={styles.eyes} />
        <text y="45">alien</text>
      </g>
      <text x="120" y="190">
        Space shows the answer
      </text>
    </>
  );
}

/**
 * Levels stand 56 apart from 36 on: four tracks land on 36, 92, 148 and 204, and a fifth at 260
 * would fall outside the view box. The children stand at 52, 120 and 188, with their feet at 186,
 * just above the floor line at 188. Their index can serve as key because they are never reordered
 * on their own.
 */
function WordCard({ poses }: { poses: readonly Pose[] }) {
  return (
    <>
      <rect x="4" y="8" width="232" height="74" rx="12" class={styles.card} />
      {TRACKS.map((track, index) => (
        <g key={track} data-track={track} transform={`translate(${36 + index * 56} 16)`}>
          <rect x="-25" width="50" height="22" rx="6" class={styles.band} />
          <text y="16" class={styles.level}>
            {shortLevelName(track)}
          </text>
          <text y="50" class={styles.word}>
            word
          </text>
        </g>
      ))}
      <path d="M10 188h220" class={styles.floor} />
      {poses.map((pose, index) => (
        <StickChild key={index} pose={pose} x={52 + index * 68} y={186} />
      ))}
    </>
  );
}
