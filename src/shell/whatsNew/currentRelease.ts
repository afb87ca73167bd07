/** The version that the client shows as its own. Apart from its notes, which few starts need. */
export const CURRENT_RELEASE = '0.1.0';
