import { type Fields, listOf, recordOf } from '~/app/base/records/read';
import { VOD_STORAGE_URL } from '~/app/base/settings';
import { asText } from '../../records/rowValues';
import { mediaInfo, type MediaInfo } from './mediaInfo';
import { raceRegions } from './raceRegions';
import { UploaderEmitter } from './UploaderEvent';
import { type StorageCredentials, uploadInParts } from './uploadInParts';
import { switchVodHost, type VodAction, vodRequest, VodServiceError } from './vodRequest';

export interface VodUploaderOptions {
  /** Asked before every request to the service. */
  getSignature: () => Promise<string>;
  mediaFile: File;
  mediaName?: string;
  /** Ask which of the storage's regions is the quickest to reach. */
  enableRaceRegion?: boolean;
  applyRequestTimeout?: number;
  commitRequestTimeout?: number;
  retryDelay?: number;
  ChunkParallelLimit?: number;
  ChunkRetryTimes?: number;
  ChunkSize?: number;
}

const RETRY_COUNT = 3;
const MEBIBYTE = 1024 * 1024;
const SECONDS = 1000;

const cancelled = () => new Error('Meeting upload cancelled');

const wait = (milliseconds: number) =>
  new Promise<void>((resolve) => {
    setTimeout(resolve, milliseconds);
  });

/** Where a file goes, and with which keys. */
interface StoragePlace {
  data: Fields;
  receivedAt: number;
}

/**
 * Puts one file into the service for video on demand: it grants a place in its storage, the file goes there in parts,
 * and the service registers it. An uploader serves once.
 */
export class VodMediaUploader extends UploaderEmitter {
  /** The registered file; there once it has started. */
  done!: Promise<Fields>;

  private readonly info: MediaInfo;
  private readonly transfer = new AbortController();
  private vodSessionKey = '';
  /** When credentials were first handed out, or renewed. */
  private credentialsFrom = 0;
  private renewal: Promise<StoragePlace> | undefined;

  constructor(private readonly options: VodUploaderOptions) {
    super();
    if (typeof options.getSignature !== 'function') throw new Error('getSignature must be a function');
    this.info = mediaInfo(options.mediaFile, options.mediaName);
  }

  start(): void {
    const requestStartTime = Date.now();
    this.done = this.run();
    this.done.then(
      () => this.emit('report_done', { requestStartTime, err: { code: 0 } }),
      (error: unknown) =>
        this.emit('report_done', { requestStartTime, err: { code: Object(error).code ?? 1 } }),
    );
  }

  /** Every step ends here, and the storage is told to forget what has come. */
  cancel(): void {
    this.transfer.abort(cancelled());
  }

  private async run(): Promise<Fields> {
    const region = this.options.enableRaceRegion === false ? '' : await this.chooseRegion();
    const place = await this.applyUpload(region);
    await this.sendMedia(place);
    this.assertRunning();
    return this.ask('CommitUploadUGC', 'report_commit', () => ({ vodSessionKey: this.vodSessionKey }));
  }

  private assertRunning(): void {
    if (this.transfer.signal.aborted) throw cancelled();
  }

  private async chooseRegion(): Promise<string> {
    const requestStartTime = Date.now();
    const signature = await this.options.getSignature();
    this.assertRunning();
    const limitMs = this.options.applyRequestTimeout ?? 5 * SECONDS;
    const reply = await vodRequest('PrepareUploadUGC', { signature }, { limitMs, isMainHost: true }).catch(
      () => undefined,
    );
    const regions = listOf(reply?.cosRegionList);
    const region = regions.length < 2 ? '' : await raceRegions(regions);
    this.emit('report_prepare', { requestStartTime, data: { region } });
    return region;
  }

