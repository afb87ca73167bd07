import { lazyPanel, lazyWindow } from '@/core/ui/lazyPanel';

// What a chat shows only once there is reason to.

// Parts of messages
export const PollBlock = lazyPanel(() => import('./polls/PollBlock').then((module) => module.PollBlock));
export const LinkEmbeds = lazyPanel(() => import('./embeds/LinkEmbeds').then((module) => module.LinkEmbeds));
export const BotEmbedCard = lazyPanel(() =>
  import('./embeds/BotEmbedCard').then((module) => module.BotEmbedCard),
);
export const VideoPlayer = lazyPanel(() =>
  import('./media/players/VideoPlayer').then((module) => module.VideoPlayer),
);
export const VoiceMessagePlayer = lazyPanel(() =>
  import('./media/players/VoiceMessagePlayer').then((module) => module.VoiceMessagePlayer),
);

// Above the composer
export const ScheduledMessageItem = lazyPanel(() =>
  import('./scheduled/ScheduledMessageItem').then((module) => module.ScheduledMessageItem),
);

// Windows and pickers
export const ReactionPicker = lazyWindow(() =>
  import('@/core/pickers/ReactionPicker').then((module) => module.ReactionPicker),
);
export const MediaPicker = lazyWindow(() =>
  import('./pickers/MediaPicker').then((module) => module.MediaPicker),
);
export const AttachmentEditor = lazyWindow(() =>
  import('./composer/AttachmentEditor').then((module) => module.AttachmentEditor),
);
export const CreatePollDialog = lazyWindow(() =>
  import('./polls/CreatePollDialog').then((module) => module.CreatePollDialog),
);
export const EditPollDialog = lazyWindow(() =>
  import('./polls/EditPollDialog').then((module) => module.EditPollDialog),
);
export const SendLaterDialog = lazyWindow(() =>
  import('./scheduled/SendLaterDialog').then((module) => module.SendLaterDialog),
);
export { ImageLightbox } from './media/viewer/lazyLightbox';
export const ShareForwardDialog = lazyWindow(() =>
  import('./forward/ShareForwardDialog').then((module) => module.ShareForwardDialog),
);
export const ThreadView = lazyWindow(() => import('./tools/ThreadView').then((module) => module.ThreadView));
export const RemindMeDialog = lazyWindow(() =>
  import('./reminders/RemindMeDialog').then((module) => module.RemindMeDialog),
);
export const ChannelTableView = lazyPanel(() =>
  import('./table/ChannelTableView').then((module) => module.ChannelTableView),
);

/** For the window that manages a server's channels: the dialog that makes one a chat or a table. */
export const ChannelTypeSettings = lazyPanel(() =>
  import('./table/ChannelTypeSettings').then((module) => module.ChannelTypeSettings),
);

/** Most channels show some of these, and a message that gets its content late grows before people's eyes. */
export function preloadMessageParts(): void {
  for (const part of [PollBlock, LinkEmbeds, BotEmbedCard, VideoPlayer, VoiceMessagePlayer]) part.preload();
}
