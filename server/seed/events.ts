/** What the friends of the demo world have planned: one thing that runs now, and the days ahead. */
import type { EventFrequency } from '@/core/wire/events';
import { channelsOf } from '../access';
import { newId } from '../state';
import type { Picture } from './art';
import type { Place } from './pastimes';

/**
 * People, channels and pictures are given by name and only become ids and addresses in addEvents.
 */
interface Plan {
  name: string;
  description: string;
  /** A voice channel of the server, or any other place. */
  channel?: string;
  elsewhere?: string;
  /**
   * Whole days from today, joined with the hour in the server's local time. Neither counts for a
   * live plan.
   */
  inDays: number;
  hour: number;
  frequency?: EventFrequency;
  cover?: Picture;
  by: string;
  interested: string[];
  /** Has been live for half an hour, whatever the hour is. */
  live?: boolean;
  /**
   * Moves the creation from three days ago to 0.2 days, which is 4.8 hours.
   */
  isNew?: boolean;
}

/**
 * A plan names either a channel or a place elsewhere. The channel must be spelled as in the
 * server's own list, capitals included.
 */
const PLANS: Plan[] = [
  {
    name: 'The Long Ferry, on the big screen',
    description:
      'Doors are open. Bring a blanket, the sofa fills up first.\n\nWe start with the short one about the lighthouse. Subtitles are on.',
    channel: 'Late night',
    inDays: 0,
    hour: 0,
    live: true,
    cover: 'screening',
    by: 'theo',
    interested: ['theo', 'ada', 'cleo', 'lena', 'june', 'sam', 'mika'],
  },
  {
    name: 'Ramen & rummikub',
    description: 'Bring a bowl, a tile rack and an alibi.',
    channel: 'Living room',
    inDays: 2,
    hour: 20,
    frequency: 'Weekly',
    cover: 'ramen',
    by: 'ada',
    interested: ['ada', 'cleo', 'theo', 'june'],
  },
  {
    name: 'Lake loop with waffles at the end',
    description: '7.4 km, mostly flat. Dogs welcome.',
    elsewhere: 'North station, platform 2',
    inDays: 4,
    hour: 10,
    cover: 'trail',
    by: 'lena',
    interested: ['lena', 'dan', 'kit', 'ben'],
    isNew: true,
  },
  {
    name: 'Book swap',
    description: 'Bring one, take one.',
    channel: 'Living room',
    inDays: 11,
    hour: 17,
    by: 'june',
    interested: ['june'],
  },
  {
    name: 'Spring cleaning of the channel list',
    description: 'We have four channels called memes.',
    channel: 'Table one',
    inDays: 23,
    hour: 11,
    frequency: 'Monthly',
    by: 'ada',
    interested: ['ada', 'sam', 'ben'],
  },
];

const DAY_MS = 24 * 60 * 60_000;
const LIVE_SINCE_MS = 30 * 60_000;

/**
 * The channels and the people have to exist already, as both are looked up by name here.
 */
export function addEvents({ world, who, draw }: Place, serverId: string): void {
  const channels = channelsOf(world, serverId);
  for (const plan of PLANS) {
    // Built from calendar fields instead of added milliseconds, so ten o'clock stays ten o'clock
    // even when the clocks change in between.
    const start = new Date();
    // A day past the end of the month rolls over: on 30 April, four days on gives 34, which
    // becomes 4 May.
    start.setDate(start.getDate() + plan.inDays);
    start.setHours(plan.hour, 0, 0, 0);
    // A channel makes the event a voice event, anything else an external one, and a name that
    // matches no channel leaves channelId null. Live plans start 30 minutes before now and count
    // as announced from the beginning, while the others are scheduled and not yet announced.
    world.events.add({
      id: newId(),
      serverId,
      name: plan.name,
      description: plan.description,
      locationType: plan.channel ? 'Voice' : 'External',
      channelId: channels.find(({ name }) => name === plan.channel)?.id ?? null,
      channelName: null,
      externalLocation: plan.elsewhere ?? null,
      startTime: (plan.live ? new Date(Date.now() - LIVE_SINCE_MS) : start).toISOString(),
      frequency: plan.frequency ?? 'DoesNotRepeat',
      coverImageUrl: plan.cover ? draw(plan.cover).url : null,
      status: plan.live ? 'Active' : 'Scheduled',
      creatorId: who(plan.by).id,
      interestedIds: plan.interested.map((name) => who(name).id),
      createdAt: new Date(Date.now() - (plan.isNew ? 0.2 : 3) * DAY_MS).toISOString(),
      announced: !!plan.live,
    });
  }
}
