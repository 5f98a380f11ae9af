/*
 * Builds the page that previews and prints the adults' cards for one lesson. The address, and for
 * season and lesson also the session found by useScriptDay, give the starting choices; the fields
 * for lesson, length and adults then write over them. From these choices scriptCards makes the
 * cards, which ScriptSheet draws. A session that has parts but yields no cards gets a TaskSheet
 * for each ticked adult on offer instead. There is no day while the records are being read, so
 * everything worked out from it has to cope with that.
 */
import { useMemo } from 'preact/hooks';
import { isOneOf } from '../../base/fields.ts';
import { seasonRegistry } from '../../content/seasons/registry.ts';
import { SAMPLE_LESSON } from '../../content/seasons/sample-lesson.ts';
import { packOfWeek } from '../../rules/club/classes/session-lessons.ts';
import { SCRIPT_ADULTS, type ScriptAdult } from '../../rules/course/lesson/lesson-script.ts';
import { ADULT_SEATS } from '../../rules/course/run/script-adults.ts';
import { THEME_PACK_IDS } from '../../rules/model/club-constants.ts';
import { packLessonCode } from '../../rules/model/lesson-codes.ts';
import { isLessonId, LESSON_IDS } from '../../rules/model/lesson-ids.ts';
import { dayRows } from '../../rules/print/day-rows.ts';
import {
  adultsOnOffer,
  lessonOptionLabel,
  presetLabel,
  SCRIPT_TEMPLATES,
  scriptCards,
  templateOfLength,
} from '../../rules/print/script-cards.ts';
import { partsDayOf, sessionScriptOf, storyIdOfDay } from '../../rules/print/script-day.ts';
import { router } from '../../shell/routing/router.ts';
import { session } from '../../shell/session/session.ts';
import { SelectField } from '../../ui/fields/SelectField.tsx';
import { PrintBar } from '../../ui/print/PrintBar.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import { Loading } from '../../ui/status/Loading.tsx';
import { useStory } from '../../ui/stories/use-story.ts';
import { FittedPreview } from '../frame/FittedPreview.tsx';
import { LockedNote } from '../frame/LockedNote.tsx';
import { TickBoxes } from '../frame/TickBoxes.tsx';
import toolbar from '../frame/toolbar.module.css';
import { useQueryChoice } from '../frame/use-query-choice.ts';
import { ScriptSheet } from './ScriptSheet.tsx';
import { TaskSheet } from './TaskSheet.tsx';
import { useScriptDay } from './use-script-day.ts';

