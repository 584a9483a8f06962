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

    /// <summary>The radius in metres when a match has ended, and only the tank itself has to be seen.</summary>
    private const float k_TankRadius = 3;

    protected override void OnLateFrame()
    {
        if (Camera.Main is not { } camera)
            return;
        var player = CameraControl.s_LocalPlayes.Find(static one => one.Object is { ActiveInTree: true });
        var radius = Object.Get<CameraControl>() is { StillSize: null } ? k_Radius : k_TankRadius;
        camera.Clearing = player is null ? null : new Clearing(player.Object.Position, radius);
    }
}
