/*
 * Draws the selects for lesson and level over a filter that the parent owns. Each change hands a
 * whole new filter to `onValue` with the other field copied, so choosing a level keeps the lesson.
 * Nothing is stored here, so the parent must pass the new filter back as `value`.
 */
import { CARD_TRACKS } from '../../rules/course/cards/mission-cards.ts';
import type { ThemePackId } from '../../rules/model/club-constants.ts';
import { TRACK_NAMES } from '../../rules/model/tracks.ts';
import {
  LESSONS_WITH_CARDS,
  lessonFilterLabel,
  type MissionFilter,
} from '../../rules/print/mission-filter.ts';
import { SelectField } from '../../ui/fields/SelectField.tsx';
import toolbar from '../frame/toolbar.module.css';

interface Props {
  /**
   * Shapes only the labels of the lessons; the list of lessons is the same for every pack. The
   * labels also take the chosen level, so a change of level can reword them.
   */
  pack: ThemePackId;
  value: MissionFilter;
  onValue: (filter: MissionFilter) => void;
}

export function MissionFilters({ pack, value, onValue }: Props) {
  return (
    <div class={toolbar.fields}>
      <SelectField<MissionFilter['lesson']>
        label="Lesson"
        value={value.lesson}
        options={[
          { value: '', label: 'All lessons' },
          ...LESSONS_WITH_CARDS.map(lesson => ({
            value: lesson,
            label: lessonFilterLabel(pack, lesson, value.track),
          })),
        ]}
        onValue={lesson => onValue({ ...value, lesson })}
      />
      <SelectField<MissionFilter['track']>
        label="Level"
        value={value.track}
        options={[
          { value: '', label: `${TRACK_NAMES.INT} and ${TRACK_NAMES.ADV}` },
          ...CARD_TRACKS.map(track => ({ value: track, label: TRACK_NAMES[track] })),
        ]}
        data-testid="mission-level"
        onValue={track => onValue({ ...value, track })}
      />
    </div>
  );
}
