using System.Numerics;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Maths;
using Ironvale.Engine.Objects;
using Ironvale.Startup;

namespace Ironvale.Bench;

/// <summary>Forty soldiers who march in circles, all in the picture. Needs a display; "xvfb-run -a" provides one.</summary>
public sealed class SoldierFrames : Measurement
{
    private const int Frames = 600;

    public override string Question => "What do forty soldiers add to a frame, the graphics card's work aside?";

    public override void Run()
    {
        GameWorld.Begin(seed: 1, date: new DateTime(2030, 1, 1));
        if (!Window.Open("bench"))
            return;
        var camera = new SceneObject("camera").Add(new Camera { HalfHeight = 40 });
        var turned = Rotations.FromEuler(50, 0, 0);
        camera.Object.SetPose(new Vector3(42, 0, 24) - Vector3.Transform(Vector3.UnitZ, turned) * 90, turned);
        for (var i = 0; i < 40; i++)
            Soldiers.Place(i);
        GameLoop.StepFor(20);
        var gathering = TimeSpan.Zero;
        var calls = 0;
        for (var i = 0; i < Frames; i++)
        {
            GameLoop.Step();
            gathering += Window.Cost.Gathering;
            calls += Window.Cost.DrawCalls;
        }
        // Nothing is drawn now, so only the rest of the frame is measured. The soldiers still count as visible.
        Window.IsPainted = false;
        var (seconds, _) = CostOf(static () => GameLoop.StepFor(Frames / 60));
        Report("to gather what is drawn", gathering.TotalMilliseconds / Frames, "ms");
        Report("to move them", seconds * 1000 / Frames, "ms");
        Report("draw calls, shadows included", calls / (double)Frames, "");
        Window.Close();
    }
}
