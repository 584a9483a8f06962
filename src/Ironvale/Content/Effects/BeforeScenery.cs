using Ironvale.Engine.Graphics;
using Ironvale.UI.Hud;

namespace Ironvale.Content.Effects;

/// <summary>
/// Keeps houses and trees from hiding its object, an arrow, by moving it from its parent's position towards the viewer, whom it
/// faces. A battle is drawn without perspective, so the object keeps its place and size in the picture. It moves up or down only
/// if the match's display, a short message or the upper edge of the screen would hide it.
/// </summary>
public sealed class BeforeScenery : Component
{
    // Metres towards the viewer: enough for the object to be above all roofs.
    private const float Ahead = 14;

    private readonly ScreenPlace place = new(OverBattle.Guide);

    /// <summary>The height of the sign's upper edge above the parent in metres.</summary>
    public float Top { get; set; }

    /// <summary>The width and height of the sign in metres.</summary>
    public Vector2 Size { get; set; }

    protected override void OnLateFrame()
    {
        if (Camera.Main is not { } camera)
            return;
        var thing = Object.Parent!.Position;
        Position = thing - camera.Object.Forward * Ahead
            + SignPlace.WayIntoView(thing, thing + camera.Object.Up * Top, Size, camera, place);
        Rotation = camera.Object.Rotation;
    }

    protected override void OnDisabled() => place.Leave();
}
