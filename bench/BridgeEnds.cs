using System.Numerics;
using Ironvale.Combat.Vehicles;
using Ironvale.Engine.BehaviourTrees;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Maths;
using Ironvale.Engine.Objects;
using Ironvale.Engine.Physics;
using Ironvale.Engine.Platform;
using Ironvale.Foundation;
using Ironvale.Match;

namespace Ironvale.Bench;

/// <summary>
/// Drives vehicles at both ends of every bridge and pier, partly beside it, and counts those that get stuck there. "-log 1"
/// prints each of them.
/// </summary>
public sealed class BridgeEnds : FaultSearch
{
    // Metres from the end of the bridge at which vehicles start, and behind it at which they have arrived.
    private const float Before = 7;
    private const float Behind = 4;

    // Seconds that a vehicle has for the way, and metres that it must get ahead in every half second, or it counts as stopped.
    private const float Patience = 5;
    private const float Progress = 0.2f;

    private static readonly string[] Kinds = ["hornet", "armorcar", "rhino", "mammoth"];

    // The shares of a vehicle's front that are beside the bridge, and the degrees between the bridge and the vehicle's direction.
    private static readonly float[] Shares = [0.05f, 0.1f, 0.2f, 0.3f, 0.33f];
    private static readonly float[] Angles = [-20, 0, 20];

    public override string Question => "Do vehicles that miss a bridge by a third of their width slide onto it?";

    protected override void Search(string map)
    {
        Battle.StartServer();
        Battle.Play(map, killLimit: int.MaxValue);
        CollisionLayers.Set(GameLayers.Players, GameLayers.Players, meet: false);
        Scenes.FindAll<mg_stand>().ForEach(static gun => gun.Object.Active = false);
        var tanks = GameManager.s_Tanks.Where(static tank => tank.m_IsBot).ToList();
        var runs = (
            from bridge in Scenes.FindAll<BoxCollider>().Where(static one => one.Object.Name == "Bridge")
            from end in (int[])[-1, 1]
            from kind in Kinds
            from side in (int[])[-1, 1]
            from share in Shares
            from angle in Angles
            select new Course(bridge, end, kind, side, share, angle)).ToList();
        var (done, stopped, missed) = (0, 0, 0);
        foreach (var group in runs.Chunk(tanks.Count))
        {
            var drivers = group.Zip(tanks, static (run, tank) => new Driver(run, tank)).Where(static one => one.Begin()).ToList();
            for (var time = 0f; time < Patience; time += Clock.PhysicsStep)
            {
                for (var i = TreeManager.Trees.Count - 1; i >= 0; i--)
                    TreeManager.Trees[i].Stop();
                drivers.ForEach(static driver => driver.Steer());
                GameLoop.Step(Clock.PhysicsStep);
                drivers.ForEach(static driver => driver.Watch());
            }
            done += drivers.Count;
            stopped += drivers.Count(static one => one.Stopped);
            missed += drivers.Count(static one => !one.Stopped && !one.Arrived);
            if (StartOptions.Has("-log"))
                drivers.ForEach(static driver => driver.Tell());
        }
        Report("drives at bridges", done, "");
        ReportFaults("of them stopped", stopped);
        ReportFaults("of them neither stopped nor arrived", missed);
    }

    /// <param name="Bridge">The deck.</param>
    /// <param name="End">Which end of the deck: -1 or 1.</param>
    /// <param name="Kind">The vehicle's id.</param>
    /// <param name="Side">The side on which the vehicle is partly beside the bridge: -1 is left, 1 is right.</param>
    /// <param name="Share">The share of the vehicle's front that is beside the bridge.</param>
    /// <param name="Angle">The degrees by which the vehicle heads to the right of the bridge.</param>
    private sealed record Course(BoxCollider Bridge, int End, string Kind, int Side, float Share, float Angle);

    private sealed class Driver(Course run, TankManager tank)
    {
        private readonly List<Vector3> way = [];
        private readonly LandVehicle vehicle = tank.m_LandVehicle!;
        private readonly Vector3 along = run.Bridge.Object.Forward * -run.End;
        private Vector3 end;
        private Vector3 heading;

        public bool Arrived { get; private set; }

        public bool Stopped { get; private set; }

        public bool Begin()
        {
            tank.m_botMove!.Enabled = false;
            vehicle.vehicleID = run.Kind;
            tank.m_Health!.armor = 100;
            end = run.Bridge.Object.Position - along * (run.Bridge.Size.Z / 2);
            heading = Vector3.Transform(along, Rotations.FromEuler(0, run.Angle, 0));
            var right = Vector3.Cross(Vector3.UnitY, along);
            var half = vehicle.bounds.Size.X / 2;
            // The decks are 0.3 m wider on each side than the room between the rails.
            var corner = end + right * (run.Side * (run.Bridge.Size.X / 2 - 0.3f));
            var aside = run.Side * half * (1 - 2 * run.Share);
            var start = corner - Vector3.Cross(Vector3.UnitY, heading) * aside - heading * Before;
            if (!Probe.Ray(start + Vector3.UnitY * 4, -Vector3.UnitY, 8, 1 << GameLayers.Ground, out var ground, triggers: false)
                || MathF.Abs(ground.Point.Y - end.Y) > 1
                || !Probe.IsFree(ground.Point + Vector3.UnitY * 1.6f, new Vector3(2 * half, 1.4f, 4), Rotations.Look(heading),
                    GameLayers.Obstacles | 1 << GameLayers.IgnoreRaycast))
                return false;
            tank.m_Instance.SetPose(ground.Point + Vector3.UnitY * 0.2f, Rotations.Look(heading));
            vehicle.SetDefaults();
            return true;
        }

        public void Steer()
        {
            var yaw = (MathF.Atan2(heading.X, heading.Z) * Rotations.ToDegrees - Rotations.ToEuler(Camera.Main!.Rotation).Y)
                * Rotations.ToRadians;
            var throttle = Arrived || Stopped ? 0 : 1;
            vehicle.m_MoveRelative = true;
            vehicle.m_TurnInputValue = throttle * MathF.Sin(yaw);
            vehicle.m_MovementInputValue = throttle * MathF.Cos(yaw);
        }

        public void Watch()
        {
            way.Add(vehicle.Position);
            Arrived |= !Stopped && Vector3.Dot(vehicle.Position - end, along) > Behind && vehicle.Position.Y > end.Y - 0.3f;
            Stopped |= !Arrived && way.Count > 50 && Vector3.Distance(way[^1], way[^25]) < Progress;
        }

        public void Tell()
        {
            if (Arrived)
                return;
            Console.WriteLine(
                $"  {run.Kind} at {vehicle.Position:0.0}, heading {Rotations.ToEuler(vehicle.Rotation).Y:0}, "
                + $"with {run.Share:0%} beside the end at {end:0.0}. {TankCourses.NamesAround(vehicle.Object)}");
        }
    }
}
