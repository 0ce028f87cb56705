/*
 * Rebuilds the quads of one render item from its node's components. Everything of the last
 * painting is reset first, then the enabled components add to the same quads in their order on the
 * node, so later ones come after earlier ones. Visual components set the look from their material
 * before their painter runs, while opacity and mask only change fields of the item.
 */
import { Skeleton } from "../../animation/Skeleton";
import type { Component } from "../../Component";
import { Box } from "../../layout/Box";
import { Mask } from "../../layout/Mask";
import { Drawing } from "../../visuals/Drawing";
import { Material } from "../../visuals/Material";
import { Opacity } from "../../visuals/Opacity";
import { Sprite } from "../../visuals/Sprite";
import { Text } from "../../visuals/Text";
import type { Glyphs } from "../Glyphs";
import { packColor, type Quads } from "../Quads";
import type { RenderItem } from "../RenderItem";
import { paintDrawing } from "./drawing";
import { paintSkeleton } from "./skeleton";
import { paintSprite } from "./sprite";
import { paintText } from "./text";

/**
 * Turns the node's visual components into quads.
 * @param pixels of the screen per design unit
 */
export function paint(item: RenderItem, glyphs: Glyphs, pixels: number): void {
  const { node, quads } = item;
  const components = node._components;
  quads.clear();
  // Back to the defaults, so that an Opacity or Mask that was disabled or removed since has no
  // effect any more.
  item.ownAlpha = 1;
  item.masks = false;
  for (let i = 0; i < components.length; i++) {
    const component = components[i]!;
    if (component.enabled) paintComponent(component, item, glyphs, pixels);
  }
}

function paintComponent(component: Component, item: RenderItem, glyphs: Glyphs, pixels: number): void {
  const { node, quads } = item;
  if (component instanceof Sprite) {
    useMaterial(component.material, quads);
    const { r, g, b, a } = component._color;
    quads.color = packColor(r, g, b, a);
    paintSprite(component, node.getComponent(Box)!, quads);
  } else if (component instanceof Text) {
    useMaterial(component.material, quads);
    // The factor decides only how finely glyphs are drawn. `paintText` divides its glyph positions
    // by the same number, so the text keeps its size in design units.
    paintText(component, quads, glyphs, pixels * item.textScale);
  } else if (component instanceof Skeleton) {
    const { picture } = component;
    if (picture === null) return;
    // Has to come first, because `paintSkeleton` reads `quads.look` as the base for all its
    // pieces.
    useMaterial(component.drawnMaterials[0]!, quads);
    paintSkeleton(picture, quads);
  } else if (component instanceof Drawing) {
    useMaterial(Material.NORMAL, quads);
    paintDrawing(component, quads);
  } else if (component instanceof Opacity) item.ownAlpha = Math.max(0, Math.min(1, component.opacity / 255));
  else if (component instanceof Mask) item.maskTo(node.getComponent(Box)!);
}

function useMaterial(material: Material, quads: Quads): void {
  quads.setLook(material === Material.GREY ? 1 : 0, material.get("flashIntensity"), false);
}
