using Ironvale.Engine.Physics;

namespace Ironvale.Combat.Vehicles;

/// <summary>Finds the place where the vehicle leaves mines and other equipment.</summary>
public partial class LandVehicle
{
    /// <summary>The usual size of a dropped object in metres.</summary>
    private const float C_SizeMine = 0.6f;

    /// <summary>The least vertical part of the ground's normal. Equipment isn't placed on steeper ground.</summary>
    private const float k_Steepest = 0.6f;

    /// <summary>Metres above the ground in which obstacles are ignored, since no ground is quite even.</summary>
    private const float k_Unevenness = 0.2f;

    /// <summary>
    /// The free height in metres that turrets need, and the one that drones need, which would otherwise rise into a bridge above
    /// them and stay there.
    /// </summary>
    private const float k_Headroom = 1.5f;
    private const float k_DroneHeadroom = 5;

    /// <summary>Metres by which equipment may stand higher than the vehicle: on a kerb, but not on a crate.</summary>
    private const float k_HighestStep = 0.6f;

    /// <summary>Metres by which equipment may stand lower than the vehicle: down a bank, but not in a canal.</summary>
    private const float k_DeepestStep = 3;

    /// <summary>Degrees from the direction straight back, in the order in which they are tried.</summary>
    private static readonly float[] s_Directions = [0, 20, -20, 40, -40, 60, -60, 80, -80, 100, -100, 120, -120];

    private static readonly List<Collider> s_Mines = [];

    /// <summary>
    /// The greatest distance in metres between the vehicle's middle and a dropped object. Objects that are dropped behind a
    /// corner of the hull are that far away.
    /// </summary>
    internal float LaunchDistance => new Vector2(bounds.Size.X, bounds.Size.Z).Length() / 2 + C_SizeMine + 1;

    private static int Obstacles =>
        Layers.Mask("Ignore Raycast", "Ground", "Environment", "Default", "Destructible", "DestructiblePeakUps", "military");

    private static int Vehicles => Layers.Mask("vehicles", "Players", "Bos");

    private static int Mines => Layers.Mask("Mine");

    /// <summary>
    /// Finds a place on the ground straight behind the vehicle or, if that isn't free, as little to the side as possible. Returns
    /// false when there is no ground or no room.
    /// </summary>
    /// <param name="vehicle">The vehicle that drops the object.</param>
    /// <param name="position">Receives the place on the ground.</param>
    /// <param name="rotation">Receives the rotation: upright on the ground, with the vehicle's heading.</param>
    /// <param name="what">The template of the object; null for a small one.</param>
    public static bool ReturnLaunchPosition(
        LandVehicle vehicle, out Vector3 position, out Quaternion rotation, Template? what = null)
    {
        var body = what?.Original.Get<Collider>();
        var room = body?.Bounds ?? Bounds.Around(new Vector3(0, C_SizeMine / 2, 0), new Vector3(C_SizeMine));
        // A mine isn't solid while its owner is near, so it may be placed below another vehicle.
        var obstacles = Obstacles;
        var isSolid = body is { IsTrigger: false };
        if (isSolid)
        {
            obstacles |= Vehicles;
            var height = what?.Original.Get<Heli>() is null ? k_Headroom : k_DroneHeadroom;
            room = room with { Max = room.Max with { Y = MathF.Max(room.Max.Y, height) } };
        }
        foreach (var direction in s_Directions)
        {
            if (vehicle.FindGroundBehind(direction, out position, out rotation) && HasRoom(position, rotation, room, obstacles)
                && !(isSolid && IsOnMine(position, room)))
                return true;
        }
        position = vehicle.Position;
        rotation = vehicle.Rotation;
        return false;
    }

    private bool FindGroundBehind(float direction, out Vector3 position, out Quaternion rotation)
    {
        var back = Vector3.Transform(-Vector3.UnitZ, Rotations.FromEuler(0, direction, 0));
        // The way leads from the middle of the hull to its edge in this direction, and then the usual distance away from the
        // hull.
        var edge = MathF.Min(
            bounds.Size.X / 2 / MathF.Max(MathF.Abs(back.X), 0.001f), bounds.Size.Z / 2 / MathF.Max(MathF.Abs(back.Z), 0.001f));
        var way = Vector3.Transform(back * (edge + C_SizeMine + 1), Rotation);
        var start = Position + Vector3.UnitY;
        position = default;
        rotation = Rotation;
        // Objects can't be dropped through a wall.
        if (Probe.IsBlocked(start, start + way, Obstacles)
            || !Probe.Ray(start + way, -Vector3.UnitY, 1 + k_DeepestStep, GameLayers.Scenery, out var hit, triggers: false)
            || hit.Normal.Y < k_Steepest || hit.Point.Y > Position.Y + way.Y + k_HighestStep
            // The server refuses such a place, for example beyond a bridge's railing or the fence around the map. The
            // equipment would be used up all the same.
            || DrivableGround.IsWallBetween(Position, hit.Point))
            return false;
        position = hit.Point;
        rotation = Rotations.FromTo(Object.Up, hit.Normal) * Rotation;
        return true;
    }

    /// <summary>
    /// Whether an object would stand on a mine. It would press a magnetic mine into the ground as soon as the mine becomes solid.
    /// </summary>
    private static bool IsOnMine(Vector3 position, Bounds room)
    {
        Probe.Overlap(position, MathF.Max(room.Size.X, room.Size.Z) / 2, Mines, s_Mines);
        return s_Mines.Count > 0;
    }

    private static bool HasRoom(Vector3 position, Quaternion rotation, Bounds room, int obstacles)
    {
        var size = room.Size with { Y = MathF.Max(room.Max.Y - k_Unevenness, 0.1f) };
        var centre = new Vector3(room.Centre.X, k_Unevenness + size.Y / 2, room.Centre.Z);
        return Probe.IsFree(position + Vector3.Transform(centre, rotation), size, rotation, obstacles);
    }
}
