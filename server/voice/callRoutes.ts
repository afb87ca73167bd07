/** Direct calls: the hub methods around directCalls.ts. */
import { conversationFor } from '../access';
import type { Area, HubCaller } from '../area';
import { DirectCalls } from './directCalls';

export function callRoutes(area: Area): void {
  const { app, world, method, onConnect, onDisconnect } = area;
  // The constructor takes up the answered calls found in the world, so the stored state has to be
  // loaded before this runs.
  const calls = new DirectCalls(area);
  // Runs while the arguments are evaluated: if the lookup throws, no call has been touched yet.
  const conversation = ({ user }: HubCaller, id: string) => conversationFor(world, user, id);

  onConnect((connection) => calls.arrived(connection));
  onDisconnect((connection) => calls.dropped(connection));
  // Stops the timers without ending the calls: no line is written and their records stay in the
  // world, which is how they outlive a restart.
  app.addHook('onClose', async () => calls.close());

  method('StartCall', (caller, id, video) => calls.start(caller.connection, conversation(caller, id), video));
  method('AcceptCall', (caller, id) => calls.accept(caller.connection, conversation(caller, id)));
  method('DeclineCall', (caller, id) => calls.decline(caller.connection, conversation(caller, id)));
  method('CancelCall', (caller, id) => calls.cancel(caller.connection, conversation(caller, id)));
  method('JoinCall', (caller, id) => calls.join(caller.connection, conversation(caller, id)));
  method('ResumeCall', (caller, id, previousId) =>
    calls.resume(caller.connection, conversation(caller, id), previousId),
  );
  method('LeaveCall', (caller, id) => calls.leave(caller.connection, conversation(caller, id)));
  method('GetActiveCall', ({ connection }) => calls.elsewhere(connection));

  // Carries no conversation id, so the talk is found by the connection alone. A line that sits in
  // no talk is refused.
  method('CallSignal', ({ connection }, targetId, payload) =>
    calls.talkWith(connection).signal(connection, targetId, payload),
  );
  // With the id given, a state meant for one conversation cannot land in the talk of another.
  method('CallState', ({ connection }, id, muted, deafened, speaking) =>
    calls.talkWith(connection, id).setState(connection, { muted, deafened, speaking }),
  );
  method('CallVideoKinds', ({ connection }, id, cameraStreamId, screenStreamId) =>
    calls
      .talkWith(connection, id)
      .setVideoKinds({ userId: connection.userId, cameraStreamId, screenStreamId }),
  );
}
