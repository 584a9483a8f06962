using Ironvale.Engine.Graphics;

namespace Ironvale.Engine.UI;

public sealed partial class Canvas
{
    // Transforms from the canvas's plane to pixels. Not used in overlay mode.
    private Matrix3x2 projection;

    /// <summary>
    /// Whether the canvas can be drawn. False if its camera is gone, draws into a texture or leaves out the canvas's layer, or if
    /// the canvas is behind its camera.
    /// </summary>
    internal bool IsInView { get; private set; } = true;

    /// <summary>
    /// The pixels per unit for which glyphs are drawn. Except in overlay mode it changes in steps, so that a camera that zooms
    /// doesn't need new glyphs in every frame.
    /// </summary>
    internal float TextScale =>
        Mode == CanvasMode.Overlay
            ? ScaleFactor
            : MathF.Pow(2, MathF.Round(MathF.Log2(MathF.Max(0.01f, MathF.Sqrt(MathF.Abs(projection.GetDeterminant())))) * 4) / 4);

    private Camera? Viewer => Camera.IsAlive() ? Camera : Camera.Main;

    private Vector2 ScreenSize =>
        Mode == CanvasMode.Camera && Viewer is { } viewer
            ? new(viewer.PixelWidth, viewer.PixelHeight)
            : new(Window.Width, Window.Height * (Mode == CanvasMode.Overlay && !UsesFreeTop ? 1 - FreeTop : 1));

    /// <summary>
    /// Gives the canvas the size of the screen, except for a canvas in the world, which keeps its own. Also computes where on the
    /// screen a canvas is seen through a camera.
    /// </summary>
    internal void FitScreen()
    {
        if (Mode != CanvasMode.World && Rect.Size != ScreenSize / ScaleFactor)
            Rect.Size = ScreenSize / ScaleFactor;
        if (Mode == CanvasMode.Overlay)
        {
            Place(new Vector3(ScreenSize * Rect.Pivot, 0), Quaternion.Identity, ScaleFactor);
            return;
        }
        IsInView = Viewer is { Target: null };
        if (!IsInView)
            return;
        var viewer = Viewer!;
        if (Mode == CanvasMode.Camera)
        {
            var pixel = viewer.ScreenToWorld(new Vector3(0, 1, Distance)) - viewer.ScreenToWorld(new Vector3(0, 0, Distance));
            Place(
                viewer.ScreenToWorld(new Vector3(ScreenSize * Rect.Pivot, Distance)),
                viewer.Rotation,
                ScaleFactor * pixel.Length());
        }
        var origin = viewer.WorldToScreen(Object.Position);
        var right = viewer.WorldToScreen(Object.ToWorld(Vector3.UnitX)) - origin;
        var up = viewer.WorldToScreen(Object.ToWorld(Vector3.UnitY)) - origin;
        projection = new Matrix3x2(right.X, right.Y, up.X, up.Y, origin.X, origin.Y);
        IsInView = origin.Z > 0 && Layers.Contains(viewer.LayerMask, Object.Layer);
    }

    /// <summary>Transforms from an object of this canvas to the screen.</summary>
    internal Matrix3x2 TransformOf(SceneObject o)
    {
        if (Mode == CanvasMode.Overlay)
            return Flatten(o.Position, o.Rotation, o.Scale);
        var turn = Quaternion.Inverse(Object.Rotation) * o.Rotation;
        return Flatten(Object.ToLocal(o.Position), turn, o.Scale / Object.Scale) * projection;
    }

    private static Matrix3x2 Flatten(Vector3 position, Quaternion turn, Vector3 scale)
    {
        if (turn.IsIdentity)
            return new Matrix3x2(scale.X, 0, 0, scale.Y, position.X, position.Y);
        var right = Vector3.Transform(Vector3.UnitX * scale.X, turn);
        var up = Vector3.Transform(Vector3.UnitY * scale.Y, turn);
        return new Matrix3x2(right.X, right.Y, up.X, up.Y, position.X, position.Y);
    }

    private void Place(Vector3 at, Quaternion turned, float scale)
    {
        if (Rect.Position != at || Object.Rotation != turned)
            Object.SetPose(at, turned);
        if (Object.LocalScale.X != scale)
            Object.LocalScale = new Vector3(scale);
    }
}
