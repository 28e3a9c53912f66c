import { Service, useService } from "../state/service";

interface MaintenanceContext {
  underMaintenance: boolean;
}

/** The back end says that it's under maintenance by answering every request with a page. */
class MaintenanceService extends Service<MaintenanceContext> {
  constructor() {
    super();
    this.context = { underMaintenance: false };
  }

  /** Sees the body of every successful response; a proper answer ends the maintenance. */
  checkForMaintenance(body: unknown) {
    const underMaintenance = typeof body === "string" && body.includes("Under Maintenance");
    if (underMaintenance !== this.context.underMaintenance) {
      this.context.underMaintenance = underMaintenance;
    }
  }
}

export const maintenanceService = new MaintenanceService();

export const useMaintenance = () => useService(maintenanceService, (context) => context);
