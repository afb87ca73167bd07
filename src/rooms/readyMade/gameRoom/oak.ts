/** The room's own wood: tables, stools and shelves are cut from it. */
export const OAK = '#c08a58';
