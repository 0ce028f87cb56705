/** Works through a list with at most `count` things under way at a time. */
export async function limited<Item>(count: number, items: readonly Item[], work: (item: Item) => Promise<void>) {
  let next = 0;
  const worker = async () => {
    while (next < items.length) await work(items[next++]);
  };
  await Promise.all(Array.from({ length: Math.min(count, items.length) }, worker));
}
