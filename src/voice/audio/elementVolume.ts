import { playOnChosenOutput } from '@/core/sounds/chosenOutput';

/** An element cannot play louder than its source, so the graph plays in its place. */
interface BoostRoute {
  stream: MediaProvider;
  source: MediaStreamAudioSourceNode;
  gain: GainNode;
}

const routes = new Map<HTMLMediaElement, BoostRoute>();
/** Elements to be boosted as soon as the context runs, with their gain. */
const waiting = new Map<HTMLMediaElement, number>();
/** Shared by all elements and kept for the page's life: browsers allow only a few. */
let context: AudioContext | undefined;

function boostContext(): AudioContext {
  if (!context) {
    context = new AudioContext();
    context.onstatechange = boostWaiting;
    void playOnChosenOutput(context);
  }
  if (context.state !== 'running') void context.resume().catch(() => undefined);
  return context;
}

function boostWaiting(): void {
  if (context?.state !== 'running') return;
  for (const [element, gain] of [...waiting]) applyElementVolume(element, gain);
}

/** Plays a remote stream's element at a gain, which may be above 1. */
export function applyElementVolume(element: HTMLMediaElement, gain: number): void {
  const stream = element.srcObject;
  if (gain <= 1 || element.muted || !stream) {
    disconnectBoost(element);
    element.volume = Math.max(0, Math.min(1, gain));
    return;
  }
  try {
    const graph = boostContext();
    if (graph.state !== 'running') {
      disconnectBoost(element);
      element.volume = 1;
      waiting.set(element, gain);
      return;
    }
    let route = routes.get(element);
    if (route?.stream !== stream) {
      disconnectBoost(element);
      route = connectBoost(graph, stream as MediaStream);
      routes.set(element, route);
    }
    waiting.delete(element);
    route.gain.gain.value = gain;
    // It goes on playing, silently: without a player, remote streams do not flow.
    element.volume = 0;
  } catch {
    disconnectBoost(element);
    element.volume = 1;
  }
}

function connectBoost(graph: AudioContext, stream: MediaStream): BoostRoute {
  const source = graph.createMediaStreamSource(stream);
  const gain = graph.createGain();
  source.connect(gain).connect(graph.destination);
  return { stream, source, gain };
}

export function disconnectBoost(element: HTMLMediaElement): void {
  waiting.delete(element);
  const route = routes.get(element);
  if (!route) return;
  routes.delete(element);
  route.source.disconnect();
  route.gain.disconnect();
}

/** Leads an element, and with it the graph that may play in its place, to the chosen output device. */
export function applyOutputDevice(element: HTMLMediaElement): void {
  void playOnChosenOutput(element);
  if (context) void playOnChosenOutput(context);
}
