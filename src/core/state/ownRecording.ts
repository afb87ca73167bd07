/** What the person says while they record a voice message is for its readers: a call or voice channel beside it sends none. */
export const ownRecording = { isRunning: false };
