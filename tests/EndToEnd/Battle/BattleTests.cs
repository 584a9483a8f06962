using System.Diagnostics;
using System.Globalization;
using System.Text.RegularExpressions;
using Ironvale.EndToEnd.Master;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Tests.Platform;

namespace Ironvale.EndToEnd.Battle;

/// <summary>Tests the real program in a window. The test presses keys, and watches the screen and the log.</summary>
[Collection(Turns.WithWindow)]
public sealed partial class BattleTests : IDisposable
{
    private const string MenuShown = "SceneLoaded:LobbyScene";

    private readonly string folder = Directory.CreateTempSubdirectory("ironvale-battle").FullName;
    private readonly VirtualDisplay display = new(1280, 720);
    private readonly Process game;

    public BattleTests() => game = display.Start(
        Path.Combine(AppContext.BaseDirectory, "Ironvale.EndToEnd"), ShortBattles.Role, "-dataFolder", folder, "-logFile",
        LogFile);

    private string LogFile => Path.Combine(folder, "log.txt");

    private string[] Log => File.Exists(LogFile) ? ReadLog() : [];

    [ToolFact("Xvfb", "xdotool")]
    public void A_new_player_skips_the_first_steps_starts_a_battle_by_Enter_drives_shoots_and_sees_it_end()
    {
        WaitFor("the menu", () => Log.Any(static line => line.Contains(MenuShown)));
        WaitFor("the first steps", () => Count(IsShadedGrass) > 100_000);
        // One press only: in the menu, further presses of Escape end the game.
        display.Press("Escape");
        WaitFor("the menu without them", () => Count(IsGrass) > 100_000);
        Do("Return", until: () => Log.Count(static line => line.Contains("SceneLoaded:")) > 2, what: "the battle");
        // A tank may start in front of a wall, so after the first shots it drives in a circle until it has come away from there.
        display.Hold("Up");
        Do("space", until: () => Shots().Length > 2, what: "three shots");
        display.Hold("Right");
        Do("space", until: () => Shots().Any(shot => Vector2.Distance(shot, Shots()[0]) > 2), what: "a shot from elsewhere");
        display.Release("Right");
        display.Release("Up");
        Assert.True(
            Count(static colour => colour is { R: > 225, G: > 225, B: > 215 }) > 300,
            "The ring below the player's tank isn't seen.");

        Do("space", until: () => Log.Any(static line => line.Contains("The match is decided")), what: "the end");
        // The results stay until the player leaves them, here to the garage, which is in the menu.
        Do("g", until: () => Log.Count(static line => line.Contains(MenuShown)) == 2, what: "the menu again");
        Assert.DoesNotContain(Log, static line => line.Contains(" Exception "));
        Assert.False(game.HasExited);
    }

    public void Dispose()
    {
        game.Kill();
        game.WaitForExit();
        display.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    private void Do(string key, Func<bool> until, string what) => WaitFor(what, () =>
    {
        display.Press(key);
        Thread.Sleep(500);
        return until();
    });

    private void WaitFor(string what, Func<bool> condition) => Programs.WaitFor(
        () => $"there is {what}; the log ends with {string.Join("\n", Log.TakeLast(10))}", () =>
        {
            Assert.False(game.HasExited, $"The game ended before there was {what}.");
            Thread.Sleep(50);
            return condition();
        });

    // Whether a colour is that of grass in the menu's background. The background is darker during the lesson for new players.
    private static bool IsGrass(Rgba colour) => colour is { R: > 70 and < 190, G: > 110, B: < 110 } && colour.G > colour.R;

    private static bool IsShadedGrass(Rgba colour) =>
        colour.G is > 30 and < 65 && colour.G > colour.R + 4 && colour.G > colour.B + 4;

    private int Count(Func<Rgba, bool> isMeant) => display.Look().Pixels.Count(isMeant);

    private Vector2[] Shots() =>
        [.. Log.Select(static line => Place().Match(line)).Where(static found => found.Success)
            .Select(static found => new Vector2(Number(found.Groups[1]), Number(found.Groups[2])))];

    // Reads the log while the game still writes it.
    private string[] ReadLog()
    {
        using var file = new StreamReader(new FileStream(LogFile, FileMode.Open, FileAccess.Read, FileShare.ReadWrite));
        return file.ReadToEnd().Split('\n');
    }

    private static float Number(Group digits) => float.Parse(digits.ValueSpan, CultureInfo.InvariantCulture);

    [GeneratedRegex(@" fires at (-?[\d.]+), (-?[\d.]+)")]
    private static partial Regex Place();
}
