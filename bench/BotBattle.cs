using Ironvale.Engine.Objects;
using Ironvale.Match;

namespace Ironvale.Bench;

/// <summary>The game itself, run as a match server runs it, with twelve tanks in one match.</summary>
public sealed class BotBattle : Measurement
{

    public override string Question => "How fast does a match against bots run?";

    public override void Run()
    {
        Battle.StartServer();
        Battle.Begin("LanternBay");

        // One minute can cost a third more than another, so comparisons of two builds need several.
        var length = Option("-seconds", 60);
        var frames = length * GameLoop.FramesPerSecond;
        var quietFrames = 0;
        var battleFrames = 0;
        var (seconds, bytes) = CostOf(() =>
        {
            for (var frame = 0; frame < frames; frame++)
            {
                var allocated = GC.GetAllocatedBytesForCurrentThread();
                Step();
                battleFrames += GameManager.Instance is { state: GameState.Playing } ? 1 : 0;
                quietFrames += allocated == GC.GetAllocatedBytesForCurrentThread() ? 1 : 0;
            }
        });
        Report("simulated seconds per second of processor time", length / seconds, "x", "40 or more");
        Report("bytes allocated per frame", bytes / (double)frames, "B", "0 but for shots, deaths and returns");
        Report("frames that allocate nothing", quietFrames * 100.0 / frames, "%");
        Report("seconds of them with a battle", battleFrames / (double)GameLoop.FramesPerSecond, "s", $"{length}");
        Report("memory in use", GC.GetTotalMemory(forceFullCollection: true) / 1e6, "MB", "120 or less");
    }
}
