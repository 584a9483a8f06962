using System.Diagnostics;
using Ironvale.EndToEnd.Master;
using Ironvale.Engine.Tests.Platform;

namespace Ironvale.EndToEnd.Battle;

/// <summary>The sound of the real program, recorded by a sound device of the test's own.</summary>
[Collection(Turns.WithWindow)]
public sealed class HearingTests : IDisposable
{
    private const int SamplesPerSecond = 2 * 44100;

    private readonly string folder = Directory.CreateTempSubdirectory("ironvale-hearing").FullName;
    private readonly VirtualDisplay display = new(640, 360);
    private readonly SoundDevice sound = new();
    private readonly Process game;

    public HearingTests() => game = display.Start(
        Path.Combine(AppContext.BaseDirectory, "Ironvale.EndToEnd"), sound, ShortBattles.Role, "-dataFolder", folder);

    [ToolFact("Xvfb", "xdotool", "libasound.so.2")]
    public void The_menu_has_music_a_battle_has_guns_and_nothing_is_too_loud()
    {
        WaitFor("music in the menu", () => Loudness(sound.Record().TakeLast(SamplesPerSecond)) > 0.02f);
        WaitFor("a shot", () =>
        {
            // A slow machine could miss a quick tap.
            display.Hold("space");
            Thread.Sleep(400);
            display.Release("space");
            Thread.Sleep(200);
            return sound.Record().TakeLast(3 * SamplesPerSecond).DefaultIfEmpty().Max(MathF.Abs) > 0.3f;
        });
        // The game uses only half of the device's range, so that it isn't much louder than most other programs.
        Assert.InRange(sound.Record().Max(MathF.Abs), 0.3f, 0.51f);
    }

    public void Dispose()
    {
        game.Kill();
        game.WaitForExit();
        display.Dispose();
        sound.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    private void WaitFor(string what, Func<bool> condition) => Programs.WaitFor($"there is {what}", () =>
    {
        Assert.False(game.HasExited, $"The game ended before there was {what}.");
        Thread.Sleep(200);
        return condition();
    });

    private static float Loudness(IEnumerable<float> samples) =>
        MathF.Sqrt(samples.DefaultIfEmpty().Average(static sample => sample * sample));
}
