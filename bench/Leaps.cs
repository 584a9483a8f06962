using System.Numerics;
using Ironvale.Engine.Input;
using Ironvale.Engine.Maths;
using Ironvale.Engine.Objects;
using Ironvale.Engine.Physics;
using Ironvale.Engine.Platform;
using Ironvale.Foundation;
using Ironvale.Match;
using Ironvale.Online;

namespace Ironvale.Bench;

/// <summary>
/// Battles with bots in several modes on each map, in which each tank's way in each physics step is compared with its speed. With
/// "-log 1" each leap and each standing tank is told with its place. "-map", "-battles" and "-seconds" choose one map, how many
/// battles on each, and their length. "-seed" sets the random numbers of the first.
/// </summary>
public sealed class Leaps : Measurement
{
    // Metres by which a step may be longer than the tank's speed allows.
    private const float Leap = 0.1f;

    // A tank that moves so many metres in a step has been placed, as at the start of a round.
    private const float Placing = 5;

    // A tank is held if it drives for so many seconds without getting farther than so many metres.
    private const float Patience = 8;
    private const float Place = 1;

    // Steps after a return in which the tank settles.
    private const int Settling = 25;

    private static readonly string[] Maps = ["CopperGulch", "LanternBay", "Frostmere", "Emberworks"];

    private readonly Dictionary<TankManager, Course> courses = [];
    private int leaps;
    private int held;
    private double tankSeconds;

    public override string Question => "Do tanks leap or get stuck in battles?";

    public override void Run()
    {
        Battle.StartServer();
        var only = StartOptions.ValueOf("-map");
        foreach (var map in Maps.Where(map => only is null || map == only))
        {
            leaps = held = 0;
            tankSeconds = 0;
            for (var battle = 0; battle < Option("-battles", 10); battle++)
                Play(map, battle);
            Console.WriteLine($" {map}");
            Report("minutes of driven tanks", tankSeconds / 60, "min");
            Report("steps longer than the speed allows by 10 cm", leaps, "", "0");
            Report("tanks that stood for 8 s though they drove", held, "", "0");
        }
    }

    private void Play(string map, int battle)
    {
        Battle.StepUntil(static () => Scenes.ActiveName == LobbyManager.lobbyScene);
        RandomSource.Shared.Seed(Option("-seed", 1) + battle);
        var settings = GameSettings.Instance!;
        LobbyManager.Instance!.PlayAgainstBots(map, battle % settings.modeList.Count);
        settings.updateMathGame(settings.currentMatchGame with { MaxSize = Battle.Places });
        Battle.StepUntil(static () => GameManager.Instance is { state: GameState.Playing });
        InputFeed.Release(Key.W);
        InputFeed.Press(Key.W);
        courses.Clear();
        var end = Clock.GameTime + Option("-seconds", 120);
        while (Clock.GameTime < end && GameManager.Instance is { gameIsFinished: false })
        {
            GameLoop.Step(Clock.PhysicsStep);
            foreach (var tank in GameManager.s_Tanks)
                Watch(tank);
        }
        if (GameManager.Instance is { gameIsFinished: false } match)
            match.ExiteGame(abandon: true);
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
            tankSeconds += Clock.PhysicsStep;
            var fastest = vehicle.speed * (1 + vehicle.addOnSpeed) + MathF.Max(course.Own.Length(), body.Velocity.Length());
            if (step.Length() > fastest * Clock.PhysicsStep + Leap && step.Length() < Placing)
            {
                leaps++;
                Tell(tank, $"leaps {step.Length():0.00} m by {step:0.00}, own velocity {course.Own:0.0}, then {body.Velocity:0.0}");
            }
        }
        var drives = MathF.Abs(vehicle.m_MovementInputValue) > 0.1f && tank.m_enabledMoviment && vehicle.speed > 0;
        if (course.Steps == 0 || !drives || Vector3.Distance(at, course.Rest) > Place)
        {
            course.Rest = at;
            course.RestSince = Clock.GameTime;
        }
        else if (Clock.HasPassed(course.RestSince, Patience) && tank.m_IsBot)
        {
            held++;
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
        var near = new List<Collider>();
        Probe.Overlap(vehicle.Position, 3, Layers.Everything, near, triggers: false);
        var things = near.Select(static one => one.Entity).Where(one => one != vehicle.Object).Distinct()
            .Select(one => $"{one.Name} {one.Position:0.0}");
        Console.WriteLine(
            $"  {Clock.GameTime:0.00} {tank.GetName()} {vehicle.vehicleID} at {vehicle.Position:0.00} heading "
            + $"{Rotations.ToEuler(vehicle.Rotation):0} with {vehicle.m_TurnInputValue:0.0} {vehicle.m_MovementInputValue:0.0}: {what}. "
            + $"Near: {string.Join(", ", things.Take(6))}");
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
