type Job = () => Promise<void>;

const jobs = new Set<Job>();

/**
 * Registers work to finish before the page reloads for another person. Heavy modules hand in
 * their own closing here, so that the sign-in screen need not load them.
 */
export function onSessionEnd(job: Job): void {
  jobs.add(job);
}

export async function runSessionEndJobs(): Promise<void> {
  await Promise.allSettled([...jobs].map((job) => job()));
}
