import { BattleSystem, CombatEvent, type DamageInfo, DamageType, TransformComponent } from "#battle/world";
import { BundleName } from "#data";
import { ecsTime } from "#ecs";
import { assets, type BitmapFont, type Color, isValid, WHITE } from "#engine";
import { logger, NumberUnitConverter } from "#framework";
import { viewAspect } from "../camera/viewAspect";
import { bodyTopOf, nodeOf } from "../entityNodes";
import { addCrowdShift } from "../scene/CrowdFormation";
import { FloatingText } from "./FloatingText";

const DAMAGE_TEXT_HEAD_GAP = 4;
/** How far a unit's older texts make way for a new one. */
const STACK_PUSH_UP_Y = 32;
/** For a unit whose collider tells no height. */
const DEFAULT_TOP_OFFSET = 72;

const DOT_TINT: Readonly<Color> = { r: 150, g: 0, b: 255, a: 255 };
const LUCKY_HIT_TINT: Readonly<Color> = { r: 255, g: 117, b: 114, a: 255 };

const FONT_NAMES = ["critFont", "damegeFont", "healFont"] as const;
/** The fonts carry the units of large numbers under these letters. */
const UNIT_MAP: Readonly<Record<string, string>> = { 垓: "g", 京: "j", 兆: "z", 亿: "y", 万: "w" };

/** Shows every wound and every heal as a short-lived number above the unit. */
export class DamageTextSystem extends BattleSystem {
  private readonly fonts: Partial<Record<(typeof FONT_NAMES)[number], BitmapFont>> = {};
  /** Oldest first. */
  private readonly damageTexts: FloatingText[] = [];
  private readonly pooledTexts: FloatingText[] = [];

  override onInitialize(): void {
    this.listen(CombatEvent.DamageApplied, (damage) => this.onCombatDamage(damage));
    this.listen(CombatEvent.Heal, ({ targetId, amountRaw }) => this.onCombatHeal(targetId, amountRaw));
    this.loadFonts();
  }

  /** Texts age in battle time, and also during a time stop. */
  override process(): void {
    const { damageTexts } = this;
    let expired = 0;
    for (let i = 0; i < damageTexts.length; i++) if (!damageTexts[i]!.advance(ecsTime.delta)) expired++;
    // All live equally long, so they expire in order.
    for (; expired > 0; expired--) {
      const text = damageTexts.shift()!;
      text.node.active = false;
      if (isValid(text.node)) this.pooledTexts.push(text);
    }
  }

  override onDestroy(): void {
    for (const { node } of [...this.damageTexts.splice(0), ...this.pooledTexts.splice(0)]) node.destroy();
  }

  private loadFonts(): void {
    const bundle = assets.bundle(BundleName.Battle);
    if (!bundle) {
      logger("DamageTextSystem").warn("battle bundle 未加载，飘字将不显示");
      return;
    }
    for (const name of FONT_NAMES) {
      bundle.load(name, "font").then(
        (font) => {
          this.fonts[name] = font;
        },
        // The battle goes on without the numbers of that font.
        () => {},
      );
    }
  }

  private onCombatDamage(damage: DamageInfo): void {
    const { damegeFont, critFont } = this.fonts;
    if (!damegeFont) return;
    const font = damage.isCrit && critFont ? critFont : damegeFont;
    this.showFloatingText(damage.targetId, `-${formatBitmapNumber(damage.amountRaw)}`, font, tintOf(damage));
  }

  private onCombatHeal(targetId: number, amount: number): void {
    const { healFont } = this.fonts;
    if (healFont) this.showFloatingText(targetId, `+${formatBitmapNumber(amount)}`, healFont, WHITE);
  }

  private showFloatingText(targetId: number, content: string, font: BitmapFont, tint: Readonly<Color>): void {
    const target = this.battle.findEntityById(targetId);
    const unitNode = target && nodeOf(target);
    const position = target?.getComponent(TransformComponent)?.position;
    if (!unitNode || !position) return;
    const { txtLayerNode } = this.battle;
    const parent = isValid(txtLayerNode) ? txtLayerNode : unitNode.parent;
    if (!parent) return;

    for (const older of this.damageTexts) if (older.targetId === targetId) older.node.y += STACK_PUSH_UP_Y;
    const text = this.pooledTexts.pop() ?? new FloatingText();
    const { node } = text;
    node.layer = parent.layer;
    // Last among its siblings, so that no older number covers it.
    parent.add(node);
    if (Number.isFinite(position.x) && Number.isFinite(position.y)) {
      node.x = position.x;
      node.y = position.y;
      addCrowdShift(target, node);
    } else node.moveToWorld(unitNode.worldX, unitNode.worldY);
    node.y += (bodyTopOf(target) ?? DEFAULT_TOP_OFFSET) + DAMAGE_TEXT_HEAD_GAP;
    text.targetId = targetId;
    text.show(content, font, tint);
    this.keepInView(text);
    this.damageTexts.push(text);
    this.separateTexts();
  }

  /** A long number over a unit at the edge of the screen would lose its digits. */
  private keepInView({ node, halfWidth }: FloatingText): void {
    const camera = this.battle.mainCamera;
    if (!isValid(camera)) return;
    const halfView = camera.orthoHeight * viewAspect();
    const offset = node.worldX - camera.node.worldX;
    const excess = Math.abs(offset) + halfWidth - halfView;
    if (excess > 0 && Math.abs(offset) <= halfView)
      node.moveToWorld(node.worldX - Math.sign(offset) * excess, node.worldY);
  }

  /** In a crowd the numbers of neighbours meet, and a critical is taller than a step: the older one gives way. */
  private separateTexts(): void {
    const { damageTexts } = this;
    for (let older = damageTexts.length - 2; older >= 0; older--) {
      const text = damageTexts[older]!;
      for (let newer = older + 1; newer < damageTexts.length; newer++) {
        if (!text.overlaps(damageTexts[newer]!)) continue;
        text.node.y = damageTexts[newer]!.top;
        // Its new place may be taken as well.
        newer = older;
      }
    }
  }
}

function tintOf({ isLuckyHit, isCrit, damageType }: DamageInfo): Readonly<Color> {
  if (isLuckyHit) return LUCKY_HIT_TINT;
  return damageType === DamageType.DOT && !isCrit ? DOT_TINT : WHITE;
}

function formatBitmapNumber(amount: number): string {
  return NumberUnitConverter.formatDamage(amount).replace(/\D$/, (unit) => UNIT_MAP[unit] ?? unit);
}
