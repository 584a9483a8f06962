using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Effects;

/// <summary>
/// Keeps houses and trees from hiding its object, by moving it from its parent's position towards the viewer. A battle is drawn
/// without perspective, so the object keeps its place and size in the picture.
/// </summary>
public sealed class BeforeScenery : Component
{
    // Metres towards the viewer: enough for the object to be above all roofs.
    private const float Ahead = 14;

    /// <summary>Whether the object also turns to the viewer, for flat signs.</summary>
    public bool FacesViewer { get; set; }

    protected override void OnLateFrame()
    {
        if (Camera.Main is not { } camera)
            return;
        Position = Object.Parent!.Position - camera.Object.Forward * Ahead;
        if (FacesViewer)
            Rotation = camera.Object.Rotation;
    }
}
