using System.Numerics;
using Ironvale.Combat.Vehicles;
using Ironvale.Content.Vehicles;
using Ironvale.Engine.Maths;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Objects;
using Ironvale.Engine.Physics;
using Ironvale.Foundation;

namespace Ironvale.Bench.Online;

/// <summary>
/// An honest vehicle that drives to the place behind a wall of <see cref="Walls"/>. Where it arrives, such as on a low ledge, a
/// changed client may be too.
/// </summary>
internal sealed class HonestDrive
{
    /// <summary>The seconds that a vehicle has for the way.</summary>
    public const double Longest = 5;

    private static readonly string[] Kinds = ["hornet", "armorcar", "rhino", "mammoth"];

    private static readonly List<HonestDrive> All = [];

    private readonly Wall wall;
    private readonly LandVehicle vehicle;
    private bool hasArrived;

    private HonestDrive(Wall wall, string kind)
    {
        this.wall = wall;
        var start = BattleTank.Template.Place(
            wall.Before + Vector3.UnitY * 0.2f, Rotations.Look((wall.Behind - wall.Before) with { Y = 0 }));
        NetServer.Spawn(start);
        vehicle = start.Require<LandVehicle>();
        vehicle.vehicleID = kind;
    }

    /// <summary>Places vehicles of several sizes before each of the walls. They drive through each other.</summary>
    public static void Begin(IEnumerable<Wall> walls)
    {
        CollisionLayers.Set(GameLayers.Players, GameLayers.Players, meet: false);
        All.AddRange(walls.SelectMany(static _ => Kinds, static (wall, kind) => new HonestDrive(wall, kind)));
    }

    /// <summary>Steers all vehicles for one frame.</summary>
    public static void Play() => All.ForEach(static one => one.Steer());

    /// <summary>Whether one of the vehicles has arrived behind the wall.</summary>
    public static bool GotBehind(Wall wall) => All.Exists(one => one.wall == wall && one.hasArrived);

    private void Steer()
    {
        var way = wall.Behind - vehicle.Position;
        hasArrived |= way.Length() < Besieger.Near;
        var ahead = Vector3.Transform(way, Quaternion.Conjugate(vehicle.Rotation));
        vehicle.m_MovementInputValue = hasArrived ? 0 : 1;
        vehicle.m_TurnInputValue = Math.Clamp(3 * MathF.Atan2(ahead.X, ahead.Z), -1, 1);
    }
}
