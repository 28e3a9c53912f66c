/** The social network that is told of registrations, for the advertisements of brokers that run them there. */
export interface SocialEvents {
  start(appId: string): Promise<void>;
  logRegistration(registration: { method: string; contentId: string }): void;
}

/** Throws where the build doesn't hold the kit. */
export type LoadSocialEvents = () => SocialEvents;
