import { readTenant, unusedPackages } from "./tenants/tenant.ts";

/**
 * Which native kits are linked. All are installed, since some tenant needs each; a build takes in only
 * its own tenant's.
 */
const notLinked = { platforms: { android: null, ios: null } };

export default {
  dependencies: Object.fromEntries(
    unusedPackages(readTenant().tenant).map((name) => [name, notLinked]),
  ),
};
