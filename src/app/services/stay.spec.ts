/*
 * Checks `Stay` in a small component whose element lies in a `div` of class `ion-page`, as on an
 * Ionic screen. Each test gets its own screen from `open`, sends the screen events by hand, and
 * looks at what becomes of a request passed to `during`, or at `over`.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { EmptyError, Subject } from 'rxjs';
import { Stay } from './stay';

@Component({ selector: 'app-part', template: '' })
class Part {
  readonly stay = new Stay();
}

describe('a stay', () => {
  const open = () => {
    const fixture = TestBed.createComponent(Part);
    const screen = document.createElement('div');
    screen.className = 'ion-page';
    screen.append(fixture.nativeElement);
    document.body.append(screen);
    // A `CustomEvent` does not bubble by default, so the screen must be in the document for the
    // capturing listeners to see it.
    const send = (name: string, target: Element = screen) => target.dispatchEvent(new CustomEvent(name));
    return { fixture, send, stay: fixture.componentInstance.stay, reply: new Subject<string>() };
  };

  it('resolves to a response if the user is still on the screen', async () => {
    const { stay, reply } = open();
    const answer = stay.during(reply);
    reply.next('here');
    await expect(answer).resolves.toBe('here');
  });

  it('cancels requests when the user leaves the screen, and allows new ones when the user is back', async () => {
    const { stay, reply, send } = open();
    const answer = stay.during(reply);
    send('ionViewWillLeave');
    await expect(answer).rejects.toBeInstanceOf(EmptyError);
    expect(reply.observed).toBe(false);
    // An array emits as soon as it is subscribed to, so this rejection comes from the `over` check
    // and not from a cancelled request.
    await expect(stay.during(['late'])).rejects.toBeInstanceOf(EmptyError);
    send('ionViewWillEnter');
    await expect(stay.during(['here'])).resolves.toBe('here');
  });

  it('continues after a cancelled swipe back, and when the user leaves another screen', () => {
    const { stay, send } = open();
    send('ionViewWillLeave');
    send('pointerdown');
    // This `div` does not contain the component, so its event must not end the stay.
    send('ionViewWillLeave', document.body.appendChild(document.createElement('div')));
    expect(stay.over).toBe(false);
  });

  it('ends with its component', async () => {
    const { fixture, stay, reply } = open();
    const answer = stay.during(reply);
    fixture.destroy();
    await expect(answer).rejects.toBeInstanceOf(EmptyError);
  });
});
