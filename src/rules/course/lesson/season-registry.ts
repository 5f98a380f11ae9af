import { THEME_PACK_IDS, type ThemePackId } from '../../model/club-constants.ts';
import type { LessonId } from '../../model/lesson-ids.ts';
import type { SlotKey } from '../../model/tracks.ts';
import { clubSkinForWeek } from '../calendar/club-cycles.ts';
import { buildLessonSet, type LessonSet } from '../calendar/lesson-sets.ts';
import { type CalendarConfig, lessonSlot } from '../calendar/lesson-slots.ts';
import type { MissionCard } from '../cards/mission-cards.ts';
import type { LessonScript } from './lesson-script.ts';
import { hasContent, type SeasonPack, type WrittenPack, writtenPack } from './season-pack.ts';

/**
 * Says which pack and which lesson a club week gets. Season A stands in for every pack that is not
 * written, so no caller has to ask. The look-ups may be handed on as plain functions.
 */
export class SeasonRegistry {
  readonly written: readonly ThemePackId[];
  /** Written or not, as handed in. */
  readonly with_content: readonly SeasonPack[];
  /**
   * The cards of all written packs. Stations look their cards up here: a class that fell behind
   * still works with the season before, and card numbers never repeat.
   */
  readonly mission_cards: readonly MissionCard[];
  readonly #written: ReadonlyMap<ThemePackId, WrittenPack>;
  readonly #seasonA: WrittenPack;

  constructor(packs: readonly SeasonPack[]) {
    const byId = new Map<ThemePackId, SeasonPack>();
    for (const pack of packs) {
      if (byId.has(pack.pack)) throw new Error(`season ${pack.pack} is given twice`);
      byId.set(pack.pack, pack);
    }
    const inOrder = THEME_PACK_IDS.flatMap(id => byId.get(id) ?? []);
    this.#written = new Map(
      inOrder.flatMap(pack => {
        const written = writtenPack(pack);
        return written ? [[pack.pack, written] as const] : [];
      }),
    );
    const seasonA = this.#written.get('SEASON_A');
    if (!seasonA) throw new Error('Season A must be written: unwritten seasons fall back to it');
    this.#seasonA = seasonA;
    this.written = [...this.#written.keys()];
    this.with_content = inOrder.filter(hasContent);
    this.mission_cards = [...this.#written.values()].flatMap(pack => pack.mission_cards);
  }

  readonly isWritten = (pack: ThemePackId): boolean => this.#written.has(pack);

  readonly seasonOf = (pack: ThemePackId): WrittenPack => this.#written.get(pack) ?? this.#seasonA;

  readonly lessonsOf = (pack: ThemePackId): readonly LessonScript[] => this.seasonOf(pack).lessons;

  readonly packMissionCards = (pack: ThemePackId): readonly MissionCard[] =>
    this.seasonOf(pack).mission_cards;

  readonly lessonOf = (pack: ThemePackId, lesson: LessonId): LessonScript | null =>
    this.lessonsOf(pack).find(({ lesson_id }) => lesson_id === lesson) ?? null;

  /** A class that fell behind may still be in the season before the week's. */
  readonly seasonOfLesson = (lesson: LessonScript): WrittenPack | undefined =>
    [...this.#written.values()].find(({ lessons }) => lessons.includes(lesson));

  readonly skinForWeek = (config: CalendarConfig, week: number): ThemePackId =>
    clubSkinForWeek(config, week, this.written);

  readonly seasonForWeek = (config: CalendarConfig, week: number): WrittenPack =>
    this.seasonOf(this.skinForWeek(config, week));

  /** Jumps move the lesson, never the pack. */
  readonly lessonForTrack = (
    config: CalendarConfig,
    week: number,
    key: SlotKey,
  ): LessonScript | null => {
    const slot = lessonSlot(config, week, key);
    return slot && this.lessonOf(this.skinForWeek(config, week), slot.lesson);
  };

  readonly lessonForWeek = (config: CalendarConfig, week: number): LessonScript | null =>
    this.lessonForTrack(config, week, 'WHOLE');

  readonly lessonSetForWeek = (config: CalendarConfig, week: number): LessonSet =>
    buildLessonSet(config, week, this.skinForWeek(config, week), this.lessonOf);
}
