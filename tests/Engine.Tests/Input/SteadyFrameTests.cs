/*
 * Checks that frames with mouse, stick, button and sound activity allocate no managed memory once
 * they have run for a while. Drive plays the same 200 rounds twice and only the second is
 * measured, so buffers that grow and code that sets itself up on first use don't count.
 */
using Ironvale.Engine.Audio;
using Ironvale.Engine.Audio.Synthesis;
using Ironvale.Engine.Input;

namespace Ironvale.Engine.Tests.Input;

public class SteadyFrameTests : World
{
    private readonly InputDevice pad = new("Pad");

    [Fact]
    public void Driving_and_shooting_leave_no_garbage()
    {
        InputFeed.Attach(pad);
        _ = new Driving();
        var gun = new SceneObject("gun").Add<AudioSource>();
        var shot = new AudioClip("shot", 0.3f, () => Wave.Silence(0.3f));
        Drive(gun, shot);
        // The count is for this thread alone, so other threads can't disturb it.
        var before = GC.GetAllocatedBytesForCurrentThread();
        Drive(gun, shot);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    private void Drive(AudioSource gun, AudioClip shot)
    {
        for (var i = 0; i < 200; i++)
        {
            InputFeed.MoveMouse(new Vector2(i, 1));
            InputFeed.Push(pad, PadStick.Left, new Vector2(0, i % 2));
            InputFeed.Tap(pad, PadControl.Action1);
            if (i % 10 == 0)
                gun.PlayOnce(shot);
            GameLoop.Step();
            // A tap needs a second frame for its release.
            GameLoop.Step();
            _ = gun.LoudnessAt(default);
        }
    }

    private sealed class Driving : ActionSet
    {
        public Driving() => AddButton("Fire", PadControl.Action1, PadControl.LeftStickUp, Key.Space);
    }
}
