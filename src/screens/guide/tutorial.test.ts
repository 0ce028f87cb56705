/*
 * Plays the tutorial in an online game, with a simulated player that taps wherever the finger
 * points and otherwise moves on to the next battle. playUntil is the loop: it acts, runs the game
 * for one tick, moves the clock of the control by the same time and collects the finished steps,
 * until its condition holds. Results of battles are noted from the saved player at the start of
 * each action. The tests compare these records, in order, with the rows of base_guide and with
 * what is on the screen.
 */
import { expect, test, vi } from "vitest";
import { BattleEntry } from "#battle/driver";
import { Context, SECONDS_PER_DAY, type UIKey, ViewKeys } from "#framework";
import { Relogin } from "#net";
import type { Player } from "#server/state";
import { rowsOf } from "#server/tables";
import { ACCOUNT, type OnlineGame, type OnlineOptions, startOnline } from "#test/online";
import { guidePart, tapAtFinger } from "./testGuide";

const TICK_SEC = 0.25;
/** The player acts unguided once nothing has pointed anywhere for this long. */
const PATIENCE_SEC = 2.5;
/** The time of play that any one wait may take. The longest is the way from the first stage into the dungeon. */
const LIMIT_SEC = 600;
/**
 * Real time for a whole test, whereas LIMIT_SEC counts seconds of play.
 */
const TIMEOUT_MS = 120_000;

/** Does what the finger shows, and otherwise only goes from one battle to the next: no further level, no skill. */
class Newcomer {
  /** The steps that the server was told of. */
  readonly finished: number[] = [];
  /** The battles that are over, such as "stage 1 won". */
  readonly battles: string[] = [];
  /**
   * Whether the battle was running when last looked at, so that its end is noted once.
   */
  private isFighting = false;
  private idleSec = 0;

  constructor(readonly online: OnlineGame) {}

  /**
   * Asks the control anew at each read, so values that belong together should come from one read.
   */
  get saved(): Player {
    return this.online.control.player({ account: ACCOUNT }) as Player;
  }

  async playUntil(condition: () => unknown): Promise<void> {
    for (let passed = 0; !condition(); passed += TICK_SEC) {
      // Only ticks count towards the limit; the 0.05 seconds that tapAtFinger runs on top do not.
      if (passed > LIMIT_SEC) throw new Error(`stuck after the steps ${this.finished} and ${this.battles}`);
      await this.act();
      await this.online.run(TICK_SEC, 1 / 20);
      // The game runs in seconds and this clock in milliseconds, so a tick of 0.25 adds 250 here.
      this.online.control.clock({ add: TICK_SEC * 1000 });
      for (const { name, record } of this.online.control.requests()) {
        // Repeats are kept, so a step that is reported twice fails the exact comparisons in the
        // tests.
        if (name === "guide_finish") this.finished.push((record as { base_id: number }).base_id);
      }
    }
  }

  finish(step: number): Promise<void> {
    return this.playUntil(() => this.finished.includes(step));
  }

  private async act(): Promise<void> {
    this.noteBattle();
    this.idleSec += TICK_SEC;
    // A finger is tapped in the same tick. Without one, nine ticks pass idly (9 × 0.25 = 2.25) and
    // the tenth reaches 2.5 and goes on.
    if (!guidePart("finger") && this.idleSec < PATIENCE_SEC) return;
    this.idleSec = 0;
    if (guidePart("finger")) await tapAtFinger(this.online);
    else await this.goOn();
  }

  /**
   * The first open screen in this order gets the tap, so results and popups are closed before a
   * battle is started or the tab is changed. With none of them open nothing happens, and the idle
   * time starts again from 0.
   */
  private async goOn(): Promise<void> {
    const { online } = this;
    const tapIn = (key: UIKey, path: string) => online.tap(online.screen(key), path);
    if (online.isOpen(ViewKeys.StageExtraMonsterView)) return tapIn(ViewKeys.StageExtraMonsterView, "btnSure");
    if (online.isOpen(ViewKeys.BattleResultView)) return tapIn(ViewKeys.BattleResultView, "btnSure");
    const popup = [ViewKeys.DungeonDesView, ViewKeys.DungeonListView, ViewKeys.SkillDesView].find((key) =>
      online.isOpen(key),
    );
    if (popup) return tapIn(popup, "btn_guanbi");
    if (online.isOpen(ViewKeys.FightUIView)) return tapIn(ViewKeys.FightUIView, "BottomNode/btnStart");
    if (online.isOpen(ViewKeys.MainUI)) return online.openTab("btnFight");
  }

