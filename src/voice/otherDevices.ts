import { sendPageEvent } from '@/core/pageEvents';
import { useCallStore } from './callStore';
import { isInCallElsewhere, isInVoiceElsewhere } from './talksElsewhere';
import { useVoiceStore } from './voiceStore';

/*
 * Whoever begins to talk on another device no longer speaks for what is recorded here. A voice message that goes on
 * would take their talk along, and go out with it at its full length.
 */

useCallStore.subscribe((now, before) => {
  if (isInCallElsewhere(now) && !isInCallElsewhere(before)) sendPageEvent('velmora:talk-begins', 'call');
});

useVoiceStore.subscribe((now, before) => {
  if (now.presence !== before.presence && isInVoiceElsewhere(now) && !isInVoiceElsewhere(before))
    sendPageEvent('velmora:talk-begins', 'voice');
});
