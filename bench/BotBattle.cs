using Ironvale.Content.Scenes;
using Ironvale.Engine.Input;
using Ironvale.Engine.Objects;
using Ironvale.Engine.Platform;
using Ironvale.Foundation;
using Ironvale.Match;
using Ironvale.Match.Rules;
using Ironvale.Online;

namespace Ironvale.Bench;

/// <summary>The game itself, started as players do but without a window: twelve tanks on the map that costs most.</summary>
public sealed class BotBattle : Measurement
{
    private const int Places = 12;
    private const int Seconds = 60;

    public override string Question => "How fast does a match against bots run?";

    public override void Run()
    {
        DataFolder.Use(Path.Combine(Path.GetTempPath(), $"ironvale-bench-{Environment.ProcessId}"));
        GameWorld.Begin(seed: 1, date: new DateTime(2030, 1, 1));
        GameScenes.Register();
        Scenes.Load(nameof(StartScene));
        // The compiler needs about as long as a whole match to do its work.
        Play(killLimit: 12);
        StepUntil(static () => Scenes.ActiveName == LobbyManager.lobbyScene);
        // Nobody wins while the clock runs.
        Play(killLimit: int.MaxValue);
        GameLoop.StepFor(10);

        var (quietFrames, battleFrames) = (0, 0);
        var (seconds, bytes) = CostOf(() =>
        {
            for (var frame = 0; frame < Seconds * 60; frame++)
            {
                var allocated = GC.GetAllocatedBytesForCurrentThread();
                GameLoop.Step();
                battleFrames += GameManager.Instance is { state: GameState.Playing } ? 1 : 0;
                quietFrames += allocated == GC.GetAllocatedBytesForCurrentThread() ? 1 : 0;
            }
        });
        Report("simulated seconds per second of processor time", Seconds / seconds, "x", "40 or more");
        Report("bytes allocated per frame", bytes / (Seconds * 60.0), "B", "0 but for shots, deaths and returns");
        Report("frames that allocate nothing", quietFrames * 100.0 / (Seconds * 60), "%");
        Report("seconds of them with a battle", battleFrames / 60.0, "s", $"{Seconds}");
        Report("memory in use", GC.GetTotalMemory(forceFullCollection: true) / 1e6, "MB", "120 or less");
    }

    private static void Play(int killLimit)
    {
        StepUntil(static () => Scenes.ActiveName == LobbyManager.lobbyScene);
        LobbyManager.Instance!.PlayAgainstBots("LanternBay", 0);
        var settings = GameSettings.Instance!;
        settings.updateMathGame(settings.currentMatchGame with { MaxSize = Places });
        StepUntil(static () => GameManager.Instance is { state: GameState.Playing });
        ((FreeForAll)GameManager.Instance!.rulesProcessor!).killLimit = killLimit;
        // Whoever does nothing for long leaves the match, and a key that was held before it does nothing.
        InputFeed.Release(Key.W);
        InputFeed.Press(Key.W);
    }

    private static void StepUntil(Func<bool> holds)
    {
        while (!holds())
            GameLoop.Step();
    }
}
