/*
 * Catches errors thrown while React draws the tree below it and shows a crash screen instead.
 * React first asks for the crashed state, then reports the error, which is logged and counted; the
 * count decides between a timed restart and leaving it to the button.
 */
import { Component, type ErrorInfo, type ReactNode } from 'react';
import { Button } from '@/core/ui/Button';
import { restartApp } from '@/core/ui/restartApp';
import appState from './appState.module.css';
import { countCrash } from './crashCounter';
import { LogoStage } from './LogoStage';

const RESTART_AFTER_MS = 2600;

interface State {
  crashed: boolean;
  willAutoRestart: boolean;
}

/** Replaces the whole program with the crash screen when drawing it fails, and starts it afresh. */
export class CrashBoundary extends Component<{ children: ReactNode }, State> {
  override state: State = { crashed: false, willAutoRestart: true };
  private restart: ReturnType<typeof setTimeout> | undefined;

  /**
   * Must stay free of side effects, so logging and the timer wait for componentDidCatch.
   */
  static getDerivedStateFromError(): Partial<State> {
    return { crashed: true };
  }

  override componentDidCatch(error: unknown, { componentStack }: ErrorInfo) {
    console.error('[Velmora] Unhandled UI error:', error, componentStack);
    // When this is false no timer is set, which keeps a crash that returns at each start from
    // restarting the app forever.
    const willAutoRestart = countCrash();
    this.setState({ willAutoRestart });
    if (willAutoRestart) this.restart = setTimeout(restartApp, RESTART_AFTER_MS);
  }

  override componentWillUnmount() {
    // Harmless without a crash, as clearing an undefined timer does nothing.
    clearTimeout(this.restart);
  }

  override render() {
    if (!this.state.crashed) return this.props.children;
    return (
      <main className={appState.state} role="alert">
        <LogoStage size={72} />
        <h1>Something went wrong</h1>
        <p>
          {this.state.willAutoRestart
            ? 'Velmora hit a snag and is restarting…'
            : 'Velmora keeps running into a problem. Try restarting manually.'}
        </p>
        <Button variant="primary" onClick={restartApp}>
          Restart now
        </Button>
      </main>
    );
  }
}
