using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Effects;

/// <summary>
/// Keeps houses and trees from hiding its object, a flat sign, by moving it from its parent's position towards the viewer, whom
/// it faces. A battle is drawn without perspective, so the object keeps its place and size in the picture.
/// </summary>
public sealed class BeforeScenery : Component
{
    // Metres towards the viewer: enough for the object to be above all roofs.
    private const float Ahead = 14;

    protected override void OnLateFrame()
    {
        if (Camera.Main is not { } camera)
            return;
        Position = Object.Parent!.Position - camera.Object.Forward * Ahead;
        Rotation = camera.Object.Rotation;
    }
}
