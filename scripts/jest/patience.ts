import { configure } from "@testing-library/react";

// What a test waits for mostly comes from a broker, and the machine may be busy.
configure({ asyncUtilTimeout: 20_000 });
