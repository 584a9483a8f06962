using Ironvale.Engine.Graphics;
using Ironvale.Engine.UI;

namespace Ironvale.UI.Hud;

/// <summary>Keeps signs of the battlefield, such as health bars, where the match's display doesn't hide them.</summary>
public static class SignPlace
{
    private static readonly ScreenPlace s_bar = new(OverBattle.HealthBar);

    /// <summary>
    /// Returns the way by which the sign of a thing on the screen has to move, so that neither the upper edge nor a part of the
    /// display hides it. It never moves up, because the sign may have others above it.
    /// </summary>
    /// <param name="thing">The position of the thing.</param>
    /// <param name="top">The middle of the sign's upper edge.</param>
    /// <param name="size">The size of the sign in metres.</param>
    /// <param name="camera">The camera of the match.</param>
    /// <param name="arrow">
    /// The place of a sign that is an arrow. It then leaves everything that is more important, such as short messages, and takes
    /// its new place. It may move up from them, because it is above all other signs of the thing.
    /// </param>
    public static Vector3 WayIntoView(Vector3 thing, Vector3 top, Vector2 size, Camera camera, ScreenPlace? arrow = null)
    {
        var middle = PixelOf(thing, camera);
        if (!new Rect(0, 0, Window.Width, Window.Height).Contains(middle))
        {
            arrow?.Leave();
            return default;
        }
        var pixels = Window.Height / (2 * camera.HalfHeight);
        size *= pixels;
        var edge = PixelOf(top, camera);
        var area = new Rect(edge.X - size.X / 2, MathF.Min(edge.Y, Window.Height) - size.Y, size.X, size.Y);
        var free = s_bar.FindFree(area);
        if (free.Y > area.Y)
            free = area;
        if (arrow is not null)
        {
            free = arrow.FindFreeInColumn(free);
            arrow.Take(free.Including(new Rect(middle.X, middle.Y, 0, 0)));
        }
        var way = (new Vector2(free.Centre.X, free.MaxY) - edge) / pixels;
        return camera.Object.Right * way.X + camera.Object.Up * way.Y;
    }

    private static Vector2 PixelOf(Vector3 place, Camera camera)
    {
        var at = camera.WorldToScreen(place);
        return new Vector2(at.X, at.Y);
    }
}
