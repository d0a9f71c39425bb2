/** Each is called before every navigation. They have nothing to do yet, and none can hold one up. */
export interface NavigationInterceptor {
  readonly name: string;
  intercept(): void;
}

export const navigationInterceptors: readonly NavigationInterceptor[] = [
  { name: 'LoggingInterceptor', intercept() {} },
  { name: 'AuthInterceptor', intercept() {} },
  { name: 'AnalyticsInterceptor', intercept() {} },
  { name: 'ExperimentInterceptor', intercept() {} },
];
