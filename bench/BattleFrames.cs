using Ironvale.Engine.Graphics;
using Ironvale.Engine.Objects;

namespace Ironvale.Bench;

/// <summary>
/// The same match of twelve tanks as in <see cref="BotBattle"/>, but with a window. Needs a display; "xvfb-run -a" provides one.
/// </summary>
public sealed class BattleFrames : Measurement
{
    private const int Frames = 1200;

    public override string Question => "How much of a frame does the game itself need, the graphics card's work aside?";

    public override void Run()
    {
        Battle.StartGame();
        if (!Window.Open("bench"))
            return;
        // The rules, the interface and all effects go on while no picture is drawn.
        Window.IsPainted = false;
        Battle.Begin("LanternBay");
        var (seconds, _) = CostOf(static () =>
        {
            for (var i = 0; i < Frames; i++)
                GameLoop.Step();
        });
        Window.IsPainted = true;
        var gathering = TimeSpan.Zero;
        var calls = 0;
        const int painted = Frames / 10;
        for (var i = 0; i < painted; i++)
        {
            GameLoop.Step();
            gathering += Window.Cost.Gathering;
            calls += Window.Cost.DrawCalls;
        }
        Report("processor time per frame", seconds * 1000 / Frames + gathering.TotalMilliseconds / painted, "ms", "5 or less");
        Report("of it to gather what is drawn", gathering.TotalMilliseconds / painted, "ms");
        Report("draw calls per frame, shadows included", calls / (double)painted, "");
        Window.Close();
    }
}
