import { Service, useService } from "../../core/state/service";

/**
 * The screens stay covered during a switch. A dialog that shows the switch's progress may do that
 * itself, so that its own buttons can still be reached.
 */
class SwitchCoverService extends Service<{ isCoveredByDialog: boolean }> {
  constructor() {
    super();
    this.context = { isCoveredByDialog: false };
  }

  /** Returns the function that hands the covering back. */
  takeOver() {
    this.context.isCoveredByDialog = true;
    return () => {
      this.context.isCoveredByDialog = false;
    };
  }
}

export const switchCoverService = new SwitchCoverService();

export const useIsCoveredByDialog = () =>
  useService(switchCoverService, ({ isCoveredByDialog }) => isCoveredByDialog);
