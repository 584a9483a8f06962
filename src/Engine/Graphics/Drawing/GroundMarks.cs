namespace Ironvale.Engine.Graphics.Drawing;

/// <summary>
/// All marks on the ground that a camera sees. They are drawn into one texture in each frame, and the ground's shader
/// reads it. So their number isn't limited, and they are as sharp on a large map as on a small one.
/// </summary>
internal static class GroundMarks
{
    /// <summary>
    /// Collects the marks in drawing order: lines, tracks, craters and rings, then the dark spots that stand for shadows. Marks
    /// below bridges come first and are erased where a bridge covers them.
    /// </summary>
    public static void Collect(QuadList quads, int layerMask)
    {
        if (GroundDeck.Any)
        {
            Collect(quads, layerMask, belowDecks: true);
            if (quads.Runs.Count > 0)
                GroundDeck.ClearAll(quads);
        }
        Collect(quads, layerMask, belowDecks: false);
    }

    private static void Collect(QuadList quads, int layerMask, bool belowDecks)
    {
        foreach (var line in Line.Running)
        {
            if (line.IsOnGround && IsDrawn(line.Object))
                line.Draw(quads, -Vector3.UnitY);
        }
        foreach (var trail in Trail.Running)
        {
            if (trail.IsOnGround && Layers.Contains(layerMask, trail.Object.Layer))
                trail.DrawOnGround(quads, belowDecks);
        }
        foreach (var mark in GroundMark.Running)
        {
            if (IsDrawn(mark.Object))
                mark.Draw(quads);
        }
        foreach (var shadow in BlobShadow.Running)
        {
            if (IsDrawn(shadow.Object))
                shadow.Draw(quads);
        }

        bool IsDrawn(SceneObject place) =>
            Layers.Contains(layerMask, place.Layer) && GroundDeck.IsAbove(place.Position) == belowDecks;
    }

    /// <summary>
    /// Places the texture over the visible part of the ground. It is turned with the camera, so that few pixels are
    /// wasted.
    /// </summary>
    public static void Aim(CameraView view, ref FrameValues values)
    {
        var right = Vector3.Normalize(view.Right with { Y = 0 });
        var ahead = new Vector3(-right.Z, 0, right.X);
        var low = new Vector2(float.MaxValue);
        var high = new Vector2(float.MinValue);
        foreach (var point in view.Footprint)
        {
            var at = new Vector2(Vector3.Dot(point, right), Vector3.Dot(point, ahead));
            low = Vector2.Min(low, at);
            high = Vector2.Max(high, at);
        }
        var size = Vector2.Max(high - low, new Vector2(0.1f));
        values.MarksX = new Vector4(right.X / size.X, right.Z / size.X, -low.X / size.X, 1);
        values.MarksY = new Vector4(ahead.X / size.Y, ahead.Z / size.Y, -low.Y / size.Y, 1);
    }

    /// <summary>Returns <see cref="FrameValues.Raised"/> for the largest lasting mark on a bridge.</summary>
    public static Vector4 FindRaised(int layerMask)
    {
        var found = Vector4.Zero;
        foreach (var mark in GroundMark.Running)
        {
            var radius = mark.Size.Length() / 2;
            if (radius > found.W && float.IsInfinity(mark.FadeAfter) && Layers.Contains(layerMask, mark.Object.Layer)
                && GroundDeck.Carries(mark.Position))
                found = new Vector4(mark.Position - Vector3.UnitY * GroundDeck.Thickness, radius);
        }
        return found;
    }

    /// <summary>The projection from the world straight down onto the texture.</summary>
    public static Matrix4x4 ToTexture(in FrameValues values) => new(
        values.MarksX.X * 2, values.MarksY.X * 2, 0, 0,
        0, 0, 0, 0,
        values.MarksX.Y * 2, values.MarksY.Y * 2, 0, 0,
        values.MarksX.Z * 2 - 1, values.MarksY.Z * 2 - 1, 0, 1);
}