  /** Asks up to four times, each time another host when nobody has answered. */
  private async ask(
    action: VodAction,
    event: 'report_apply' | 'report_commit',
    bodyOf: (retry: number) => object,
  ): Promise<Fields> {
    const { getSignature, applyRequestTimeout, commitRequestTimeout, retryDelay = SECONDS } = this.options;
    const limit = event === 'report_apply' ? applyRequestTimeout : commitRequestTimeout;
    for (let retry = 0; ; retry += 1) {
      const requestStartTime = Date.now();
      const signature = await getSignature();
      this.assertRunning();
      try {
        const data = await vodRequest(
          action,
          { signature, ...bodyOf(retry) },
          { limitMs: limit ?? 5 * SECONDS },
        );
        this.emit(event, { requestStartTime, data });
        return data;
      } catch (err) {
        if (err instanceof VodServiceError && err.code === 500) switchVodHost();
        this.emit(event, { requestStartTime, err });
        this.assertRunning();
        if (retry === RETRY_COUNT) throw err;
        await wait(retryDelay);
      }
    }
  }

  /** A session that is granted already gets new credentials. */
  private async applyUpload(region = ''): Promise<StoragePlace> {
    const { name, type, size } = this.info;
    const data = await this.ask('ApplyUploadUGC', 'report_apply', (retry) => ({
      ...(this.vodSessionKey
        ? { vodSessionKey: this.vodSessionKey }
        : { videoName: name, videoType: type, videoSize: size }),
      uploadFromWeb: true,
      ...(region && !retry && { storageRegion: region }),
    }));
    this.vodSessionKey = asText(data.vodSessionKey);
    return { data, receivedAt: Date.now() };
  }

  /** Renews them before they end: a large file takes longer than they last. */
  private credentialSource(first: StoragePlace): () => Promise<StorageCredentials> {
    let place = first;
    return async () => {
      const certificate = recordOf(place.data.tempCertificate);
      const lifetimeMs = (Number(certificate.expiredTime) - Number(place.data.timestamp)) * SECONDS;
      this.credentialsFrom ||= Date.now();
      if (Date.now() - this.credentialsFrom >= 0.9 * lifetimeMs) {
        this.renewal ??= this.applyUpload().finally(() => {
          this.renewal = undefined;
        });
        place = await this.renewal;
        this.credentialsFrom = place.receivedAt;
      }
      const { secretId, secretKey, token } = recordOf(place.data.tempCertificate);
      return {
        accessKeyId: asText(secretId),
        secretAccessKey: asText(secretKey),
        sessionToken: asText(token),
        clockSkewMs: Number(place.data.timestamp) * SECONDS - place.receivedAt,
      };
    };
  }

  private async sendMedia(place: StoragePlace): Promise<void> {
    const { ChunkParallelLimit = 6, ChunkRetryTimes = 5, ChunkSize = 8 * MEBIBYTE } = this.options;
    const { storageBucket, storageAppId, storageRegionV5, video } = place.data;
    const region = asText(storageRegionV5);
    const folder = VOD_STORAGE_URL.replace(
      '{bucket}',
      `${asText(storageBucket)}-${asText(storageAppId)}`,
    ).replace('{region}', region);
    const path = asText(recordOf(video).storagePath).replace(/^\//, '');
    const requestStartTime = Date.now();
    try {
      await uploadInParts(this.options.mediaFile, {
        address: new URL(`${folder}/${path}`, window.location.href).href,
        region,
        getCredentials: this.credentialSource(place),
        signal: this.transfer.signal,
        onProgress: (progress) => {
          this.emit('video_progress', progress);
          this.emit('media_progress', progress);
        },
        chunkSize: ChunkSize,
        parallel: ChunkParallelLimit,
        retries: ChunkRetryTimes,
      });
    } catch (err) {
      this.emit('report_cos_upload', { requestStartTime, err });
      this.assertRunning();
      throw err;
    }
    this.emit('report_cos_upload', { requestStartTime });
    this.emit('video_upload', { key: path });
    this.emit('media_upload', { key: path });
  }
}
