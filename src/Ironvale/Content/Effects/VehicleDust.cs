using Ironvale.Combat.Rendering;
using Ironvale.Combat.Vehicles;
using Ironvale.Content.Maps.Building;
using Ironvale.Content.Models;
using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Effects;

/// <summary>
/// Raises the more dust the faster its vehicle drives, and none in water or while it stands. Its track is as broad as the
/// vehicle's.
/// </summary>
public sealed class VehicleDust : Component
{
    /// <summary>Metres per second at which it raises what its settings say.</summary>
    private const float UsualSpeed = 9;

    /// <summary>Metres per second below which it raises nothing.</summary>
    private const float LeastSpeed = 1;

    private LandVehicle? vehicle;
    private LandVehicleRender? look;

    public ParticleSystem Dust { get; set; } = null!;

    public Trail Track { get; set; } = null!;

    protected override void OnFrame()
    {
        vehicle ??= Object.Parent?.Get<LandVehicle>();
        if (!Window.IsOpen || vehicle is null)
            return;
        if (vehicle.render is { } now && now != look)
            Follow(now);
        var speed = vehicle.currentSpeed.Length();
        Dust.Rate = speed < LeastSpeed || Shallows.DepthAt(Position) > 0 ? 0 : speed / UsualSpeed;
    }

    /// <summary>Its player may choose another vehicle, whose wheels are elsewhere.</summary>
    private void Follow(LandVehicleRender now)
    {
        look = now;
        var isLeft = Object.LocalPosition.X < 0;
        if ((isLeft ? now.leftDustTrail : now.rightDustTrail) is { } anchor)
            Object.SetPose(anchor.Position, anchor.Rotation);
        if (now.Object.GetInTree<RunningGear>() is not { } gear)
            return;
        Track.Width = gear.Width;
        Track.Region = gear.IsTrack ? TerrainDust.TrackMark : TerrainDust.TyreMark;
        // Broad tracks throw up more.
        Object.LocalScale = new Vector3(0.6f + gear.Width * 0.7f);
    }
}
