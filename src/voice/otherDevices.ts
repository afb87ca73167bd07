import { addLiveFeature } from '@/core/hub/liveFeatures';
import { sendPageEvent } from '@/core/pageEvents';
import { tellOtherWindows } from '@/core/state/storedValues';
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

/** Who is where stays the same when they go on there with the talk from here, and other windows don't see the change. */
function goesOnThere(talk: 'call' | 'voice'): void {
  sendPageEvent('velmora:talk-begins', talk);
  tellOtherWindows('velmora:talk-begins', talk);
}

addLiveFeature({
  attach(hub) {
    hub.on('CallMoved', () => goesOnThere('call'));
    // With a reason, they were put out.
    hub.on('VoiceMoved', ({ reason }) => reason ?? goesOnThere('voice'));
  },
});
