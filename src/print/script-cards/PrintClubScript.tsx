import { localDate } from '../../base/dates.ts';
import { isOneOf } from '../../base/fields.ts';
import { SAMPLE_LESSON } from '../../content/sample-lesson.ts';
import { seasonRegistry } from '../../content/seasons/registry.ts';
import { loadScriptSession } from '../../data/print/script-session.ts';
import { trackSlots } from '../../rules/course/calendar/lesson-sets.ts';
import { wholeClassSlot } from '../../rules/course/calendar/lesson-slots.ts';
import { SCRIPT_ADULTS, type ScriptAdult } from '../../rules/course/lesson/lesson-script.ts';
import { THEME_PACK_IDS } from '../../rules/model/club-constants.ts';
import { packLessonCode } from '../../rules/model/lesson-codes.ts';
import { isLessonId, LESSON_IDS } from '../../rules/model/lesson-ids.ts';
import { parseWeek, printWeekOn } from '../../rules/print/print-week.ts';
import {
  adultsOnOffer,
  lessonOptionLabel,
  SCRIPT_TEMPLATES,
  scriptCards,
  templateLabel,
  templateOfLength,
} from '../../rules/print/script-cards.ts';
import { router } from '../../shell/routing/router.ts';
import { session } from '../../shell/session/session.ts';
import { useRecords } from '../../shell/use-records.ts';
import { SelectField } from '../../ui/fields/SelectField.tsx';
import { PrintBar } from '../../ui/print/PrintBar.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import { FittedPreview } from '../frame/FittedPreview.tsx';
import { LockedNote } from '../frame/LockedNote.tsx';
import { TickBoxes } from '../frame/TickBoxes.tsx';
import toolbar from '../frame/toolbar.module.css';
import { useQueryChoice } from '../frame/use-query-choice.ts';
import { ScriptSheet } from './ScriptSheet.tsx';

export function PrintClubScript() {
  const { cohort } = session;
  const config = cohort?.config;
  const thisWeek = printWeekOn(localDate(), cohort);
  const thisWeeksLesson = (cohort && wholeClassSlot(config, thisWeek)?.lesson) ?? 'L01';
  const slots = cohort && trackSlots(config, thisWeek);

  const askedLesson = useQueryChoice(query => query.get('lesson'));
  const template = useQueryChoice(query => templateOfLength(query.get('length')));
  const adults = useQueryChoice((query): readonly ScriptAdult[] => {
    const adult = query.get('adult');
    return isOneOf(SCRIPT_ADULTS, adult) ? [adult] : SCRIPT_ADULTS;
  });

  const sessionId = router.query.get('session');
  const { value: day, failure } = useRecords(
    () => loadScriptSession(cohort, sessionId),
    [cohort, sessionId],
  );
  const plan = day?.plan ?? null;
  const week = day?.week ?? parseWeek(router.query.get('week')) ?? thisWeek;
  const pack = router.query.get('pack');
  const season = isOneOf(THEME_PACK_IDS, pack)
    ? seasonRegistry.seasonOf(pack)
    : seasonRegistry.seasonForWeek(config, week);
  const lesson = isLessonId(askedLesson.value) ? askedLesson.value : thisWeeksLesson;
  const { cards, isSample } = scriptCards({
    season,
    lesson_id: lesson,
    adults: adults.value,
    template: template.value,
    plan,
    config,
    sample: SAMPLE_LESSON,
  });

  return (
    <div>
      <PrintBar
        title="Lumbrel script cards"
        note="One A4 page for each adult for one lesson: what you do on each screen, what to bring, the red alert. Teacher cards: never on the big screen."
        disabled={cards.length === 0}
      >
        <LockedNote />
        <div class={toolbar.fields}>
          <SelectField
            label="Lesson"
            value={lesson}
            options={LESSON_IDS.map(id => ({
              value: id,
              label: lessonOptionLabel(id, thisWeeksLesson, slots),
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
      <FittedPreview>
        {cards.map(card => (
          <ScriptSheet key={card.adult} card={card} />
        ))}
      </FittedPreview>
    </div>
  );
}