  private noteBattle(): void {
    const { battle } = this.saved;
    // Only the change from running to another status counts. A battle that is already over at the
    // first look is not noted.
    if (this.isFighting && battle && battle.status !== "running") {
      this.battles.push(`${battle.kind} ${battle.id} ${battle.status}`);
    }
    this.isFighting = battle?.status === "running";
  }
}

async function startNewcomer(options: OnlineOptions = {}): Promise<Newcomer> {
  const online = await startOnline({ tutorial: true, ...options });
  // The tests expect exact results of battles, so the seed is fixed before play begins.
  online.control.seed({ value: 1 });
  return new Newcomer(online);
}

/**
 * The ids come in the order of the table, whatever the order of the arguments.
 */
const stepsOf = (...groups: number[]): number[] =>
  rowsOf("base_guide").flatMap(({ id, group }) => (groups.includes(group) ? [id] : []));

test.each([1280, 1680])(
  "at a height of %i the finger leads through all six groups, and each does what it says",
  async (height) => {
    // Set up before the game starts, so that messages during the start count too.
    const complaints = [vi.spyOn(console, "warn"), vi.spyOn(console, "error")];
    const player = await startNewcomer({ height });
    await player.finish(50003);
    player.online.control.clock({ add: SECONDS_PER_DAY * 1000 });
    await player.finish(60003);
    await player.online.run();

    // Stage 6 has to be fought once, between stage 5 and the dungeon, but may end either way.
    expect(player.battles).toEqual([
      ...[1, 2, 3, 4, 5].map((stage) => `stage ${stage} won`),
      expect.stringMatching(/^stage 6 /),
      "dungeon 1 won",
    ]);
    expect(player.finished).toEqual(stepsOf(1, 2, 3, 4, 5, 6));
    const { lv, worn, skills, gems, dungeons } = player.saved;
    expect({ lv, worn: Object.keys(worn).length, skills }).toEqual({ lv: 2, worn: 2, skills: [100801] });
    // Neither of the two may still be an empty object.
    expect([gems, dungeons]).not.toContainEqual({});
    expect(player.online.isOpen(ViewKeys.GuideView)).toBe(false);
    const isOfDeath = ([text]: unknown[]) => String(text).startsWith("[PlayerDeathSystem]");
    expect(complaints.flatMap((spy) => spy.mock.calls).filter((call) => !isOfDeath(call))).toEqual([]);
  },
  TIMEOUT_MS,
);

test(
  "a group that is skipped or cut short by a new log-in does not come again, and the later ones do",
  async () => {
    const player = await startNewcomer();
    const { online } = player;
    await player.finish(20002);
    // The part is null until it is shown, so the tap has to wait for it.
    await online.until(() => guidePart("btnJump"));
    await online.tap(guidePart("btnJump")!);
    await online.tap(online.screen(ViewKeys.UpLvView), "btn_guanbi");
    await player.finish(30001);
    // The finger shows that a step is under way when the new log-in cuts it short.
    await online.until(() => guidePart("finger"));
    Context.requireService(Relogin).relogin("test");
    await online.logIn();
    await player.finish(40004);

    // Nothing stands between 20002 and 30001, or between 30001 and the steps of group 4, so
    // neither interrupted group was taken up again.
    expect(player.finished).toEqual([10001, 20001, 20002, 30001, ...stepsOf(4)]);
  },
  TIMEOUT_MS,
);

test(
  "a last step, which has no skip button, lets go when its target goes or is covered, and comes back",
  async () => {
    const { online } = await startNewcomer();
    await online.until(() => guidePart("finger"));
    expect(guidePart("btnJump")).toBeNull();

    // Starts the battle without a tap on the finger, so the target goes while the step is still
    // unfinished.
    BattleEntry.askForStage(1);
    await online.until(() => online.isOpen(ViewKeys.PlayCtrlView));
    expect(guidePart("guideMask")).toBeNull();
    await online.until(() => online.isOpen(ViewKeys.BattleResultView), 120);
    void online.views.closeUI(ViewKeys.BattleResultView);
    await online.until(() => guidePart("finger"));

    // The popup that follows covers the target, and the mask must not stay and block it.
    online.control.kick();
    await online.until(() => online.isOpen(ViewKeys.CommonTipView));
    await online.run();
    expect(guidePart("guideMask")).toBeNull();
  },
  TIMEOUT_MS,
);
