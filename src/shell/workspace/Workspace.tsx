/** The signed-in main screen. */
export function Workspace() {
  return <main className="app-workspace" aria-label="Velmora" />;
}
