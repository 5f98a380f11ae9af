import type { ComponentChildren } from 'preact';
import type { HowToFlow } from '../../../rules/assessment/hub/how-to.ts';
import { Link } from '../../../shell/routing/Link.tsx';
import { LinkButton } from '../../../shell/routing/LinkButton.tsx';
import { href } from '../../../shell/routing/router.ts';
import { Button } from '../../../ui/buttons/Button.tsx';
import { Card } from '../../../ui/layout/Card.tsx';
import { PageHeader } from '../../../ui/layout/PageHeader.tsx';
import styles from './AssessTabPage.module.css';
import { goToPicker, PICKER_TITLE } from './ChildPicker.tsx';
import { HowToGuide } from './HowToGuide.tsx';

interface AssessTabPageProps {
  /** Null when the built-in forms failed their check: the tab then works without its guide. */
  how: HowToFlow | null;
  title: string;
  picker: ComponentChildren;
  /** The way to what waits for an adult in the panels, which lie under the whole guide. */
  waiting?: ComponentChildren;
  /** The tab's own panels. */
  children: ComponentChildren;
}

/** How an assessment runs, and beside it the way to start one. */
export function AssessTabPage(props: AssessTabPageProps) {
  const { how, title, picker, waiting, children } = props;
  // On a phone "Before you start" lies under the whole guide, and a second phone is there for the cards alone.
  const cards = how?.before.flatMap(({ links = [] }) => links).find(link => link.path === '/cards');
  if (!how) {
    return (
      <>
        <PageHeader title={title} underTabs />
        {picker}
        {children}
      </>
    );
  }
  return (
    <div class={styles.columns}>
      <div class="page">
        <div class={styles.intro}>
          <PageHeader title={title} lede={how.lede} underTabs />
          <p class="muted">
            <b>{how.time}</b> · {how.when}
          </p>
          {waiting}
          <div class={styles.jump}>
            <Button
              variant="primary"
              onClick={() => goToPicker(how.kind)}
              data-testid="how-start-jump"
            >
              {PICKER_TITLE} ↓
            </Button>
            {cards && <LinkButton href={href(cards.path, cards.query)}>{cards.label}</LinkButton>}
          </div>
        </div>
        <HowToGuide how={how} />
        {children}
      </div>
      <div class={styles.side}>
        {picker}
        <BeforeYouStart items={how.before} />
        <KeyLines keys={how.keys} />
      </div>
    </div>
  );
}

function BeforeYouStart({ items }: { items: HowToFlow['before'] }) {
  return (
    <Card title="Before you start" data-testid="how-before">
      <ul class={styles.before}>
        {items.map(({ text, links }) => (
          <li key={text}>
            {text}
            {links?.map(({ path, query, label }) => (
              <Link
                alone
                key={path}
                class={styles.link}
                href={href(path, query)}
                data-testid="how-before-link"
                data-path={path}
              >
                {label} →
              </Link>
            ))}
          </li>
        ))}
      </ul>
    </Card>
  );
}

function KeyLines({ keys: [whileMarking, afterTimer] }: Pick<HowToFlow, 'keys'>) {
  return (
    <Card title="Marking on a laptop" data-testid="how-keys">
      <dl class={styles.keys}>
        <dt>While marking:</dt>
        <dd>{whileMarking}</dd>
        <dt>After the timer stops:</dt>
        <dd>{afterTimer}</dd>
      </dl>
      <p class="muted">On a phone, tap the item.</p>
    </Card>
  );
}
