using Ironvale.Engine.Graphics;
using Ironvale.Engine.UI;

namespace Ironvale.UI.Hud;

/// <summary>Adapts the size of the bars for health and remaining time to the objects that they belong to.</summary>
internal static class ModelSize
{
    /// <summary>
    /// Makes the rectangle that holds a bar a square around the model. Its side is the model's length or width, whichever is
    /// larger, multiplied by a factor.
    /// </summary>
    public static void FitModel(this UiRect bar, MeshRenderer? model, float times)
    {
        if (model?.Mesh is not { } mesh)
            return;
        var size = mesh.Bounds.Size;
        bar.Size = new Vector2(MathF.Max(size.X, size.Z) * times);
    }
}
