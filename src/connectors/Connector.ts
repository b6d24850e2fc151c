/** Either may be missing. */
export interface BilingualText {
  'zh-CN'?: string | null;
  'en-US'?: string | null;
}

export interface CredentialField {
  key: string;
  required?: boolean;
  label?: BilingualText | null;
  /** "text" or "password"; screens don't know any other. */
  type?: string | null;
}

/** An outside service that the agent can read for the user. */
export interface Connector {
  connectorCode: string;
  display?: {
    identity?: {
      displayName?: BilingualText | null;
      description?: BilingualText | null;
      iconUrl?: string | null;
    } | null;
    authForm?: { fields?: CredentialField[] | null; intro?: BilingualText | null } | null;
  } | null;
  auth?: { type?: string; mode?: string; provider?: string } | null;
  /** Connected: the service knows the account. Enabled: the agent uses it. */
  user?: { connected?: boolean; enabled?: boolean } | null;
  /** What one can ask with it. */
  prompts?: (BilingualText | null)[] | null;
}

/** An official account of WeChat. */
export interface MediaChannel {
  channelId: string;
  channelIdentity?: string | null;
  channelType?: string | null;
  channelName?: string | null;
  channelDesc?: string | null;
  avatarUrl?: string | null;
  /** False when the agent can't read it before somebody has asked for that. */
  collected?: boolean | null;
}

/** What has become of the wish that a channel be read. */
export interface IngestRequest {
  channelId?: string | null;
  channelIdentity?: string | null;
  channelType?: string | null;
  channelName?: string | null;
  statusText?: BilingualText | null;
}
