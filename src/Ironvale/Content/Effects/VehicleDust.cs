using Ironvale.Combat.Rendering;
using Ironvale.Combat.Scenery;
using Ironvale.Combat.Vehicles;
using Ironvale.Content.Maps.Building;
using Ironvale.Content.Models;
using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Effects;

/// <summary>
/// Raises more dust the faster the vehicle drives, and none in water or at a standstill. The track on the ground is as wide as
/// the vehicle's tracks or wheels.
/// </summary>
public sealed class VehicleDust : Component
{
    /// <summary>The speed at which the dust is as thick as its settings say, in metres per second.</summary>
    private const float UsualSpeed = 9;

    /// <summary>The speed below which there is no dust, in metres per second.</summary>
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

    /// <summary>Moves to the wheels of the vehicle's new model, since a player may choose another vehicle.</summary>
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
        // Wider tracks raise more dust.
        Object.LocalScale = new Vector3(0.6f + gear.Width * 0.7f);
    }
}
