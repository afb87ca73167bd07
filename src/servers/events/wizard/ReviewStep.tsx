/*
 * Shows the draft as a preview card, passing it through `planOf` first so that the card shows the
 * same trimmed values that saving works with.
 */
import { EventPreview } from '../EventCard';
import type { StepProps } from './EventWizard';
import styles from './EventWizard.module.css';
import { channelOf, planOf } from './eventDraft';

export function ReviewStep({ draft, voiceChannels }: StepProps) {
  // A voice event's plan has a null location, which the preview replaces with 'Somewhere else'.
  const plan = planOf(draft, voiceChannels);
  return (
    <div className={styles.review}>
      <EventPreview
        event={{
          ...plan,
          status: 'Scheduled',
          name: plan.name || 'Untitled event',
          channelName: channelOf(draft, voiceChannels)?.name ?? 'Voice channel',
          externalLocation: plan.externalLocation || 'Somewhere else',
        }}
      />
      <h2>Here's a preview of your event.</h2>
      <p className={styles.lead}>This event will auto-start when it's time.</p>
    </div>
  );
}