export function PrintClubScript() {
  const config = session.cohort?.config;

  // May hold any text from the address, or null, so isLessonId checks it below before it is used.
  // The lesson field writes here too, and a valid choice then beats the session's own lesson.
  const askedLesson = useQueryChoice(query => query.get('lesson'));
  const template = useQueryChoice(query => templateOfLength(query.get('length')));
  // An adult named in the address ticks that one box; a missing or unknown name ticks the whole of
  // SCRIPT_ADULTS. That list is not narrowed here to the adults on offer today.
  const adults = useQueryChoice((query): readonly ScriptAdult[] => {
    const adult = query.get('adult');
    return isOneOf(SCRIPT_ADULTS, adult) ? [adult] : SCRIPT_ADULTS;
  });

  const { day, week, isReading, failure } = useScriptDay();
  const plan = day?.plan ?? null;
  // Undefined while there is no day and for a day without a club, so the note about two adults
  // stays away in both cases.
  const staffMode = day?.club?.run.staff_mode;
  const offered = adultsOnOffer(staffMode);
  // The id is worked out again when the day changes; without a day there is no id to hand to
  // useStory.
  const { story } = useStory(useMemo(() => day && storyIdOfDay(day), [day]));

  const ofMost = day?.lesson;
  // Read straight from the address, as no field on this page changes it.
  const pack = router.query.get('pack');
  // A known pack in the address wins, then the pack of the day's lesson, then the pack of the
  // week. An unknown pack is passed over like a missing one.
  const season = isOneOf(THEME_PACK_IDS, pack)
    ? seasonRegistry.seasonOf(pack)
    : seasonRegistry.seasonOf(ofMost?.pack ?? packOfWeek(config, week));
  // With L03 in the address and L05 as the day's lesson this gives L03; with an unknown id it
  // gives L05, and without a day as well L01.
  const lesson = isLessonId(askedLesson.value) ? askedLesson.value : (ofMost?.lesson ?? 'L01');
  // The story is among the dependencies, so one that comes after the day builds the script again.
  // Until then the script is made with null for the story.
  const taught = useMemo(
    () => day && sessionScriptOf(day, { pack: season.pack, lesson }, story ?? null),
    [day, season, lesson, story],
  );
  const { cards, isSample } = scriptCards({
    season,
    lesson_id: lesson,
    adults: adults.value,
    template: template.value,
    plan,
    staff_mode: staffMode,
    session: taught,
    config,
    sample: SAMPLE_LESSON,
  });
  // Needs a plan as well as a day. When it is empty, the cards keep their own rows and no task
  // sheets are drawn; otherwise dayRows joins the other parts of the session to the rows for the
  // adult's seat.
  const partsDay = plan && day && partsDayOf(day);
  // Such a session tests the children instead of teaching them.
  const tested =
    partsDay && cards.length === 0 ? offered.filter(adult => adults.value.includes(adult)) : [];

  // After a failed read isReading is false and the day is empty, so the alert shows and the cards
  // can still be printed, without the session's plan. The button is off while reading and when
  // neither cards nor task sheets come out.
  return (
    <div>
      <PrintBar
        title="Lumbrel script cards"
        note="One A4 page for each adult for one lesson: what you do on each screen, what to bring, the red alert. Teacher cards: never on the big screen."
        disabled={isReading || cards.length + tested.length === 0}
      >
        <LockedNote />
        <div class={toolbar.fields}>
          <SelectField
            label="Lesson"
            value={lesson}
            options={LESSON_IDS.map(id => ({
              value: id,
              label: lessonOptionLabel(season.pack, id, day?.lessons ?? null),
            }))}
            data-testid="script-lesson"
            onValue={id => (askedLesson.value = id)}
          />
          <SelectField
            label="Lesson length"
            hint={
              plan && cards.length > 0
                ? 'These cards take their minutes from the session’s own plan.'
                : undefined
            }
            value={template.value}
            options={SCRIPT_TEMPLATES.map(id => ({ value: id, label: presetLabel(id) }))}
            onValue={id => (template.value = id)}
          />
          <TickBoxes
            legend="Cards to print"
            options={offered.map(adult => ({ key: adult, label: adult }))}
            chosen={adults.value}
            testid="script-adult"
            onValue={chosen => (adults.value = chosen)}
          />
        </div>
        {staffMode === '2_ADULTS' && tested.length === 0 && (
          <Alert data-testid="script-two-adults">
            2 adults today: A3’s jobs are on the A2 card.
          </Alert>
        )}
        {failure && (
          <Alert tone="alert">
            Could not read the session, so these cards may not follow its plan: {failure}
          </Alert>
        )}
        {isSample && (
          <Alert tone="careful" data-testid="script-sample">
            {packLessonCode(season.pack, lesson)} is not written yet: these cards use the sample
            lesson.
          </Alert>
        )}
      </PrintBar>
      {isReading ? (
        <Loading />
      ) : (
        <FittedPreview>
          {cards.map(card => (
            <ScriptSheet
              key={card.adult}
              card={card}
              rows={partsDay ? dayRows(card.rows, partsDay, card.seat) : card.rows}
            />
          ))}
          {partsDay &&
            tested.map(adult => (
              <TaskSheet
                key={adult}
                adult={adult}
                plan={plan.name}
                rows={dayRows([], partsDay, ADULT_SEATS[adult])}
              />
            ))}
        </FittedPreview>
      )}
    </div>
  );
}
