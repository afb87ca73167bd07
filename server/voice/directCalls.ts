/**
 * Calls between two people, from the first ring to the line that stays in their conversation. A call that was
 * answered outlives a restart of the server: both sides find it again and go on.
 */
import type { CallBusyReason, CallInfo } from '@/core/wire/voice';
import { otherOf } from '../access';
import type { Area } from '../area';
import type { HubConnection } from '../hub/connections';
import { forbidden, notFound } from '../refusal';
import { later } from '../safely';
import type { CallRecord, ConversationRecord, UserRecord } from '../state';
import { person } from '../views';
import { Talk } from './talk';
import { CALL_EVENTS, teller } from './talkLine';

interface DirectCall extends CallRecord {
  conversation: ConversationRecord;
  talk: Talk<HubConnection>;
  /** The device that rings, until the call is answered. */
  ringingFrom: HubConnection | null;
  /** Ends the ring, or the call of someone who stays alone in it. */
  timer?: NodeJS.Timeout;
  /** Since when the two are not both there. */
  apartSince: number | null;
  /** Who hung up while the other stayed. */
  leftBy: Set<string>;
  /** Of those, who never hung up: their connection was away for too long. */
  lostBy: Set<string>;
  /** Taken over from before a restart; nobody's earlier place is known. */
  restored: boolean;
}

type Parts = Pick<Area, 'world' | 'hub' | 'chat' | 'push' | 'talkTimes'>;

export class DirectCalls {
  /** By conversation. */
  private readonly calls = new Map<string, DirectCall>();

  constructor(private readonly parts: Parts) {
    for (const record of parts.world.calls.values()) {
      const conversation = parts.world.conversations.get(record.id);
      if (!conversation) continue;
      const call = this.open(conversation, record);
      call.restored = true;
      this.follow(call);
    }
  }

  start(line: HubConnection, conversation: ConversationRecord, video: boolean): void {
    const { id: conversationId } = conversation;
    const caller = this.personOf(line.userId);
    const callee = this.personOf(otherOf(conversation, caller.id));
    const running = this.calls.get(conversationId);
    if (running?.ringingFrom === line) return;
    // Both picked up the phone at once.
    if (running?.ringingFrom && running.callerId === callee.id) {
      this.answer(running, line);
      this.parts.hub.send([line], 'CallAccepted', { conversationId });
      return;
    }
    const reason = this.whyBusy(caller.id, callee.id, running);
    if (reason) {
      this.parts.hub.send([line], 'CallBusy', { conversationId, reason });
      if (reason === 'callee') this.write(conversation, caller.id, 'call-busy');
      return;
    }
    const call = this.open(conversation, { id: conversationId, callerId: caller.id, video, answeredAt: 0 });
    call.ringingFrom = line;
    call.timer = later(this.parts.talkTimes.ringMs, () => this.stopRinging(call));
    this.ring(this.parts.hub.of(callee.id), call);
    this.parts.push.notifyAbsent(callee, {
      title: `${caller.displayName} is calling`,
      body: video ? 'Incoming video call' : 'Incoming voice call',
      urgent: true,
      data: { type: 'dm', conversationId },
    });
  }

  /** Rings on a page that opens after the first ring, as by a press on its notification. */
  arrived(line: HubConnection): void {
    for (const call of this.calls.values()) {
      const isForThem = call.conversation.userIds.includes(line.userId) && call.callerId !== line.userId;
      if (call.ringingFrom && isForThem) this.ring([line], call);
    }
  }

  accept(line: HubConnection, conversation: ConversationRecord): void {
    this.answer(this.ringingFor(line.userId, conversation), line);
  }

  decline(line: HubConnection, conversation: ConversationRecord): void {
    const call = this.ringingFor(line.userId, conversation);
    const { id: conversationId } = conversation;
    if (call.ringingFrom) this.parts.hub.send([call.ringingFrom], 'CallDeclined', { conversationId });
    // Also this device, which rings again if it declined while its line was down.
    this.parts.hub.send(this.parts.hub.of(line.userId), 'CallHandled', { conversationId });
    this.forget(call);
    this.write(conversation, call.callerId, 'call-declined');
  }

  cancel(line: HubConnection, conversation: ConversationRecord): void {
    const call = this.calls.get(conversation.id);
    if (call?.callerId !== line.userId) return;
    if (call.ringingFrom) this.stopRinging(call, line);
    // The answer and the cancellation crossed on their way. The caller was just told that the call runs.
    else if (isAwaited(call, line.userId)) this.end(call);
  }

