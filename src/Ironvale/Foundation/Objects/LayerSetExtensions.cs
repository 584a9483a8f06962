/*
 * Tests a layer against a mask through Layers.Contains; an object counts by its own layer, not its
 * children's.
 */
namespace Ironvale.Foundation;

public static class LayerSetExtensions
{
    public static bool IsInLayerMask(this int mask, int layer) => Layers.Contains(mask, layer);

    public static bool IsInLayerMask(this int mask, SceneObject what) => Layers.Contains(mask, what.Layer);
}
