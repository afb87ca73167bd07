let room: string | null = null;
let factors: ReadonlyMap<string, number> = new Map();

/** How near everybody stands in the channel's 3D room, as a factor on their volume. Touches no sound itself. */
export function setProximityVolumes(channelId: string | null, byUser: ReadonlyMap<string, number>): void {
  room = channelId;
  factors = byUser;
}

export function proximityFactor(channelId: string | null, userId: string): number {
  return channelId === room ? (factors.get(userId) ?? 1) : 1;
}
