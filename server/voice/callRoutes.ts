/** Direct calls: the hub methods around directCalls.ts. */
import { conversationFor } from '../access';
import type { Area, HubCaller } from '../area';
import { flag } from '../checks';
import { DirectCalls } from './directCalls';
import { idOf, signalPayload, talkFlags, videoKinds } from './talkChecks';

export function callRoutes(area: Area): void {
  const { app, world, method, onDisconnect } = area;
  const calls = new DirectCalls(area);
  const conversation = ({ user }: HubCaller, id: unknown) => conversationFor(world, user, idOf(id));

  onDisconnect((connection) => calls.dropped(connection));
  app.addHook('onClose', async () => calls.close());

  method('StartCall', (caller, id, video) =>
    calls.start(caller.connection, conversation(caller, id), flag(video, 'Video')),
  );
  method('AcceptCall', (caller, id) => calls.accept(caller.connection, conversation(caller, id)));
  method('DeclineCall', (caller, id) => calls.decline(caller.connection, conversation(caller, id)));
  method('CancelCall', (caller, id) => calls.cancel(caller.connection, conversation(caller, id)));
  method('JoinCall', (caller, id) => calls.join(caller.connection, conversation(caller, id)));
  method('ResumeCall', (caller, id, previousId) =>
    calls.resume(caller.connection, conversation(caller, id), idOf(previousId)),
  );
  method('LeaveCall', (caller, id) => calls.leave(caller.connection, conversation(caller, id)));
  method('GetActiveCall', ({ connection }) => calls.elsewhere(connection));

  method('CallSignal', ({ connection }, targetId, payload) =>
    calls.talkWith(connection).signal(connection, idOf(targetId), signalPayload(payload)),
  );
  method('CallState', ({ connection }, id, muted, deafened, speaking) =>
    calls.talkWith(connection, idOf(id)).setState(connection, talkFlags(muted, deafened, speaking)),
  );
  method('CallVideoKinds', ({ connection }, id, camera, screen) =>
    calls.talkWith(connection, idOf(id)).setVideoKinds(videoKinds(connection.userId, camera, screen)),
  );
}
