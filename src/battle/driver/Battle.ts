import { PlayerPrefService } from "#data";
import { Context, EventTrigger, GameEvent, logger, toast, ViewKeys, ViewService } from "#framework";
import { NetUtil } from "#net";
import { c2s_proto_id, type s2c_arena_challenge_result } from "#protocol";
import { type BattleContext, type BattleResultParam, dungeonReturnViews, entryViewsOf } from "./BattleContext";
import { BattleRewardCollector } from "./BattleRewardCollector";
import type { OutcomeReport } from "./OutcomeReport";
import { reopenViews } from "./reopenViews";
import type { GameScene } from "./scene/GameScene";

const log = logger("ECSManager");

const DuelResult = { Won: 1, Lost: 2 } as const;
const DUEL_VERDICT_TIMEOUT_SEC = 10;

/** One stage, dungeon run or duel from its entry on: it has at most one result, and always a way back to the lobby. */
export class Battle {
  private phase: "running" | "awaitingVerdict" | "over" = "running";
  private verdictWaitSec = 0;

  constructor(
    readonly context: BattleContext,
    private readonly scene: GameScene,
    private readonly outcome: OutcomeReport,
  ) {
    BattleRewardCollector.reset();
  }

  /** Real seconds. Not called during a reconnect, which therefore does not use up the wait for a verdict. */
  update(dt: number): void {
    if (this.phase !== "awaitingVerdict") return;
    this.verdictWaitSec += dt;
    if (this.verdictWaitSec >= DUEL_VERDICT_TIMEOUT_SEC) this.settleDuel({ result: DuelResult.Lost });
  }

  end(win: boolean): void {
    if (this.phase !== "running") return;
    // The server has every wave report, so a hero who falls after the last clear has won all the same.
    if (!win && this.scene.waveSpawnSystemRef?.status === "all_cleared") return;
    const { context } = this;
    if (context.kind === "arena") this.requestVerdict(win);
    else if (context.kind === "dungeon") this.endDungeon(win, context.type, context.baseId);
    else this.endStage(win, context.stageId);
  }

  settleDuel({ result, reward_list = [] }: s2c_arena_challenge_result): void {
    if (this.context.kind !== "arena" || this.phase === "over") return;
    this.showResult({
      win: result === DuelResult.Won,
      currClass: this.context.areaId,
      rewards: reward_list,
      battleConfigTable: "base_arena_area",
      hideClass: true,
      returnViewKey: ViewKeys.ArenaView,
    });
  }

  /** Without the prompt nobody could answer, so the monster is left alone. */
  offerExtraMonster(): void {
    if (this.context.kind !== "stage") return;
    views()
      .openUI(ViewKeys.StageExtraMonsterView)
      .catch((error) => {
        log.warn("打开追击界面失败:", error);
        this.scene.waveSpawnSystemRef?.skipStageExtraMonster();
      });
  }

  /** For a battle that cannot begin or cannot show its result: back to where the player came from. */
  async abandon(): Promise<void> {
    this.phase = "over";
    EventTrigger.dispatch(GameEvent.LeaveScene);
    await reopenViews(entryViewsOf(this.context));
    await views().closeUI(ViewKeys.EnterBattleView);
    toast("战斗资源加载失败，请重试");
    // Whoever asked for the battle may ask again.
    if (this.context.kind === "stage") EventTrigger.dispatch(GameEvent.EnterSceneFailed, { errorCode: 0 });
    if (this.context.kind === "arena") EventTrigger.dispatch(GameEvent.ArenaChallengeFailed, { errorCode: 0 });
  }

  /** Names the stage that was entered: after a long chase the player's own has already moved on. */
  private endStage(win: boolean, stageId: number): void {
    this.showLoot({ win, currClass: stageId, battleConfigTable: "base_class", returnViews: [] });
    if (!win) NetUtil.send(c2s_proto_id.c2s_fail_stage_id, {});
  }

  private endDungeon(win: boolean, type: number, baseId: number): void {
    const returnViews = dungeonReturnViews(type, baseId);
    this.showLoot({ win, currClass: baseId, battleConfigTable: "base_dungeon", returnViews });
    if (win) {
      // The last kill report has won the run already, unless one was lost on its way.
      this.outcome.send(c2s_proto_id.c2s_dungeon_pass_success, { type, base_id: baseId });
      return;
    }
    const monster_list = this.scene.collectRemainingDungeonMonsters();
    this.outcome.send(c2s_proto_id.c2s_dungeon_pass_fail, { type, base_id: baseId, monster_list });
  }

  private requestVerdict(win: boolean): void {
    this.phase = "awaitingVerdict";
    this.outcome.send(c2s_proto_id.c2s_arena_challenge_result, { result: win ? DuelResult.Won : DuelResult.Lost });
  }

  private showLoot(result: BattleResultParam): void {
    const stageId = this.context.kind === "stage" ? this.context.stageId : 0;
    if (result.win) Context.getService(PlayerPrefService)?.setPendingRatingCheck(stageId);
    this.showResult({ ...result, rewards: BattleRewardCollector.drain() });
  }

  private showResult(result: BattleResultParam): void {
    this.phase = "over";
    views()
      .openUI(ViewKeys.BattleResultView, result)
      .catch((error) => {
        log.warn("打开战斗结算界面失败:", error);
        if (!this.scene.isEnded) void this.abandon();
      });
  }
}

function views(): ViewService {
  return Context.requireService(ViewService);
}
