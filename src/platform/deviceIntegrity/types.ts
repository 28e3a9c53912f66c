/** Whether the device's own protection is broken ("rooted", "jailbroken"), so that nothing on it is safe. */
export type IsDeviceCompromised = () => Promise<boolean>;
