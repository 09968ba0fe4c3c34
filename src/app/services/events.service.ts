import { Injectable } from '@angular/core';
import { Observable, Subject, Subscriber, Subscription } from 'rxjs';

/** Sends events to the subscribers of a topic, and single results, such as scanned codes, to one observer. */
@Injectable({ providedIn: 'root' })
export class EventsService {
  /** The last subscriber of `newObservableEvent`. It receives scanned codes and menu choices. */
  observer?: Subscriber<unknown>;
  private readonly eventMap = new Map<string, Subject<unknown>>();
  private readonly subscriptionMap = new Map<string, Subscription>();

  publish(topic: string, data?: unknown): void {
    this.setEventMap(topic).next(data);
  }

  /** Screens must end the returned subscription, because `unsubscribe` only ends the latest one of a topic. */
  subscribe<T>(topic: string, handler: (data: T) => void): Subscription {
    const subscription = this.getActiveValue<T>(topic).subscribe(handler);
    this.subscriptionMap.set(topic, subscription);
    return subscription;
  }

  unsubscribe(topic: string): void {
    this.subscriptionMap.get(topic)?.unsubscribe();
  }

  getActiveValue<T>(topic: string): Observable<T> {
    return this.setEventMap(topic).asObservable() as Observable<T>;
  }

  newObservableEvent<T>(): Observable<T> {
    return new Observable<T>((subscriber) => {
      this.observer = subscriber as Subscriber<unknown>;
    });
  }

  private setEventMap(topic: string): Subject<unknown> {
    let channel = this.eventMap.get(topic);
    if (!channel) this.eventMap.set(topic, (channel = new Subject()));
    return channel;
  }
}
