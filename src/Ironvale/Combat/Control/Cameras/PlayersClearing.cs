using Ironvale.Engine.Graphics;

namespace Ironvale.Combat.Control;

/// <summary>
/// Keeps the ground around the player of this device visible between tall houses. While the player watches another vehicle, the
/// ground around that one is visible.
/// </summary>
public sealed class PlayersClearing : Component
{
    /// <summary>The radius in metres: a street, and what comes around its next corner.</summary>
    private const float k_Radius = 10;

    protected override void OnLateFrame()
    {
        if (Camera.Main is not { } camera)
            return;
        var player = CameraControl.s_LocalPlayes.Find(static one => one.Object is { ActiveInTree: true });
        camera.Clearing = player is null ? null : new Clearing(player.Object.Position, k_Radius);
    }
}
