/*
 * Lays out what can be done with a plan as a file or a template: save, download, open, use and
 * delete. The work itself is done by PlanFiles and choosePreset; the only state held here is which
 * delete button is armed. Download, open and use close the menu, while saving and deleting leave
 * it open. Without the right 'timeline.edit' neither the save form nor the delete buttons are
 * drawn, but the rest is still there.
 */
import { useSignal } from '@preact/signals';
import { clubTemplates } from '../../../data/planning/plan-templates.ts';
import { planTiming } from '../../../rules/course/plan/plan-timing.ts';
import { session } from '../../../shell/session/session.ts';
import { Button } from '../../../ui/buttons/Button.tsx';
import { FilePicker } from '../../../ui/fields/FilePicker.tsx';
import { TextField } from '../../../ui/fields/TextField.tsx';
import { finishBeforeLock } from '../../../ui/finish-before-lock.ts';
import styles from './PlanFilePanel.module.css';
import type { PlanFiles } from './plan-files.ts';
import { choosePreset } from './preset-choice.ts';

export function PlanFilePanel({ files, onClose }: { files: PlanFiles; onClose: () => void }) {
  return (
    <>
      {session.can('timeline.edit') && <SaveTemplate files={files} />}
      <div class={styles.part}>
        <Button
          icon="save"
          data-testid="plan-export"
          onClick={() => {
            files.downloadPlanFile();
            onClose();
          }}
        >
          Download as a file
        </Button>
        <FilePicker
          id="plan-import"
          testid="plan-import"
          accept=".json,application/json"
          button="Open a plan file"
          onchange={({ currentTarget: chooser }) => {
            // The file has to be taken before the next line empties the chooser. Reading goes on
            // after the menu has closed, and its outcome reaches the page through opened or
            // problems on files.
            void files.openPlanFile(chooser.files?.[0]);
            // Choosing the same file twice gives no change event unless the value is emptied, so a
            // corrected file of the same name could not be opened again.
            chooser.value = '';
            onClose();
          }}
        />
        <p class="muted small">
          A small .json file: send it on WhatsApp or copy it with a USB stick, then open it on the
          classroom laptop.
        </p>
      </div>
      <TemplateList files={files} onUse={onClose} />
    </>
  );
}

function SaveTemplate({ files }: { files: PlanFiles }) {
  return (
    <form
      class={styles.part}
      onSubmit={event => {
        // Otherwise the browser would submit the form itself and load the page anew.
        event.preventDefault();
        void finishBeforeLock(files.saveAsTemplate());
      }}
    >
      <TextField
        label="Save this plan as a template"
        maxLength={60}
        placeholder="For example: Rainy Saturday"
        data-testid="template-name"
        value={files.name.value}
        onValue={name => (files.name.value = name)}
      />
      <Button
        type="submit"
        variant="primary"
        data-testid="template-save"
        disabled={files.isSaving.value}
      >
        Save template
      </Button>
    </form>
  );
}

function TemplateList({ files, onUse }: { files: PlanFiles; onUse: () => void }) {
  const armed = useSignal<string | null>(null);
  const templates = clubTemplates(files.planner.club.config);
  if (templates.length === 0) return null;

  // Two presses delete, and only on the same row. Press A and armed is A; press B and armed moves
  // to B with nothing deleted; press B again and armed is null and B is deleted.
  const pressDelete = (id: string) => {
    const isSure = armed.value === id;
    armed.value = isSure ? null : id;
    if (isSure) void finishBeforeLock(files.deleteTemplate(id));
  };
  return (
    <div class={styles.part}>
      <h3 class={styles.heading}>Your templates</h3>
      <ul class={styles.list} data-testid="template-list">
        {templates.map(template => {
          const id = template.template_id;
          const isArmed = armed.value === id;
          return (
            <li key={id} data-testid="template-item">
              <span class={styles.name}>
                <b>{template.schedule_name}</b> · {planTiming(template).total_min} min
              </span>
              <Button
                size="small"
                onClick={() => {
                  choosePreset(files.planner, `tpl:${id}`);
                  onUse();
                }}
              >
                Use
              </Button>
              {session.can('timeline.edit') && (
                <Button
                  size="small"
                  variant={isArmed ? 'danger' : 'plain'}
                  data-testid="template-delete"
                  onClick={() => pressDelete(id)}
                >
                  {isArmed ? 'Press again to delete' : 'Delete'}
                </Button>
              )}
            </li>
          );
        })}
      </ul>
      <p class="muted small">The ready-made 90, 120, 150 and 180 minute plans cannot be deleted.</p>
    </div>
  );
}
