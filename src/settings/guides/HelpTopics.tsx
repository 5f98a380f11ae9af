import styles from './HelpTopics.module.css';

/** Leads down the long page. Buttons, as the address's fragment belongs to the router. */
export function HelpTopics({ topics }: { topics: readonly { id: string; title: string }[] }) {
  return (
    <nav class={`no-print ${styles.topics}`} aria-label="On this page">
      {topics.map(({ id, title }) => (
        <button key={id} type="button" onClick={() => showTopic(id)}>
          {title}
        </button>
      ))}
    </nav>
  );
}

function showTopic(id: string): void {
  const section = document.getElementById(id);
  section?.scrollIntoView({ block: 'start', behavior: 'instant' });
  section?.focus({ preventScroll: true });
}
