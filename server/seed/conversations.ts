export const CHANNEL_TALK: Record<string, string> = {
  'Sunday Society/general': `== 0 10
june: What do we cook on Saturday?
cleo: Ramen takes all day and I am completely fine with that. ^ [🍜 4] [❤️ 2]
theo: @ada can you take the projector? @lena has the screen.`,
};
export const DIRECT_TALK: Record<string, string> = {};
