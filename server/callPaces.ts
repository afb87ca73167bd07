/**
 * How fast one person may do what others hear or see. People never get there by hand; a changed client does at once.
 * Calls that are not listed have the pace of their hub.
 */
import type { EndpointName } from '@/core/wire/endpoints';
import type { ChatHubMethods } from '@/core/wire/hub';
import type { LoungeHubMethods } from '@/core/wire/lounge';
import type { CallPaces, Pace } from './pauses';
import { TOO_QUICK } from './refusal';

const A_SECOND = 1000;

/** A message to each of many places, or many files at once, is still one person's doing. */
const WRITING: Pace = { atOnce: 100, everyMs: A_SECOND / 4 };
const CLICKING: Pace = { atOnce: 60, everyMs: A_SECOND / 5 };
/** Sounds on somebody else's device, wherever they are. */
const RINGING: Pace = { atOnce: 5, everyMs: 15 * A_SECOND };
/** Something new that stays. */
const ADDING: Pace = { atOnce: 30, everyMs: 2 * A_SECOND };

export const CHAT_PACES: CallPaces<keyof ChatHubMethods> = {
  refusal: TOO_QUICK,
  // What connections tell each other comes in bursts.
  others: { atOnce: 1000, everyMs: 10 },
  calls: {
    SendMessage: WRITING,
    SendDirectMessage: WRITING,
    ForwardToChannel: WRITING,
    ForwardToDirect: WRITING,
    ShareWatchMessage: WRITING,
    EditMessage: WRITING,
    EditDirectMessage: WRITING,
    DeleteMessage: WRITING,
    DeleteDirectMessage: WRITING,
    Typing: WRITING,
    DirectTyping: WRITING,
    AddReaction: CLICKING,
    AddDirectReaction: CLICKING,
    RemoveReaction: CLICKING,
    RemoveDirectReaction: CLICKING,
    PinMessage: CLICKING,
    PinDirectMessage: CLICKING,
    VotePoll: CLICKING,
    VoteDirectPoll: CLICKING,
    CreatePoll: ADDING,
    CreateDirectPoll: ADDING,
    AddPollOption: ADDING,
    AddDirectPollOption: ADDING,
    EditPoll: ADDING,
    StartCall: RINGING,
    RequestDenEntry: RINGING,
    InviteToVoice: { atOnce: 20, everyMs: 5 * A_SECOND },
    PlaySound: { atOnce: 20, everyMs: A_SECOND / 2 },
    DenMusicPlay: ADDING,
    DenMusicPlayTrack: ADDING,
    MusicControl: CLICKING,
    SetStatus: CLICKING,
    SetAway: CLICKING,
    SetActivity: CLICKING,
    SetSpotifyActivity: CLICKING,
  },
};

export const ROOM_PACES: CallPaces<keyof LoungeHubMethods> = {
  // Rooms know these words, and let the moment pass without a notice.
  refusal: 'Please wait before using that room action.',
  others: { atOnce: 1000, everyMs: 10 },
  calls: {
    SendChat: { atOnce: 20, everyMs: A_SECOND },
    Emote: { atOnce: 20, everyMs: A_SECOND / 2 },
    React: { atOnce: 40, everyMs: A_SECOND / 4 },
    PetAction: { atOnce: 20, everyMs: A_SECOND / 2 },
    PetTrick: { atOnce: 20, everyMs: A_SECOND / 2 },
    PetFollow: { atOnce: 20, everyMs: A_SECOND / 2 },
    SetDoor: CLICKING,
    ControlVideo: CLICKING,
    QueueAdd: CLICKING,
    QueueAddMany: ADDING,
    QueueVote: CLICKING,
    QueueRemove: CLICKING,
    QueueNext: CLICKING,
    SetupTable: ADDING,
    CloseTable: ADDING,
  },
};

/** For everything but reading. */
export const REQUEST_PACES: CallPaces<EndpointName> = {
  refusal: TOO_QUICK,
  others: { atOnce: 300, everyMs: A_SECOND / 20 },
  calls: {
    sendFriendRequest: ADDING,
    addProfileNote: ADDING,
    addMemory: ADDING,
    addDenPhoto: ADDING,
    // Everybody in there gets the whole Den anew.
    saveDen: ADDING,
    updateDenPhoto: ADDING,
    updateMemory: ADDING,
    addDenNote: ADDING,
    createEvent: ADDING,
    createSuggestion: ADDING,
    upload: WRITING,
  },
};
