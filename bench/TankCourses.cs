using System.Numerics;
using Ironvale.Engine.Maths;
using Ironvale.Engine.Objects;
using Ironvale.Engine.Physics;
using Ironvale.Engine.Platform;
using Ironvale.Foundation;
using Ironvale.Match;

namespace Ironvale.Bench;

/// <summary>
/// Finds tanks that move farther in a physics step than their speed allows, and bots that drive without getting anywhere. "-log
/// 1" prints each case with its place.
/// </summary>
internal sealed class TankCourses
{
    // Metres by which a step may be longer than the tank's speed allows.
    private const float Leap = 0.1f;

    // A tank that moves at least this many metres in a step didn't drive: the game has put it there, as at the start of a round.
    private const float Placing = 5;

    // A bot counts as held if it drives for Patience seconds without getting farther than Place metres.
    private const float Patience = 8;
    private const float Place = 1;

    // The number of physics steps after a tank's respawn in which it may still settle on the ground.
    private const int Settling = 25;

    private readonly Dictionary<TankManager, Course> courses = [];

    public int Leaps { get; private set; }

    public int Held { get; private set; }

    public double TankSeconds { get; private set; }

    /// <summary>Forgets where the tanks of the last match were.</summary>
    public void BeginMatch() => courses.Clear();

    /// <summary>Looks at all tanks. Call it after each physics step.</summary>
    public void Watch()
    {
        foreach (var tank in GameManager.s_Tanks)
            Watch(tank);
    }

    /// <summary>Names what stands around a tank.</summary>
    public static string NamesAround(SceneObject tank)
    {
        var near = new List<Collider>();
        Probe.Overlap(tank.Position, 3, Layers.Everything, near, triggers: false);
        var things = near.Select(static one => one.Entity).Where(one => one != tank).Distinct()
            .Select(static one => $"{one.Name} {one.Position:0.0}");
        return $"Near: {string.Join(", ", things.Take(6))}";
    }

    private void Watch(TankManager tank)
    {
        var vehicle = tank.m_LandVehicle!;
        var body = vehicle.Object.Require<Body>();
        if (!courses.TryGetValue(tank, out var course))
            courses[tank] = course = new Course();
        var at = vehicle.Position;
        var step = at - course.At;
        if (!tank.IsAlive || !vehicle.active || body.IsKinematic)
            course.Steps = 0;
        else
            course.Steps++;
        if (course.Steps > Settling)
        {
            TankSeconds += Clock.PhysicsStep;
            var fastest = vehicle.speed * (1 + vehicle.addOnSpeed) + MathF.Max(course.Own.Length(), body.Velocity.Length());
            if (step.Length() > fastest * Clock.PhysicsStep + Leap && step.Length() < Placing)
            {
                Leaps++;
                Tell(
                    tank, $"leaps {step.Length():0.00} m by {step:0.00}, own velocity {course.Own:0.0}, then {body.Velocity:0.0}");
            }
        }
        var throttle = vehicle.m_MoveRelative
            ? new Vector2(vehicle.m_TurnInputValue, vehicle.m_MovementInputValue).Length()
            : MathF.Abs(vehicle.m_MovementInputValue);
        var drives = throttle > 0.1f && tank.m_enabledMoviment && vehicle.speed > 0;
        if (course.Steps == 0 || !drives || Vector3.Distance(at, course.Rest) > Place)
        {
            course.Rest = at;
            course.RestSince = Clock.GameTime;
        }
        else if (Clock.HasPassed(course.RestSince, Patience) && tank.m_IsBot)
        {
            Held++;
            Tell(tank, $"stands since {Patience} s");
            course.RestSince = double.PositiveInfinity;
        }
        course.At = at;
        course.Own = body.Velocity;
    }

    private static void Tell(TankManager tank, string what)
    {
        if (!StartOptions.Has("-log"))
            return;
        var vehicle = tank.m_LandVehicle!;
        Console.WriteLine(
            $"  {Clock.GameTime:0.00} {tank.GetName()} {vehicle.vehicleID} at {vehicle.Position:0.00} heading "
            + $"{Rotations.ToEuler(vehicle.Rotation):0} with {vehicle.m_TurnInputValue:0.0} {vehicle.m_MovementInputValue:0.0}: {what}. "
            + NamesAround(vehicle.Object));
    }

    private sealed class Course
    {
        public Vector3 At { get; set; }

        public Vector3 Own { get; set; }

        public int Steps { get; set; }

        public Vector3 Rest { get; set; }

        public double RestSince { get; set; }
    }
}
