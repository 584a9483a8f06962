using System.Numerics;
using Ironvale.Combat.Vehicles;
using Ironvale.Content.Vehicles;
using Ironvale.Engine.Maths;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Navigation;
using Ironvale.Engine.Objects;
using Ironvale.Engine.Physics;
using Ironvale.Foundation;

namespace Ironvale.Bench.Online;

/// <summary>
/// An honest vehicle that drives to the place behind a wall of <see cref="Walls"/>, straight ahead or from where it gets on a
/// short way around the wall. Where it arrives, such as on a low ledge, a changed client may be too.
/// </summary>
internal sealed class HonestDrive
{
    /// <summary>The seconds that a vehicle has for the way.</summary>
    public const double Longest = 5;

    // Metres that a vehicle drives around a wall during an attempt, and from there straight to the place behind the wall.
    private const float Detour = 25;
    private const float RunUp = 5;

    private static readonly string[] Kinds = ["hornet", "armorcar", "rhino", "mammoth"];

    private static readonly List<HonestDrive> All = [];

    private readonly Wall wall;
    private readonly LandVehicle vehicle;
    private bool hasArrived;

    private HonestDrive(Wall wall, Vector3 start, string kind)
    {
        this.wall = wall;
        var tank = BattleTank.Template.Place(
            start + Vector3.UnitY * 0.2f, Rotations.Look((wall.Behind - start) with { Y = 0 }));
        NetServer.Spawn(tank);
        vehicle = tank.Require<LandVehicle>();
        vehicle.vehicleID = kind;
    }

    /// <summary>Places vehicles of several sizes around each of the walls. They drive through each other.</summary>
    public static void Begin(IEnumerable<Wall> walls)
    {
        CollisionLayers.Set(GameLayers.Players, GameLayers.Players, meet: false);
        foreach (var wall in walls)
            All.AddRange(Starts(wall).SelectMany(static _ => Kinds, (start, kind) => new HonestDrive(wall, start, kind)));
    }

    /// <summary>Steers all vehicles for one frame.</summary>
    public static void Play() => All.ForEach(static one => one.Steer());

    /// <summary>Whether one of the vehicles has arrived behind the wall.</summary>
    public static bool GotBehind(Wall wall) => All.Exists(one => one.wall == wall && one.hasArrived);

    private static List<Vector3> Starts(Wall wall)
    {
        var starts = new List<Vector3> { wall.Before };
        var path = new NavigationPath();
        for (var angle = 0; angle < 360; angle += 45)
        {
            var aside = Vector3.Transform(Vector3.UnitZ * RunUp, Rotations.FromEuler(0, angle, 0));
            if (NavigationMesh.Current.FindNearest(wall.Behind + aside, RunUp / 2, out var start, radius: 2)
                && NavigationMesh.Current.FindPath(wall.Before, start, path) == PathStatus.Complete && path.Length < Detour)
                starts.Add(start);
        }
        return starts;
    }

    private void Steer()
    {
        var way = wall.Behind - vehicle.Position;
        hasArrived |= way.Length() < Besieger.Near;
        var ahead = Vector3.Transform(way, Quaternion.Conjugate(vehicle.Rotation));
        vehicle.m_MovementInputValue = hasArrived ? 0 : 1;
        vehicle.m_TurnInputValue = Math.Clamp(3 * MathF.Atan2(ahead.X, ahead.Z), -1, 1);
    }
}
