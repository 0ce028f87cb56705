/**
 * Tells whether a run is for development or production, reading the config object given at
 * construction afresh each time, so a later change to that object shows at once.
 */
export enum RuntimeEnvironment {
  Develop = "develop",
  Production = "production",
}

/** The one switch between a development run and a production run. */
export class EnvironmentService {
  private readonly _config: { environment: RuntimeEnvironment };

  constructor(config: { environment: RuntimeEnvironment }) {
    this._config = config;
  }

  get environment(): RuntimeEnvironment {
    return this._config.environment;
  }

  get isDevelop(): boolean {
    return this.environment === RuntimeEnvironment.Develop;
  }

  get isProduction(): boolean {
    return this.environment === RuntimeEnvironment.Production;
  }
}
