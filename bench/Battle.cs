using Ironvale.Content.Scenes;
using Ironvale.Engine.Input;
using Ironvale.Engine.Objects;
using Ironvale.Engine.Platform;
using Ironvale.Engine.UI;
using Ironvale.Match;
using Ironvale.Match.Rules;
using Ironvale.Online;
using Ironvale.Startup;

namespace Ironvale.Bench;

/// <summary>Starts the game with an empty data folder, and plays matches of twelve tanks.</summary>
internal static class Battle
{
    public const int Places = 12;

    private static readonly DirectoryInfo Files = Directory.CreateTempSubdirectory("ironvale-bench-");

    static Battle() => AppDomain.CurrentDomain.ProcessExit += static (_, _) =>
    {
        try
        {
            Files.Delete(recursive: true);
        }
        catch (IOException)
        {
            // The game may still be writing its last save into the folder, which then remains.
        }
    };

    /// <summary>Starts the game with an empty data folder. The start scene then leads to the main menu.</summary>
    public static void StartGame()
    {
        DataFolder.Use(Files.FullName);
        // An empty address keeps the game from connecting to a master server.
        var settings = DataFolder.File("remote-settings.json");
        File.WriteAllText(settings, """{ "GAME.MASTER_SERVER_DNS": "" }""");
        StartOptions.Read([.. StartOptions.Arguments, "-remoteSettings", settings]);
        GameWorld.Begin(seed: 1, date: new DateTime(2030, 1, 1));
        GameScenes.Register();
        Scenes.Load(nameof(StartScene));
    }

    /// <summary>
    /// Starts the game as a match server runs it: with the server's frame rate, and without laying out the user interface.
    /// </summary>
    public static void StartServer()
    {
        GameLoop.IsWatched = false;
        StartGame();
        // The game sets its own frame rate before it shows the menu, so the server's is set after that.
        StepUntil(static () => Scenes.ActiveName == LobbyManager.lobbyScene);
        GameLoop.FramesPerSecond = GameServerScene.FramesPerSecond;
    }

    /// <summary>
    /// Plays a short match first, then begins one without a limit of kills and runs it until the just-in-time compiler is done.
    /// </summary>
    /// <param name="map">The name of the map's scene.</param>
    /// <param name="prepare">Adds further objects to the match.</param>
    public static void Begin(string map, Action<GameManager>? prepare = null)
    {
        Play(map, killLimit: 12);
        StepUntil(static () => Scenes.ActiveName == LobbyManager.lobbyScene);
        Play(map, killLimit: int.MaxValue);
        prepare?.Invoke(GameManager.Instance!);
        Measurement.WarmUp();
    }

    /// <summary>Begins a match that ends when a tank has <paramref name="killLimit"/> kills.</summary>
    public static void Play(string map, int killLimit)
    {
        StepUntil(static () => Scenes.ActiveName == LobbyManager.lobbyScene);
        LobbyManager.Instance!.PlayAgainstBots(map, 0);
        var settings = GameSettings.Instance!;
        settings.updateMathGame(settings.currentMatchGame with { MaxSize = Places });
        StepUntil(static () => GameManager.Instance is { state: GameState.Playing });
        ((FreeForAll)GameManager.Instance!.rulesProcessor!).killLimit = killLimit;
        // The player drives ahead. A key that is still held from the match before counts only when it is pressed again.
        InputFeed.Release(Key.W);
        InputFeed.Press(Key.W);
    }

    public static void StepUntil(Func<bool> holds)
    {
        while (!holds())
            Measurement.Step();
    }
}
