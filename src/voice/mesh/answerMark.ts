/**
 * A late answer to an offer of a former connection looks like an answer to the present offer, and would leave
 * both sides waiting. So answers name their offer, in an attribute that every other reader skips.
 */
const ATTRIBUTE = 'a=x-answers:';

/** The session and version of a description. */
const originOf = (description: { sdp?: string } | null) =>
  /^o=\S+ (\d+ \d+)/m.exec(description?.sdp ?? '')?.[1];

export function markAnswer(answer: string, offer: RTCSessionDescription | null): string {
  const origin = originOf(offer);
  return origin ? `${answer}${ATTRIBUTE}${origin}\r\n` : answer;
}

/** Answers without a mark are taken for right. */
export function answersOffer(answer: string, offer: RTCSessionDescriptionInit): boolean {
  const named = answer.split(ATTRIBUTE)[1]?.trim();
  return !named || named === originOf(offer);
}
