import { addLiveFeature } from '@/core/hub/liveFeatures';
import { syncMutedChannels } from './mutedChannels';

/** Many messages at once are one reason to ask. */
const ASK_AFTER_MS = 3000;
let timer: ReturnType<typeof setTimeout> | undefined;

function askSoon(): void {
  if (timer) return;
  timer = setTimeout(() => {
    timer = undefined;
    void syncMutedChannels();
  }, ASK_AFTER_MS);
}

// The server tells no device what was muted on another: without asking, each new message there would sound here.
addLiveFeature({
  attach: (hub) => {
    for (const event of ['MessageReceived', 'ServerActivity', 'DirectMessageReceived'] as const)
      hub.on(event, askSoon);
  },
});