  /** False when the call is over. */
  join(line: HubConnection, conversation: ConversationRecord, resumes: string | null = null): boolean {
    const call = this.calls.get(conversation.id);
    if (!call || call.ringingFrom) return false;
    for (const other of this.calls.values()) if (other !== call) this.leaveFor(line.userId, other);
    const replaced = call.talk.join(line, resumes);
    if (replaced) this.tellMoved(replaced, call);
    call.leftBy.delete(line.userId);
    call.lostBy.delete(line.userId);
    this.follow(call);
    return true;
  }

  /** True when the place of the earlier connection was kept. */
  resume(line: HubConnection, conversation: ConversationRecord, previousId: string): boolean {
    const call = this.calls.get(conversation.id);
    const outcome = call?.talk.resume(line, previousId);
    if (call && outcome === 'replaced') this.tellMoved(line, call);
    const isGone = outcome === 'unknown' && (call?.restored || call?.lostBy.has(line.userId));
    // A page that merely comes back must not end the call that they are in by now on another device.
    const isElsewhere = [...this.calls.values()].some(({ talk }) => talk.userIds().includes(line.userId));
    if (isGone && !isElsewhere) return this.join(line, conversation, previousId);
    return outcome === 'resumed';
  }

  /** The line hangs up. Another device of the same person stays where it is. */
  leave(line: HubConnection, conversation: ConversationRecord): void {
    const call = this.calls.get(conversation.id);
    if (!call || call.ringingFrom || !call.talk.mayLeave(line)) return;
    // Hung up between the answer and the first word: the other would wait for somebody who never comes.
    if (isAwaited(call, line.userId)) this.end(call, line);
    else this.leaveFor(line.userId, call, line);
  }

  dropped(line: HubConnection): void {
    // A place kept for somebody who was signed out would let the other one's next call to them ring nowhere.
    const isSignedOut = !this.parts.world.sessions.has(line.sessionId);
    for (const call of this.calls.values()) {
      if (call.ringingFrom === line) this.stopRinging(call);
      else if (isSignedOut && call.talk.has(line)) this.leaveFor(line.userId, call, line);
      else call.talk.drop(line);
    }
  }

  /** The talk that a line is in: in one conversation, or in any. */
  talkWith(line: HubConnection, conversationId?: string): Talk<HubConnection> {
    const call = [...this.calls.values()].find(
      ({ id, talk }) => talk.has(line) && (!conversationId || id === conversationId),
    );
    if (!call) throw forbidden('You are not in that call.');
    return call.talk;
  }

  /** A call of this person that runs without this device. */
  elsewhere(line: HubConnection): CallInfo | null {
    const calls = [...this.calls.values()].filter(
      ({ conversation, ringingFrom, talk }) =>
        !ringingFrom && conversation.userIds.includes(line.userId) && !talk.has(line),
    );
    // One that still has the person comes before one they left.
    const call = calls.find(({ leftBy }) => !leftBy.has(line.userId)) ?? calls[0];
    if (!call) return null;
    const other = this.parts.world.users.get(otherOf(call.conversation, line.userId));
    if (!other) return null;
    const { id: conversationId, video, leftBy } = call;
    return { conversationId, other: person(other), video, left: leftBy.has(line.userId) };
  }

  close(): void {
    for (const { timer, talk } of this.calls.values()) {
      clearTimeout(timer);
      talk.close();
    }
    this.calls.clear();
  }

  private open(conversation: ConversationRecord, record: CallRecord): DirectCall {
    const call: DirectCall = {
      ...record,
      conversation,
      ringingFrom: null,
      apartSince: null,
      leftBy: new Set(),
      lostBy: new Set(),
      restored: false,
      talk: new Talk<HubConnection>({
        tell: teller(this.parts.hub, CALL_EVENTS),
        holdMs: this.parts.talkTimes.holdMs,
        onExpired: (userId) => {
          call.leftBy.add(userId);
          call.lostBy.add(userId);
          this.follow(call);
        },
      }),
    };
    this.calls.set(call.id, call);
    return call;
  }

  private ring(lines: HubConnection[], { id: conversationId, callerId, video }: DirectCall): void {
    const from = person(this.personOf(callerId));
    this.parts.hub.send(lines, 'IncomingCall', { conversationId, from, video });
  }

