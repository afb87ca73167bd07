/** The desktop shell puts its name into the user agent. Only there does the page draw the window's title bar. */
export const isDesktopShell = /\bvelmora\//i.test(navigator.userAgent);
