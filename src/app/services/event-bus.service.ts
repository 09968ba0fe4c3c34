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

/** Tells the message centre to reload the unread counts when the user leaves a list of messages. */
@Injectable({ providedIn: 'root' })
export class EventBusService {
  readonly event = new TopicEmitter();
}
