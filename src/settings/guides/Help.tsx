/*
 * Builds the help page: print links, a list of topics, and a card for each help section, closed by
 * a card with the prefill rules. Each topic's id is also the id of a card or a part of one, and
 * that is how `HelpTopics` finds the place to show. Sections can hold parts, which are drawn by
 * the same component as the sections. Two things depend on the device's state: the lock time in
 * the texts and the weeks in the prefill rules.
 */
import { VRNH_PREFILL_HELP } from '../../content/guides/help/assessment-help.ts';
import type { HelpSection } from '../../content/guides/help/help-section.ts';
import { helpSections } from '../../content/guides/help/help-sections.ts';
import { roundWeeksOf } from '../../rules/assessment/big/assessment-windows.ts';
import { VRNH_PREFILL_RULES, vrnhPrefillRules } from '../../rules/records/vrnh/prefill-rules.ts';
import { LinkButton } from '../../shell/routing/LinkButton.tsx';
import { href, router } from '../../shell/routing/router.ts';
import { useLinkedSection } from '../../shell/routing/use-linked-section.ts';
import { session } from '../../shell/session/session.ts';
import { Card } from '../../ui/layout/Card.tsx';
import { PageHeader } from '../../ui/layout/PageHeader.tsx';
import { WithSidebar } from '../../ui/layout/WithSidebar.tsx';
import { GuideLines, GuideText } from './GuideText.tsx';
import styles from './guides.module.css';
import { HelpTopics } from './HelpTopics.tsx';
import { lockMinutes } from './lock-minutes.ts';
import { PairTable } from './PairTable.tsx';

/**
 * Used twice, as a topic in the sidebar and spread into the last card, so the id and title of the
 * two cannot drift apart.
 */
const PREFILL_TOPIC = { id: 'vrnh-prefill', title: VRNH_PREFILL_HELP.title };

/** The adults' reference for the whole application. It opens on a locked device too. */
export function Help() {
  useLinkedSection(router.query.get('section') ?? '');
  const config = session.cohort?.config;
  // With a club, the rules are worked out from the round weeks of its configuration; without one,
  // the general rules stand in, so the page also opens when there is no cohort.
  const prefillRules = config ? vrnhPrefillRules(roundWeeksOf(config)) : VRNH_PREFILL_RULES;
  // The spread comes after the made-up id, so a section's own id wins. One that has none is named
  // by its place: the third becomes `help-topic-3`. Such an id moves when sections are reordered.
  const sections = helpSections(lockMinutes()).map((section, index) => ({
    id: `help-topic-${index + 1}`,
    ...section,
  }));
  // Urgent parts come first in the list of topics, ahead of their own sections, but stay where
  // they are in the text. Only the direct parts of a section are searched, not parts within parts.
  const urgent = sections.flatMap(({ parts = [] }) => parts.filter(part => part.isUrgent));
  return (
    <div class="page page-cards" data-testid="help">
      <PageHeader title="Help" underTabs />
      <div class="row no-print">
        <LinkButton href={href('/guide')} variant="primary">
          Volunteer guide (one page)
        </LinkButton>
        <LinkButton href={href('/print/cards')}>Print cards</LinkButton>
        <LinkButton href={href('/print/sheet')}>Print record sheets</LinkButton>
      </div>
      <WithSidebar
        side={<HelpTopics topics={[...urgent, ...sections, PREFILL_TOPIC]} />}
        main={
          <div class="page">
            {sections.map(section => (
              <Card
                key={section.id}
                id={section.id}
                title={section.title}
                tabIndex={-1}
                data-testid={section.testid}
              >
                <SectionBody section={section} />
              </Card>
            ))}
            <Card {...PREFILL_TOPIC} tabIndex={-1}>
              <p>
                <strong>{VRNH_PREFILL_HELP.draft}</strong>
              </p>
              <p>
                <GuideText text={VRNH_PREFILL_HELP.text} />
              </p>
              <PairTable
                head={['Item', 'Suggestion']}
                rows={prefillRules.map(({ items, rule }) => [items, rule])}
                testid="vrnh-prefill-table"
              />
            </Card>
          </div>
        }
      />
    </div>
  );
}

/**
 * Calls itself for each part, so a part may have a lead, lines, a closing and parts of its own; it
 * ends where there are no parts. `tabIndex={-1}` lets `showTopic` move the focus to a part without
 * adding a stop for the Tab key.
 */
function SectionBody({ section }: { section: HelpSection }) {
  const { lead, lines, isNumbered, parts = [], closing } = section;
  return (
    <>
      <Paragraph text={lead} />
      {lines && <GuideLines lines={lines} isNumbered={isNumbered} />}
      {parts.map(part => (
        <section key={part.id} id={part.id} class={styles.part} tabIndex={-1}>
          <h3>{part.title}</h3>
          <SectionBody section={part} />
        </section>
      ))}
      <Paragraph text={closing} />
    </>
  );
}

/**
 * Lead and closing are optional, and an empty text leaves no empty paragraph behind.
 */
function Paragraph({ text }: { text: string | undefined }) {
  if (!text) return null;
  return (
    <p>
      <GuideText text={text} />
    </p>
  );
}
