/** Does the job at the first call only, for handlers that must not be attached twice. */
export function once(job: () => void): () => void {
  let done = false;
  return () => {
    if (done) return;
    done = true;
    job();
  };
}
