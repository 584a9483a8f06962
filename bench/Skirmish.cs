using Ironvale.Engine.Objects;
using Ironvale.Gallery.Exhibits;
using Ironvale.Startup;

namespace Ironvale.Bench;

/// <summary>Forty soldiers who fight each other with their weapons, controlled by behaviour trees. Needs no window.</summary>
public sealed class Skirmish : Measurement
{
    private const int Rounds = 40;
    private const int Seconds = 10;

    public override string Question => "What do forty soldiers cost with all that they think and do?";

    public override void Run()
    {
        var costs = new List<double>();
        // Soldiers don't live long, so each round has new ones. The first rounds only let the just-in-time compiler finish its
        // work.
        for (var round = 0; round < Rounds; round++)
        {
            GameWorld.Begin(seed: round, date: new DateTime(2030, 1, 1));
            new SoldierSkirmish().Show();
            GameLoop.StepFor(1);
            costs.Add(CostOf(static () => GameLoop.StepFor(Seconds)).Seconds * 1000 / Seconds);
        }
        Report("after the compiler has done its work", costs.TakeLast(10).Average(), "ms for a second of game");
    }
}
