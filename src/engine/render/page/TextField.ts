/*
 * Lays one reused input element over an edit box and hands the typed text back through
 * `box.finish`. `open` fills, places and focuses it; blur, Enter and Escape all end in `finish`,
 * which closes before it reports. A non-null `box` means that editing is under way, and a resize
 * then places the input again.
 */
import type { EditBox } from "../../controls/EditBox";
import type { GameNode, Point } from "../../GameNode";
import { Box } from "../../layout/Box";
import { type TextEntryHost, textEntry } from "../../touch/textEntry";
import { fontOf } from "../fonts";
import type { PageScreen } from "./PageScreen";

/** The browser's input element over the edit box that is being edited, in the same font and size. */
export class TextField implements TextEntryHost {
  private readonly input = document.createElement("input");
  private box: EditBox | null = null;

  constructor(private readonly screen: PageScreen) {
    const { input } = this;
    input.className = "entry";
    input.autocomplete = "off";
    input.spellcheck = false;
    input.addEventListener("blur", () => this.finish(input.value));
    input.addEventListener("keydown", (event) => {
      // Enter also confirms an IME composition, which must not end the editing.
      if (event.isComposing) return;
      if (event.key === "Enter") this.finish(input.value);
      // Passes the box's own text, so what was typed is dropped.
      if (event.key === "Escape") this.finish(this.box?.text ?? "");
      event.stopPropagation();
    });
    // The screen was built earlier, so its resize listener runs first and `scale` is already new
    // here.
    window.addEventListener("resize", () => {
      if (this.box) this.place(this.box);
    });
    textEntry.host = this;
  }

  open(box: EditBox): void {
    this.box = box;
    this.input.value = box.text;
    this.input.placeholder = box.placeholder;
    this.place(box);
    document.body.append(this.input);
    this.input.focus();
  }

  close(): void {
    // Cleared before the removal, which can fire blur: the nested `finish` then finds no box and
    // returns, so the box is told once.
    this.box = null;
    this.input.remove();
  }

  private finish(text: string): void {
    const { box } = this;
    if (!box) return;
    this.close();
    box.finish(text);
  }

  private place(box: EditBox): void {
    const { style } = this.input;
    const { label } = box;
    const { scale } = this.screen;
    const around = this.edges(box.node);
    style.left = `${around.left}px`;
    style.top = `${around.top}px`;
    style.width = `${around.right - around.left}px`;
    style.height = `${around.bottom - around.top}px`;
    if (!label) return;
    const { r, g, b } = label.color;
    style.color = `rgb(${r} ${g} ${b})`;
    // A font size of 40 at scale 0.5 turns "500 $ ..." into "500 20px ...".
    style.font = fontOf(label.font, label.bold).replace("$", `${label.fontSize * scale}px`);
    style.textAlign = label.align;
    const start = label.align === "left" ? this.edges(label.node).left - around.left : 0;
    // Negative padding is invalid CSS, so a label starting left of the box gets 0.
    style.paddingLeft = `${Math.max(0, start)}px`;
  }

  /** The edges of a node's box, in the page's coordinates. */
  private edges(node: GameNode): { left: number; right: number; top: number; bottom: number } {
    const { width, height, anchorX, anchorY } = node.ensureComponent(Box);
    // World y points up and page y down, so the low corner gives left and bottom. With width 200
    // and anchor 0.5, x runs from -100 to 100.
    const low: Point = node.toWorld(-anchorX * width, -anchorY * height, { x: 0, y: 0 });
    const high: Point = node.toWorld((1 - anchorX) * width, (1 - anchorY) * height, { x: 0, y: 0 });
    const { screen } = this;
    return {
      left: screen.toPageX(low.x),
      right: screen.toPageX(high.x),
      top: screen.toPageY(high.y),
      bottom: screen.toPageY(low.y),
    };
  }
}
