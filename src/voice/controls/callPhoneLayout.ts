/** The phone layout of calls, which a phone held sideways has as well; a query for `useMediaQuery`. */
export const CALL_PHONE_LAYOUT = '(max-width: 768px), (max-height: 500px) and (pointer: coarse)';
