namespace Ironvale.Engine.UI;

/// <summary>
/// Finds the interface objects that the pointer hits at a point of the screen, given in pixels from the bottom left corner.
/// </summary>
public static class HitTest
{
    private static readonly List<SceneObject> Found = [];

    public static SceneObject? Topmost(Vector2 point)
    {
        for (var i = Canvas.All.Count - 1; i >= 0; i--)
        {
            Found.Clear();
            CanvasTree.Find(Canvas.All[i], point, Found);
            if (Found.Count > 0)
                return Found[^1];
        }
        return null;
    }

    /// <summary>Adds all objects at the point to a list, the topmost first.</summary>
    public static void All(Vector2 point, List<SceneObject> found)
    {
        for (var i = Canvas.All.Count - 1; i >= 0; i--)
        {
            Found.Clear();
            CanvasTree.Find(Canvas.All[i], point, Found);
            for (var k = Found.Count - 1; k >= 0; k--)
                found.Add(Found[k]);
        }
    }

    /// <summary>Whether a canvas has an object at the point.</summary>
    public static bool Meets(Canvas canvas, Vector2 point)
    {
        Found.Clear();
        if (canvas.IsRunning)
            CanvasTree.Find(canvas, point, Found);
        return Found.Count > 0;
    }
}
