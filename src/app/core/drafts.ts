import { inject, Service, signal } from '@angular/core';
import { LocalstorageService } from './session/localstorage.service';

/** What is half written, kept with what it is about until it is sent. */
@Service()
export class Drafts {
  private readonly session = inject(LocalstorageService);
  private readonly texts = signal<Partial<Record<string, string>>>({});

  /** Undefined where nothing is half written. */
  read(about: string): string | undefined {
    return this.texts()[this.keyOf(about)];
  }

  write(about: string, text: string | undefined): void {
    const key = this.keyOf(about);
    this.texts.update((texts) => ({ ...texts, [key]: text }));
  }

  /** A coach goes on writing to one athlete after a look at another. */
  private keyOf(about: string): string {
    const { coach, memberId } = this.session;
    return `${coach().coachId ?? memberId()} ${about}`;
  }
}
