import type { NoticeInfo } from "#net";

/** Holds the announcement that was fetched at start-up. */
export abstract class AnnouncementSource {
  abstract getStartupAnnouncement(): NoticeInfo;
}
