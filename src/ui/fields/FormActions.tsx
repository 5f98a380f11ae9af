import type { ComponentChildren } from 'preact';
import { classNames } from '../class-names.ts';
import styles from './FormActions.module.css';

/** The buttons that end a form: the way back first, the main one last, as in every dialog. */
export function FormActions(props: { class?: string; children: ComponentChildren }) {
  return <div class={classNames(styles.actions, props.class)}>{props.children}</div>;
}
