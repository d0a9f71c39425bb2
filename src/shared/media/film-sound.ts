import { Controller, provideController } from '@/core/state/provider';

/** Whether somebody watches a film: its sound is the one that is heard, and a live room that plays on is silent until then. */
class FilmSound extends Controller<boolean> {
  private holders = 0;

  protected override build(): boolean {
    return false;
  }

  /** Answers how to give the sound back. */
  take(): () => void {
    this.holders++;
    this.state = true;
    let isHeld = true;
    return () => {
      if (!isHeld) return;
      isHeld = false;
      this.state = --this.holders > 0;
    };
  }
}

export const filmSoundProvider = provideController('filmSoundProvider', () => new FilmSound(), {
  keep: 'app',
});
