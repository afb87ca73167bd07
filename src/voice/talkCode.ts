import './audio/followOutput';
import './otherDevices';
import './otherWindows';

/** All that only a running talk needs, in one file of the build: two would share most of their code with the workspace. */
export { createCallFlow } from './callFlow';
export { createVoiceStay } from './voiceStay';
