import { Injectable } from '@angular/core';

type Listener = () => void;

class TopicEmitter {
  private readonly listeners = new Map<string, Listener[]>();

  on(topic: string, listener: Listener): void {
    this.listeners.set(topic, [...(this.listeners.get(topic) ?? []), listener]);
  }

  off(topic: string, listener: Listener): void {
    this.listeners.set(
      topic,
      (this.listeners.get(topic) ?? []).filter((other) => other !== listener),
    );
  }

  emit(topic: string): void {
    this.listeners.get(topic)?.forEach((listener) => listener());
  }
}

/** Tells the message centre ("messaction") that a list of messages was left, so that it counts anew. */
@Injectable({ providedIn: 'root' })
export class EventBusService {
  readonly event = new TopicEmitter();
}
