using Ironvale.Content.Maps.Emberworks;
using Ironvale.Engine.BehaviourTrees;
using Ironvale.Engine.Maths;
using Ironvale.Engine.Objects;
using Ironvale.Engine.Physics;
using Ironvale.Engine.Platform;
using Ironvale.Foundation;
using Ironvale.Match;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Bench;

/// <summary>
/// Drives tanks of every kind from many places of each map against whatever stands there, then away again. "-log 1" prints the
/// place of each fault. "-places" sets the number of places, and "-at -52,-8" chooses only places around the point with these
/// coordinates. "-seed" chooses other random places.
/// </summary>
public sealed class Pushes : FaultSearch
{
    private const int PushesFromPlace = 4;
    private const float PushSeconds = 2.5f;

    // Seconds for which tanks try each direction to get free. If any tank is still held after the first round, all try again for
    // longer, since tanks that turn slowly need more time.
    private static readonly float[] EscapeSeconds = [0.5f, 2];

    public override string Question => "Does anything hold tanks, jerk them, raise or tip them?";

    protected override void Search(string map)
    {
        Battle.StartServer();
        Battle.Play(map, killLimit: int.MaxValue);
        foreach (var train in Scenes.FindAll<SlagTrain>())
            train.Enabled = false;
        // The tanks pass through each other, so that each has the map to itself.
        CollisionLayers.Set(GameLayers.Players, GameLayers.Players, meet: false);
        var random = new RandomSource(Option("-seed", 3));
        var places = Option("-places", 200);
        var drivers = GameManager.s_Tanks.Where(static tank => tank.m_IsBot)
            .Select(tank => new PushDriver(tank, random)).ToList();
        for (var placed = 0; placed < places;)
        {
            foreach (var driver in drivers)
                driver.Begin(TankLibrary.GetTankDataForIndex(placed++ % TankLibrary.GetNumberOfDefinitions()).id);
            for (var push = 0; push < PushesFromPlace; push++)
            {
                drivers.ForEach(static driver => driver.BeginPush());
                StepFor(PushSeconds, drivers);
                drivers.ForEach(static driver => driver.EndPush());
                drivers.ForEach(static driver => driver.BeginEscape());
                foreach (var seconds in EscapeSeconds)
                {
                    for (var way = 0; way < 8 && drivers.Exists(static driver => !driver.IsFree); way++)
                    {
                        drivers.ForEach(driver => driver.Turn(way));
                        StepFor(seconds, drivers);
                    }
                }
                drivers.ForEach(static driver => driver.EndEscape());
            }
        }
        Report("pushes against something", drivers.Sum(static one => one.Held), "");
        ReportFaults("of them with a jerk of over 2 cm in a step", drivers.Sum(static one => one.Jumps));
        ReportFaults("tanks that no direction set free", drivers.Sum(static one => one.Wedged));
        ReportFaults("of them in which the tank rose or tipped", drivers.Sum(static one => one.Raised));
    }

    private static void StepFor(float seconds, List<PushDriver> drivers)
    {
        for (var time = 0f; time < seconds; time += Clock.PhysicsStep)
        {
            for (var i = TreeManager.Trees.Count - 1; i >= 0; i--)
                TreeManager.Trees[i].Stop();
            drivers.ForEach(static driver => driver.Steer());
            GameLoop.Step(Clock.PhysicsStep);
            drivers.ForEach(static driver => driver.Watch());
        }
    }
}
