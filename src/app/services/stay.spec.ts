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
    const tell = (name: string, target: Element = screen) => target.dispatchEvent(new CustomEvent(name));
    return { fixture, tell, stay: fixture.componentInstance.stay, reply: new Subject<string>() };
  };

  it('gives an answer that comes in time', async () => {
    const { stay, reply } = open();
    const answer = stay.during(reply);
    reply.next('here');
    await expect(answer).resolves.toBe('here');
  });

  it('ends what a screen waits for when the user leaves it, and begins anew when he is back', async () => {
    const { stay, reply, tell } = open();
    const answer = stay.during(reply);
    tell('ionViewWillLeave');
    await expect(answer).rejects.toBeInstanceOf(EmptyError);
    expect(reply.observed).toBe(false);
    await expect(stay.during(['late'])).rejects.toBeInstanceOf(EmptyError);
    tell('ionViewWillEnter');
    await expect(stay.during(['here'])).resolves.toBe('here');
  });

  it('goes on when the user touches the screen that he only began to leave, and when another screen is left', () => {
    const { stay, tell } = open();
    tell('ionViewWillLeave');
    tell('pointerdown');
    tell('ionViewWillLeave', document.body.appendChild(document.createElement('div')));
    expect(stay.over).toBe(false);
  });

  it('ends with its component', async () => {
    const { fixture, stay, reply } = open();
    const answer = stay.during(reply);
    fixture.destroy();
    await expect(answer).rejects.toBeInstanceOf(EmptyError);
  });
});
