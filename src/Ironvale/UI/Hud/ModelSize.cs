using Ironvale.Engine.Graphics;
using Ironvale.Engine.UI;

namespace Ironvale.UI.Hud;

/// <summary>Makes bars as large as what they belong to.</summary>
internal static class ModelSize
{
    /// <summary>A square around the model as seen from above, so many times as large.</summary>
    public static void FitModel(this UiRect bar, MeshRenderer? model, float times)
    {
        if (model?.Mesh is not { } mesh)
            return;
        var size = mesh.Bounds.Size;
        bar.Size = new Vector2(MathF.Max(size.X, size.Z) * times);
    }
}
