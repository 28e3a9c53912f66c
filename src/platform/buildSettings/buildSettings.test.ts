import { buildSettings } from ".";

it("brings the tenant's settings into the app, with the page's own broker for its domains", () => {
  const { origin, port } = window.location;
  expect(buildSettings).toMatchObject({
    TENANT_ID: "demo",
    ENVIRONMENT: "sit",
    SUPPORT_EMAIL: "support@example.com",
    DOMAIN: origin,
    API_DOMAIN: origin,
    STATIC_DOMAIN: origin,
    API_DOMAIN_FALLBACK: `http://localhost:${port}`,
  });
});
