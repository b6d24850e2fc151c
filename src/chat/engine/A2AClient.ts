export interface A2AClientOptions {
  url: string;
  businessCode?: number | (() => number);
}

export class A2AClient {
  constructor(readonly options: A2AClientOptions) {}
}
