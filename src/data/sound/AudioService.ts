import { type AudioClip, AudioSource, assets, type Bundle, GameNode, isValid } from "#engine";
import { Context, findCanvas } from "#framework";
import { GamePrefService, type IGamePrefModel } from "../settings/GamePrefService";

export interface AudioConfig {
  bundleName: string;
  /** Stands before the folders of music and effects. */
  pathPrefix: string;
}

/** Plays one piece of music at a time and any number of effects, as the settings say. */
export class AudioService {
  private readonly config: AudioConfig;
  private readonly bgmSource: AudioSource;
  private readonly sfxSource: AudioSource;
  /** Stays when the music is stopped, so that it can go on. */
  private wantedBgm = "";

  constructor(config: Partial<AudioConfig> = {}) {
    this.config = { bundleName: config.bundleName ?? "resources", pathPrefix: config.pathPrefix ?? "Audio" };
    const canvas = findCanvas();
    if (!canvas) throw new Error("[AudioService] 当前场景中未找到 Canvas 节点，无法初始化。");
    const node = new GameNode("AudioService");
    this.bgmSource = node.addComponent(AudioSource);
    this.sfxSource = node.addComponent(AudioSource);
    canvas.node.add(node);

    const settings = this.settings();
    this.bgmSource.volume = settings.bgmVolume;
    this.bgmSource.enabled = settings.isBgmOn;
    this.sfxSource.volume = settings.sfxVolume;
    this.sfxSource.enabled = settings.isSfxOn;
  }

  /** Rejects when the clip can't be loaded. */
  async playBgm(clipName: string, loop = true): Promise<void> {
    if (!clipName) return;
    if (clipName === this.wantedBgm && this.bgmSource.playing) return;
    this.wantedBgm = clipName;
    if (!this.settings().isBgmOn) return;
    const clip = await this.loadClip(this.config.bundleName, this.buildClipPath("BGM", clipName));
    if (clipName !== this.wantedBgm || !isValid(this.bgmSource)) return;
    this.bgmSource.stop();
    this.bgmSource.clip = clip;
    this.bgmSource.loop = loop;
    this.bgmSource.play();
  }

  stopBgm(): void {
    this.bgmSource.stop();
  }

  resumeBgm(): Promise<void> {
    return this.playBgm(this.wantedBgm);
  }

  setBgmVolume(volume: number): void {
    this.bgmSource.volume = volume;
  }

  async setBgmEnable(enable: boolean): Promise<void> {
    this.bgmSource.enabled = enable;
    if (enable) await this.resumeBgm();
    else this.stopBgm();
  }

  setSfxVolume(volume: number): void {
    this.sfxSource.volume = volume;
  }

  setSfxEnable(enable: boolean): void {
    this.sfxSource.enabled = enable;
  }

  /** Rejects when the clip can't be loaded. */
  async playOneShot(clipName: string, volumeScale = 1): Promise<void> {
    if (!clipName || !this.settings().isSfxOn) return;
    const clip = await this.loadClip(this.config.bundleName, this.buildClipPath("SFX", clipName));
    if (!isValid(this.sfxSource)) return;
    // One-shots are as loud as their scale alone: the source's own volume does not count again.
    this.sfxSource.playOnce(clip, this.settings().sfxVolume * volumeScale);
  }

  /** Loads all effects, so that none comes late at its first play. Rejects when one can't be loaded. */
  async preloadSfx(): Promise<void> {
    if (!this.settings().isSfxOn) return;
    const bundle = await this.loadBundle(this.config.bundleName);
    await bundle.loadFolder(this.buildClipPath("SFX", ""), "audio");
  }

  buildClipPath(category: string, clipName: string): string {
    return [this.config.pathPrefix, category, clipName]
      .map((part) =>
        part
          .trim()
          .replaceAll("\\", "/")
          .replace(/^\/+|\/+$/g, ""),
      )
      .filter((part) => part !== "")
      .join("/")
      .replace(/\.(mp3|wav|ogg|m4a|aac)$/i, "");
  }

  async loadClip(bundleName: string, path: string): Promise<AudioClip> {
    const bundle = await this.loadBundle(bundleName);
    try {
      return await bundle.load(path, "audio");
    } catch (cause) {
      throw new Error(`[AudioService] 加载音频失败: bundleName=${bundleName}, audioClipPath=${path}`, { cause });
    }
  }

  /** Calls during a load share it; after a failure the next one tries again. */
  async loadBundle(bundleName: string): Promise<Bundle> {
    try {
      return await assets.loadBundle(bundleName);
    } catch (cause) {
      throw new Error(`[AudioService] 加载 bundle 失败: ${bundleName}`, { cause });
    }
  }

  /** Read at every use: the player may have changed them. */
  private settings(): IGamePrefModel {
    return Context.requireService(GamePrefService).gamePrefModel;
  }
}
