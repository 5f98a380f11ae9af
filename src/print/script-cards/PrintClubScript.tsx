import { useMemo } from 'preact/hooks';
import { localDate } from '../../base/dates.ts';
import { isOneOf } from '../../base/fields.ts';
import { SAMPLE_LESSON } from '../../content/sample-lesson.ts';
import { seasonRegistry } from '../../content/seasons/registry.ts';
import { loadScriptDay, type ScriptDay } from '../../data/print/script-session.ts';
import { planClasses } from '../../rules/club/classes/band-rows.ts';
import { taughtPlanOf } from '../../rules/club/classes/session-blocks.ts';
import { lessonOfMost, packOfWeek } from '../../rules/club/classes/session-lessons.ts';
import { SCRIPT_ADULTS, type ScriptAdult } from '../../rules/course/lesson/lesson-script.ts';
import { sameLessonRef } from '../../rules/course/plan/lessons/block-lessons.ts';
import type { ClubConfig } from '../../rules/model/club-config.ts';
import { THEME_PACK_IDS } from '../../rules/model/club-constants.ts';
import { packLessonCode } from '../../rules/model/lesson-codes.ts';
import { isLessonId, LESSON_IDS } from '../../rules/model/lesson-ids.ts';
import { TRACKS } from '../../rules/model/tracks.ts';
import { parseWeek, printWeekOn } from '../../rules/print/print-week.ts';
import {
  adultsOnOffer,
  lessonOptionLabel,
  SCRIPT_TEMPLATES,
  scriptCards,
  templateLabel,
  templateOfLength,
} from '../../rules/print/script-cards.ts';
import { scriptPlanOf } from '../../rules/print/script-plan.ts';
import { sharedMaterials } from '../../rules/print/session-materials.ts';
import { approvedStory } from '../../rules/screen/club/club-books.ts';
import { storedPlanOf } from '../../rules/screen/club/club-run.ts';
import { router } from '../../shell/routing/router.ts';
import { session } from '../../shell/session/session.ts';
import { useRecords } from '../../shell/use-records.ts';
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

export function PrintClubScript() {
  const { cohort } = session;
  const config = cohort?.config;

  const askedLesson = useQueryChoice(query => query.get('lesson'));
  const template = useQueryChoice(query => templateOfLength(query.get('length')));
  const adults = useQueryChoice((query): readonly ScriptAdult[] => {
    const adult = query.get('adult');
    return isOneOf(SCRIPT_ADULTS, adult) ? [adult] : SCRIPT_ADULTS;
  });

  const sessionId = router.query.get('session');
  const askedWeek = parseWeek(router.query.get('week'));
  const { value: day, failure } = useRecords(
    () => loadScriptDay(cohort, sessionId, askedWeek),
    [cohort, sessionId, askedWeek],
  );
  const week = askedWeek ?? day?.week ?? printWeekOn(localDate(), cohort);
  // Until then nobody can say which lesson the cards are for.
  const isReading = day === undefined && !failure;
  const planned = useMemo(() => (cohort && day ? plannedCards(cohort.config, day) : null), [day]);
  const { plan = null, book } = planned ?? {};
  const { story } = useStory(book?.src === 'LIBRARY' ? book.story_id : null);

  const ofMost = day && lessonOfMost(day.lessons);
  const pack = router.query.get('pack');
  const season = isOneOf(THEME_PACK_IDS, pack)
    ? seasonRegistry.seasonOf(pack)
    : seasonRegistry.seasonOf(ofMost?.pack ?? packOfWeek(config, week));
  const lesson = isLessonId(askedLesson.value) ? askedLesson.value : (ofMost?.lesson ?? 'L01');
  const isTaken = TRACKS.some(track =>
    sameLessonRef(day?.lessons[track], { pack: season.pack, lesson }),
  );
  const { cards, isSample } = scriptCards({
    season,
    lesson_id: lesson,
    adults: adults.value,
    template: template.value,
    plan,
    shared:
      planned?.book && isTaken
        ? { ...planned, story: approvedStory(story ?? null, cohort!.config)?.pack ?? null }
        : null,
    config,
    sample: SAMPLE_LESSON,
  });

  return (
    <div>
      <PrintBar
        title="Lumbrel script cards"
        note="One A4 page for each adult for one lesson: what you do on each screen, what to bring, the red alert. Teacher cards: never on the big screen."
        disabled={isReading || cards.length === 0}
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
            hint={plan ? 'These cards take their minutes from the session’s own plan.' : undefined}
            value={template.value}
            options={SCRIPT_TEMPLATES.map(id => ({ value: id, label: templateLabel(id) }))}
            data-testid="script-length"
            onValue={id => (template.value = id)}
          />
          <TickBoxes
            legend="Cards to print"
            options={adultsOnOffer(plan).map(adult => ({ key: adult, label: adult }))}
            chosen={adults.value}
            testid="script-adult"
            onValue={chosen => (adults.value = chosen)}
          />
        </div>
        {plan?.staff_mode === '2_ADULTS' && (
          <Alert data-testid="script-two-adults">
            2 adults today: A3’s jobs are on the A2 card.
          </Alert>
        )}
        {failure && (
          <Alert tone="alert" data-testid="script-unread">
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
            <ScriptSheet key={card.adult} card={card} />
          ))}
        </FittedPreview>
      )}
    </div>
  );
}

/** The session's plan, with the book and the game that it has for everybody. */
function plannedCards(config: ClubConfig, { session: of, sessions, teams }: ScriptDay) {
  if (!of) return null;
  const plan = scriptPlanOf(of, config);
  const stored = storedPlanOf(of, config);
  const classes = planClasses(teams);
  const taught = taughtPlanOf(
    {
      ...{ seasons: seasonRegistry, config, sessions, classes },
      session: of,
      plan: stored,
      today: localDate(),
    },
    SAMPLE_LESSON,
  );
  return { plan, ...sharedMaterials(taught, plan?.blocks ?? []) };
}
