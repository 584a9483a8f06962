using Ironvale.Engine.Input;
using Ironvale.Engine.UI;

namespace Ironvale.UI.Framework;

/// <summary>Finds out whether a point on the screen belongs to the interface or to the game behind it.</summary>
public sealed partial class WindowsManager
{
    private static readonly List<SceneObject> s_hits = [];

    /// <summary>
    /// Whether a part of the interface lies at a point of the screen. Objects on the layer <see cref="GameLayers.IgnoreRaycast"/>
    /// don't count.
    /// </summary>
    public static bool IsPointerOverUIObject(Vector2 position)
    {
        s_hits.Clear();
        HitTest.All(position, s_hits);
        foreach (var hit in s_hits)
        {
            if (hit.Layer != GameLayers.IgnoreRaycast)
                return true;
        }
        return false;
    }

    public static bool IsPointerOverUIObject(Canvas canvas, Vector2 position) => HitTest.Meets(canvas, position);

    public static bool IsMousePointerOverUIObject() => IsPointerOverUIObject(Mouse.Position);
}
