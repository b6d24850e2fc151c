import type { StorageProgress } from './uploadInParts';

/** What a step has led to. Never show or store it: it may carry credentials. */
export interface StepReport {
  requestStartTime: number;
  data?: unknown;
  err?: unknown;
}

export interface UploaderEvents {
  media_progress: StorageProgress;
  video_progress: StorageProgress;
  cover_progress: StorageProgress;
  media_upload: object;
  video_upload: object;
  cover_upload: object;
  report_prepare: StepReport;
  report_apply: StepReport;
  report_cos_upload: StepReport;
  report_commit: StepReport;
  report_done: StepReport;
}

type Listener<Name extends keyof UploaderEvents> = (detail: UploaderEvents[Name]) => void;

/** Tells whoever listens. */
export class UploaderEmitter {
  private readonly listeners = new Map<keyof UploaderEvents, Set<(detail: never) => void>>();

  on<Name extends keyof UploaderEvents>(event: Name, listener: Listener<Name>): void {
    const known = this.listeners.get(event) ?? new Set();
    this.listeners.set(event, known.add(listener));
  }

  protected emit<Name extends keyof UploaderEvents>(event: Name, detail: UploaderEvents[Name]): void {
    for (const listener of this.listeners.get(event) ?? []) (listener as Listener<Name>)(detail);
  }
}
