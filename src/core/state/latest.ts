/** What came of a request, unless a newer one of its kind has taken over. */
export type Outcome<Reply> =
  | { superseded: true; reply?: undefined; error?: undefined }
  | { superseded: false; reply: Reply; error?: undefined }
  | { superseded: false; reply?: undefined; error: Error };

/**
 * Of several requests of a kind only the newest counts. Starting one cancels the one before, whose
 * outcome is `superseded` whatever comes of it: its caller changes nothing, the loading flag included.
 */
export class LatestOnly {
  private controller?: AbortController;

  async run<Reply>(request: (signal: AbortSignal) => Promise<Reply>): Promise<Outcome<Reply>> {
    this.controller?.abort();
    const controller = new AbortController();
    this.controller = controller;
    try {
      const reply = await request(controller.signal);
      return controller.signal.aborted ? { superseded: true } : { superseded: false, reply };
    } catch (cause) {
      if (controller.signal.aborted) return { superseded: true };
      return {
        superseded: false,
        error: cause instanceof Error ? cause : new Error(String(cause)),
      };
    }
  }

  /** Ends what is under way without a successor, as at a reset. */
  cancel() {
    this.controller?.abort();
    this.controller = undefined;
  }
}
