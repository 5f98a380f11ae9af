/*
 * Makes components that draw at most a line of text and send the window on as soon as they are
 * mounted. `redirectPage` builds each from that text and a function that turns the query in the
 * address into a target. The move goes through `replaceRoute`, so “Back” does not land on the
 * redirect and bounce forward again.
 */
import { useLayoutEffect } from 'preact/hooks';
import { isLessonId } from '../../rules/model/lesson-ids.ts';
import { addressParams, type QueryInit, replaceRoute } from './router.ts';

/** Addresses of earlier versions, in bookmarks and on printed sheets, lead on to what replaced them. */

type Target = [path: string, query?: QueryInit];

/**
 * The empty dependency list makes the move happen once for each mount, with the query as it is at
 * that moment. A null text draws nothing.
 */
function redirectPage(text: string | null, targetOf: (query: URLSearchParams) => Target) {
  return function RedirectPage() {
    useLayoutEffect(() => replaceRoute(...targetOf(addressParams())), []);
    return text && <p>{text}</p>;
  };
}

export const KitsRedirect = redirectPage(null, () => ['/print/cards']);

export const VoiceRedirect = redirectPage('Opening Home Practice…', () => ['/home-hub']);

export const GuardrailsRedirect = redirectPage('Opening Settings…', () => ['/settings']);

/**
 * The whole query goes along; of a name that occurs twice, `Object.fromEntries` keeps the last
 * value.
 */
export const QueueRedirect = redirectPage('Opening To assess…', query => [
  '/assessment',
  Object.fromEntries(query),
]);

/**
 * `?session=S1` leads to `/schedule?session=S1`, and an address without the parameter to the
 * templates.
 */
export const PlanRedirect = redirectPage('Opening the lesson planner…', query => {
  const session = query.get('session');
  return session === null ? ['/schedule/templates'] : ['/schedule', { session }];
});

/**
 * `?tab=map&lesson=&season=2` leads to `/curriculum?season=2`: the empty lesson is dropped by
 * `given`, and `tab` only chooses the page.
 */
export const PrepRedirect = redirectPage('Opening Teach…', query =>
  query.get('tab') === 'map'
    ? ['/curriculum', given(query, 'lesson', 'season')]
    : ['/schedule', given(query, 'session')],
);

/**
 * A lesson that `isLessonId` refuses is left out, and the curriculum opens without one.
 */
export const SyllabusRedirect = redirectPage('Opening the curriculum…', query => {
  const lesson = query.get('lesson');
  return ['/curriculum', isLessonId(lesson) ? { lesson } : {}];
});

/** The named parameters that the address has a value for. */
function given(query: URLSearchParams, ...names: string[]): Record<string, string> {
  // A missing name is first made equal to an empty one, so that one filter removes both.
  const entries = names.map((name): [string, string] => [name, query.get(name) ?? '']);
  return Object.fromEntries(entries.filter(([, value]) => value !== ''));
}
