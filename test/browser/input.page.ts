/*
 * Puts one edit box into a plain scene and notes, in a single list, both the keys the game hears
 * and the text the box ends with, so that their order can be checked. The global is set last,
 * after the awaited start-up, so its presence means that the page is ready.
 */
import { Box, Component, EditBox, engine, GameNode, keys, Label, scenes } from "#engine";
import { plainScene } from "#engine/headless/plainScene";
import { openPage, startFrames } from "#engine/render";

const heard: string[] = [];
keys.down.on((key) => heard.push(key));

const { renderer, screen } = await openPage(document.querySelector("canvas")!);
startFrames();

const { root, canvas } = plainScene();
const field = new GameNode("name");
field.addComponent(Box).setSize(400, 80);
const box = field.addComponent(EditBox);
box.maxLength = 4;
box.ended.on((ended) => heard.push(`name ${ended.text}`));
const text = new GameNode("text");
text.addComponent(Label).fontSize = 32;
field.add(text);
canvas.add(field);
await scenes.show(root);

/** The middle of the field on the page. */
function middle(): [number, number] {
  return [screen.toPageX(field.worldX), screen.toPageY(field.worldY)];
}

/** What runs in a frame, in order: promise continuations come between its halves. */
function frameOrder(): Promise<string[]> {
  const order: string[] = [];
  return new Promise((done) => {
    class Probe extends Component {
      override update(): void {
        order.push("update");
        // Removes itself so that "update" is noted for one frame only.
        this.destroy();
      }
    }
    canvas.addComponent(Probe);
    engine.opened.once(() => {
      order.push("open");
      // A continuation runs once the call stack is empty, so it comes before "update" only if the
      // engine returns to the browser between the two.
      void Promise.resolve().then(() => order.push("continuation"));
    });
    engine.drawn.once(() => done(order));
  });
}

export const input = { heard, middle, frameOrder, renderer };
Object.assign(globalThis, { input });
