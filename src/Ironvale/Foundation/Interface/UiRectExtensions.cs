using Ironvale.Engine.Graphics;
using Ironvale.Engine.UI;

namespace Ironvale.Foundation;

/// <summary>Places interface rectangles by any corner, and converts them to screen coordinates.</summary>
public static partial class UiRectExtensions
{
    public static void SetDefaultScale(this UiRect r) => r.Object.LocalScale = Vector3.One;

    public static void SetPivotAndAnchors(this UiRect r, Vector2 p)
    {
        r.Pivot = p;
        r.AnchorMin = p;
        r.AnchorMax = p;
    }

    public static Vector2 GetSize(this UiRect r) => r.Size;

    public static float GetWidth(this UiRect r) => r.Width;

    public static float GetHeight(this UiRect r) => r.Height;

    /// <summary>
    /// Moves the rectangle until its pivot is at p, which is relative to the parent's pivot. The next four methods place a corner
    /// instead.
    /// </summary>
    public static void SetPositionOfPivot(this UiRect r, Vector2 p) => r.Place(p, r.Pivot);

    public static void SetLeftBottomPosition(this UiRect r, Vector2 p) => r.Place(p, Vector2.Zero);

    public static void SetLeftTopPosition(this UiRect r, Vector2 p) => r.Place(p, Vector2.UnitY);

    public static void SetRightBottomPosition(this UiRect r, Vector2 p) => r.Place(p, Vector2.UnitX);

    public static void SetRightTopPosition(this UiRect r, Vector2 p) => r.Place(p, Vector2.One);

    /// <summary>Resizes the rectangle around its pivot.</summary>
    public static void SetSize(this UiRect r, Vector2 size) => r.Size = size;

    public static void SetWidth(this UiRect r, float width) => r.Width = width;

    public static void SetHeight(this UiRect r, float height) => r.Height = height;

    /// <summary>The rectangle in pixels from the screen's top left corner. Only for canvases of the mode Overlay.</summary>
    public static Rect RectTransformToScreenSpace(this UiRect r)
    {
        var scale = r.Object.Scale;
        var size = r.Size * new Vector2(scale.X, scale.Y);
        return new Rect(
            r.Position.X - size.X * r.Pivot.X, Window.Height - r.Position.Y - size.Y * (1 - r.Pivot.Y), size.X, size.Y);
    }

    /// <summary>The rectangle in pixels from the screen's top left corner, on any canvas.</summary>
    public static Rect GetScreenRect(this UiRect r)
    {
        var area = r.ScreenArea;
        return area with { Y = Window.Height - area.MaxY };
    }

    /// <param name="r">The rectangle to move.</param>
    /// <param name="p">The new position, relative to the parent's pivot.</param>
    /// <param name="corner">The point of the rectangle that is moved there, as fractions of its size.</param>
    private static void Place(this UiRect r, Vector2 p, Vector2 corner) =>
        r.LocalPosition = new Vector3(p + (r.Pivot - corner) * r.Size, r.LocalPosition.Z);
}
