/*
 * Keeps the step view and the phone parts out of the first load by fetching their modules with
 * dynamic imports. Each part brings its own answer to a failed load: the step view shows a notice,
 * and the phone parts show nothing.
 */
import { lazyPart } from '../../ui/lazy-part.tsx';
import { ScreenNotice } from '../frame/ScreenNotice.tsx';
import { ScreenLoading } from '../frame/ScreenStatus.tsx';

/* What the lesson screen's first picture does without. */

export const StepView = lazyPart(async () => (await import('./StepView.tsx')).StepView, {
  waiting: <ScreenLoading />,
  failed: () => <ScreenNotice title="This part could not be loaded" />,
});

/**
 * Shared by the three parts below. A module loads once however often it is imported, so they cost
 * one download together.
 */
const phone = () => import('./LessonPhone.tsx');
/** The screen's own note says the failure. */
const UNSAID = { failed: () => null };

export const LessonPhoneLink = lazyPart(async () => (await phone()).LessonPhoneLink, UNSAID);
export const LessonPhoneState = lazyPart(async () => (await phone()).LessonPhoneState, UNSAID);
export const LessonPhoneRow = lazyPart(async () => (await phone()).LessonPhoneRow, UNSAID);

export const LATER_PARTS = [StepView, LessonPhoneLink, LessonPhoneState, LessonPhoneRow];
