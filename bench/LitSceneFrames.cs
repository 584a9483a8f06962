using Ironvale.Engine.Graphics;
using Ironvale.Engine.Objects;
using Ironvale.Gallery.Exhibits;

namespace Ironvale.Bench;

/// <summary>A small battle with lights and shadows. Needs a display; the command "xvfb-run -a" provides a virtual one.</summary>
public sealed class LitSceneFrames : Measurement
{
    private const int Frames = 120;

    public override string Question => "What does a frame of a battle cost us, and how many calls does it take?";

    public override void Run()
    {
        GameLoop.Begin(seed: 1, date: new DateTime(2030, 1, 1));
        if (!Window.Open("bench"))
            return;
        new LitScene().Show();
        GameLoop.StepFor(8);
        var gathering = TimeSpan.Zero;
        var calls = 0L;
        var most = 0;
        var quietFrames = 0;
        var (_, bytes) = CostOf(() =>
        {
            for (var i = 0; i < Frames; i++)
            {
                var allocated = GC.GetAllocatedBytesForCurrentThread();
                GameLoop.Step();
                quietFrames += allocated == GC.GetAllocatedBytesForCurrentThread() ? 1 : 0;
                gathering += Window.Cost.Gathering;
                calls += Window.Cost.DrawCalls;
                most = Math.Max(most, Window.Cost.DrawCalls);
            }
        });
        Report("our own time to gather a frame", gathering.TotalMilliseconds / Frames, "ms", "1 or less");
        Report("draw calls per frame, shadows included", calls / (double)Frames, "", "100 or less");
        Report("draw calls in the fullest frame", most, "");
        Report("bytes allocated per frame", bytes / (double)Frames, "B", "0 but for new shots and blasts");
        Report("frames that allocate nothing", quietFrames * 100.0 / Frames, "%");
        Window.Close();
    }
}
