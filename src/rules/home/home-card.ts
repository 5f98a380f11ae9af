import { knownUpTo } from '../course/calendar/course-outline.ts';
import type { HomeSegment } from '../course/cards/home-packs.ts';
import type { MissionCard } from '../course/cards/mission-cards.ts';
import { lessonNumber } from '../model/lesson-ids.ts';
import type { GateContent, HomeStep, Practice, PracticePayload } from './home-step.ts';
import { rotatingPick } from './home-words.ts';

/** Words or sentences of the track's mission card, others each day. */
export function missionCard(
  { source }: HomeSegment,
  { plan, content, day }: Practice,
): GateContent {
  const card = latestCard(content.cards, plan);
  const words = card ? cardWords(card) : [];
  const sentences = card ? cardSentences(card) : [];
  const title = card ? titleAtHome(card) : '';
  if (sentences.length > 0 && (source === 'GRAMMAR_CARD' || words.length === 0)) {
    return {
      title,
      steps: rotatingPick(sentences, 3, day * 3).map(text => textStep(text, 'line')),
    };
  }
  const pool = words.length > 0 ? words : knownUpTo(plan.track, plan.lesson).tricky.slice(-6);
  const steps = rotatingPick(pool, 6, day * 6).map(text => textStep(text, 'word'));
  return { title, steps };
}

/** The track's card of the plan's lesson, else of the nearest lesson before it. */
function latestCard(
  cards: readonly MissionCard[],
  { track, lesson }: PracticePayload,
): MissionCard | undefined {
  return cards
    .filter(card => card.track === track && lessonNumber(card.lesson) <= lessonNumber(lesson))
    .sort((a, b) => lessonNumber(b.lesson) - lessonNumber(a.lesson))[0];
}

/** A card for spotting mistakes has none left here, and nobody is to look for them. */
function titleAtHome({ kind, title, front }: MissionCard): string {
  const story = front.find(block => block.kind === 'PASSAGE');
  return kind === 'SPOT_THE_MISTAKE' && story ? story.title : title;
}

/** Those that the title promises come first: the warm-up has last week's. */
function cardWords({ front }: MissionCard): string[] {
  const isWarmUp = ({ kind }: MissionCard['front'][number]) => kind === 'WARMUP';
  const blocks = [...front.filter(block => !isWarmUp(block)), ...front.filter(isWarmUp)];
  const words = blocks.flatMap((block): readonly string[] => {
    switch (block.kind) {
      case 'WARMUP':
      case 'WORDS':
      case 'BINGO':
        return block.words;
      case 'SLIDE':
      case 'MAGIC_E':
        return block.words.map(({ word }) => word);
      case 'COLUMNS':
        return block.columns.flatMap(column => column.words);
      default:
        return [];
    }
  });
  return [...new Set(words)].filter(word => /^[\p{L}\p{M}'’-]+$/u.test(word));
}

/** As they should be: at home nobody has the card's answers, and a child learns what it reads. */
function cardSentences({ front }: MissionCard): string[] {
  const sentences = front.flatMap(block =>
    block.kind === 'SENTENCES' ? (block.mended ?? block.items) : [],
  );
  if (sentences.length > 0) return sentences;
  return front.flatMap(block => (block.kind === 'PASSAGE' ? (block.mended ?? block.lines) : []));
}

function textStep(text: string, size: 'line' | 'word'): HomeStep {
  return { kind: 'TEXT', text, size };
}
