using System.Numerics;
using Ironvale.Combat.Vehicles;
using Ironvale.Content.Aircraft;
using Ironvale.Content.Maps.Emberworks;
using Ironvale.Engine.BehaviourTrees;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Maths;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Objects;
using Ironvale.Engine.Platform;
using Ironvale.Engine.Pooling;
using Ironvale.Match;
using Ironvale.Net;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Bench.Equipment;

/// <summary>
/// Lets helicopters land and take off at many places while tanks drive around and below them in all directions. "-landings" sets
/// the number of helicopters. With "-log 1" each fault is printed with its place, and with "-train 1" the train of the map
/// Emberworks runs.
/// </summary>
public sealed class Landings : MapSweep
{
    private const int TanksEach = 3;

    // The height above the ground, in metres, at which a helicopter appears, and the seconds that it has for landing and taking
    // off.
    private const float Height = 7;
    private const float Seconds = 16;

    // The height of the helicopter above the ground, in metres, below which the tanks drive under it, and the distance in metres
    // that they keep from it until then.
    private const float Low = 3;
    private const float Near = 7;

    // Seconds between a tank's changes of direction, and seconds for which it tries each of eight directions at the end, to
    // show that it isn't stuck.
    private const float Way = 0.3f;
    private const float EscapeSeconds = 0.5f;

    public override string Question => "Do helicopters that land or take off throw tanks or hold them?";

    internal override void Sweep(TestGround ground)
    {
        var random = new RandomSource(Option("-seed", 5));
        foreach (var train in Scenes.FindAll<SlagTrain>())
            train.Enabled = StartOptions.Has("-train");
        var courses = new TankCourses();
        var groups = ground.Bots.Count / TanksEach;
        var drivers = ground.Bots.Take(groups * TanksEach).Select(bot => new PushDriver(bot, random)).ToList();
        var kind = 0;
        var left = Option("-landings", 200);
        while (left > 0)
        {
            var helicopters = new List<Heli>();
            for (var i = 0; i < drivers.Count; i += TanksEach)
            {
                helicopters.Add(Send(ground.PickPlace(), random));
                for (var j = i; j < i + TanksEach; j++)
                {
                    drivers[j].Begin(TankLibrary.GetTankDataForIndex(kind++ % TankLibrary.GetNumberOfDefinitions()).id);
                    ground.Put(ground.Bots[j], ground.PickPlaceAround(helicopters[^1].GetGroundPosition(true), 0, 9));
                }
            }
            left -= helicopters.Count;
            courses.BeginMatch();
            for (var time = 0f; time < Seconds; time += Clock.PhysicsStep)
            {
                if (time % Way < Clock.PhysicsStep)
                    Steer(ground, helicopters, random);
                GameLoop.Step(Clock.PhysicsStep);
                courses.Watch();
            }
            drivers.ForEach(static driver => driver.BeginEscape());
            for (var time = 0f; time < 8 * EscapeSeconds; time += Clock.PhysicsStep)
            {
                drivers.ForEach(driver => driver.Turn((int)(time / EscapeSeconds)));
                drivers.ForEach(static driver => driver.Steer());
                GameLoop.Step(Clock.PhysicsStep);
                courses.Watch();
                drivers.ForEach(static driver => driver.Watch());
            }
            drivers.ForEach(static driver => driver.EndEscape());
            foreach (var helicopter in helicopters)
                Util.RemoveNetworkInstance(helicopter.Object, pDestroy: false);
        }
        ReportFaults("steps longer than the speed allows by 10 cm", courses.Leaps);
        ReportFaults("tanks that no direction set free", drivers.Sum(static one => one.Wedged));
    }

    /// <summary>Puts a helicopter into the air. It lands immediately and takes off again.</summary>
    private static Heli Send(Vector3 place, RandomSource random)
    {
        var helicopter = Pool.Require(Util.k_Pool).Take(
            TransportHelicopter.Template, place + Vector3.UnitY * Height, Rotations.FromEuler(0, random.Between(0, 360), 0));
        NetServer.Spawn(helicopter);
        var orders = helicopter.Require<BehaviourTree>();
        orders.Set("ExtractPoint", place);
        orders.Set("ReturnPosition", place);
        orders.Set("LandOnEnd", true);
        orders.Start();
        return helicopter.Require<Heli>();
    }

    /// <summary>Lets the tanks wait around their helicopter until it is low, and then drive below it.</summary>
    private static void Steer(TestGround ground, List<Heli> helicopters, RandomSource random)
    {
        // The drive inputs are a direction on the screen, so directions on the map are converted with this rotation.
        var screen = Rotations.FromEuler(0, -Rotations.ToEuler(Camera.Main!.Rotation).Y, 0);
        for (var i = 0; i < helicopters.Count * TanksEach; i++)
        {
            var vehicle = ground.Bots[i].m_LandVehicle!;
            var way = Vector3.Transform(Vector3.UnitZ, Rotations.FromEuler(0, random.Between(0, 360), 0));
            var helicopter = helicopters[i / TanksEach];
            var height = helicopter.Position.Y - helicopter.GetGroundPosition(true).Y;
            var under = (helicopter.Position - vehicle.Position) with { Y = 0 };
            // A tank below the helicopter would keep it in the air.
            if (height > Low)
                way = under.Length() < Near ? -Vector3.Normalize(under + way * 0.1f) : way;
            else if (random.Whole(0, 3) > 0)
                way = Vector3.Normalize(under + way * 0.1f);
            way = Vector3.Transform(way, screen);
            vehicle.m_MoveRelative = true;
            vehicle.m_TurnInputValue = way.X;
            vehicle.m_MovementInputValue = way.Z;
        }
    }
}
