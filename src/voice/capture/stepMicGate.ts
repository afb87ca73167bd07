/** Long enough to bridge the pauses within a sentence. */
const MIC_GATE_HOLD_MS = 400;

export interface GateState {
  open: boolean;
  /** Until then, silence leaves the gate open. */
  holdUntil: number;
}

/** Opens at the threshold and closes once it has been quiet for a while; without a meter, everything passes. */
export function stepMicGate(
  gate: GateState,
  level: number,
  threshold: number,
  now: number,
  isMeterRunning: boolean,
): GateState {
  if (!isMeterRunning || threshold <= 0) return { ...gate, open: true };
  if (level >= threshold) return { open: true, holdUntil: now + MIC_GATE_HOLD_MS };
  return { ...gate, open: gate.open && now <= gate.holdUntil };
}
