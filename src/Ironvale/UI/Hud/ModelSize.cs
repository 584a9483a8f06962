using Ironvale.Engine.Graphics;
using Ironvale.Engine.UI;

namespace Ironvale.UI.Hud;

/// <summary>Adapts the size of bars to the objects that they belong to.</summary>
internal static class ModelSize
{
    /// <summary>Makes the bar a square around the model, as seen from above, multiplied by a factor.</summary>
    public static void FitModel(this UiRect bar, MeshRenderer? model, float times)
    {
        if (model?.Mesh is not { } mesh)
            return;
        var size = mesh.Bounds.Size;
        bar.Size = new Vector2(MathF.Max(size.X, size.Z) * times);
    }
}
