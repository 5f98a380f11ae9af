/*
 * Renders one card that lays out buttons, icon buttons and chips in their variants, sizes and
 * states. The buttons are given no click handler, so pressing them changes nothing here; the four
 * practice chips are the live part. They share one list of pressed tags: each chip reads its state
 * from that list and writes a new list back.
 */
import { useState } from 'preact/hooks';
import { Button } from '../buttons/Button.tsx';
import { IconButton } from '../buttons/IconButton.tsx';
import { ToggleChip } from '../fields/ToggleChip.tsx';
import { Card } from '../layout/Card.tsx';

export function Actions() {
  // Pressing 'Last sound' turns ['Blends'] into ['Blends', 'Last sound'], and releasing 'Blends'
  // then leaves ['Last sound']. A new array is built each time, because Preact skips the render
  // when state is set to the same reference.
  const [tags, setTags] = useState<readonly string[]>(['Blends']);
  return (
    <Card title="Buttons and chips">
      <div class="row">
        <Button variant="primary">Open big screen</Button>
        <Button variant="sun">Run the session</Button>
        <Button>Check in</Button>
        <Button variant="danger" icon="delete">
          Delete
        </Button>
        <Button variant="quiet">Not now</Button>
      </div>
      <div class="row">
        <Button size="small">Small</Button>
        <Button icon="music">With an icon</Button>
        <Button variant="primary" busy>
          Saving
        </Button>
        <Button disabled>Not yet</Button>
        <Button variant="primary" disabled>
          Not yet
        </Button>
        <IconButton icon="edit" label="Edit" />
        <IconButton icon="fullscreen" label="Full screen" framed />
        <IconButton icon="delete" label="Delete" disabled />
      </div>
      <Button variant="sun" size="large" wide icon="play">
        Start reading
      </Button>
      <fieldset class="row">
        <legend class="visually-hidden">To practise</legend>
        {['Last sound', 'Blends', 'Long and short', 'Tricky words'].map(tag => (
          <ToggleChip
            key={tag}
            pressed={tags.includes(tag)}
            onValue={isOn => setTags(isOn ? [...tags, tag] : tags.filter(other => other !== tag))}
          >
            {tag}
          </ToggleChip>
        ))}
        <ToggleChip pressed={false} onValue={() => {}} disabled>
          Not today
        </ToggleChip>
      </fieldset>
    </Card>
  );
}