  private answer(call: DirectCall, line: HubConnection): void {
    const { id, callerId, video, ringingFrom } = call;
    call.ringingFrom = null;
    call.answeredAt = Date.now();
    this.parts.world.calls.set(id, { id, callerId, video, answeredAt: call.answeredAt });
    if (ringingFrom) this.parts.hub.send([ringingFrom], 'CallAccepted', { conversationId: id });
    this.tellHandled(line, id);
    this.follow(call);
  }

  /** Someone came or went: sees to it that nobody is left alone for long, and that all devices know. */
  private follow(call: DirectCall): void {
    const { holdMs, aloneMs } = this.parts.talkTimes;
    const present = call.talk.userIds().length;
    call.apartSince = present === 2 ? null : (call.apartSince ?? Date.now());
    clearTimeout(call.timer);
    if (present < 2) {
      call.timer = later(present === 1 ? aloneMs : holdMs, () => this.end(call));
    }
    for (const device of call.conversation.userIds.flatMap((id) => this.parts.hub.of(id))) {
      if (!call.talk.has(device)) this.parts.hub.send([device], 'ActiveCallChanged', this.elsewhere(device));
    }
  }

  private leaveFor(userId: string, call: DirectCall, askedBy?: HubConnection): void {
    const line = call.talk.lines().find((one) => one.userId === userId);
    const wasIn = call.talk.leave(userId);
    // Without a seat only the person's own word counts, not that they joined another call.
    if (!wasIn && !askedBy) return;
    if (line && line !== askedBy) this.tellMoved(line, call);
    call.leftBy.add(userId);
    call.lostBy.delete(userId);
    if (call.talk.userIds().length === 0) this.end(call, askedBy);
    else this.follow(call);
  }

  private stopRinging(call: DirectCall, askedBy?: HubConnection): void {
    this.tellEnded(call, askedBy);
    this.forget(call);
    this.write(call.conversation, call.callerId, 'call');
  }

  private end(call: DirectCall, askedBy?: HubConnection): void {
    this.tellEnded(call, askedBy);
    this.forget(call);
    const seconds = Math.round(((call.apartSince ?? Date.now()) - call.answeredAt) / 1000);
    this.write(call.conversation, call.callerId, 'call', Math.max(1, seconds));
  }

  private forget(call: DirectCall): void {
    clearTimeout(call.timer);
    call.talk.close();
    this.calls.delete(call.id);
    this.parts.world.calls.delete(call.id);
  }

  private ringingFor(userId: string, { id }: ConversationRecord): DirectCall {
    const call = this.calls.get(id);
    if (!call?.ringingFrom || call.callerId === userId) throw notFound('That call');
    return call;
  }

  private whyBusy(callerId: string, calleeId: string, running?: DirectCall): CallBusyReason | null {
    if (running && !running.ringingFrom) return 'conversation';
    if (this.isBusy(callerId)) return 'caller';
    return this.isBusy(calleeId) ? 'callee' : null;
  }

  /** Also someone whose phone rings is busy, but not who stayed alone in a call that the other has left. */
  private isBusy(userId: string): boolean {
    return [...this.calls.values()].some(
      ({ conversation, leftBy }) => conversation.userIds.includes(userId) && leftBy.size === 0,
    );
  }

  private write(
    conversation: ConversationRecord,
    callerId: string,
    systemType: 'call' | 'call-busy' | 'call-declined',
    callDurationSeconds: number | null = null,
  ): void {
    const caller = this.parts.world.users.get(callerId);
    const place = { direct: true, id: conversation.id, conversation } as const;
    if (caller) this.parts.chat.post(place, caller, { content: '', systemType, callDurationSeconds });
  }

  private tellHandled(by: HubConnection, conversationId: string): void {
    const others = this.parts.hub.of(by.userId).filter((device) => device !== by);
    this.parts.hub.send(others, 'CallHandled', { conversationId });
  }

  private tellMoved(line: HubConnection, { id: conversationId }: DirectCall): void {
    this.parts.hub.send([line], 'CallMoved', { conversationId });
  }

  private tellEnded({ id: conversationId, conversation }: DirectCall, askedBy?: HubConnection): void {
    const devices = conversation.userIds.flatMap((id) => this.parts.hub.of(id));
    const others = devices.filter((device) => device !== askedBy);
    this.parts.hub.send(others, 'CallEnded', { conversationId });
  }

  private personOf(userId: string): UserRecord {
    const user = this.parts.world.users.get(userId);
    if (!user) throw notFound('That person');
    return user;
  }
}

/** The call was answered, and this person has yet to join it. */
const isAwaited = ({ talk, leftBy }: DirectCall, userId: string): boolean =>
  !talk.userIds().includes(userId) && !leftBy.has(userId);
