using System.Diagnostics;
using System.Text.Json;
using Ironvale.Engine.Maths;
using Ironvale.Engine.Objects;
using Ironvale.Engine.Platform;
using Ironvale.Foundation;
using Ironvale.Match;
using Ironvale.Online;
using Ironvale.Profile;

namespace Ironvale.Bench.Matches;

/// <summary>
/// Whole matches of all modes on all maps, from the menu back to the menu, with bots and one scripted player. "-matches" sets
/// their number, "-seed" the random numbers, "-processes" how many run side by side, "-player" which of the
/// <see cref="PadPlayers"/> plays them, and "-mode" a single mode by its id.
/// </summary>
public sealed class WholeMatches : Measurement
{
    private const int Usual = 42;
    private const string FirstOfPart = "-first";
    private const string Player = "-player";
    private const string Mode = "-mode";
    private const string Usually = "good";

    public override string Question => "How do battles go?";

    public override void Run()
    {
        var matches = Option("-matches", Usual);
        var seed = Option("-seed", 1);
        var processes = Option("-processes", 4);
        if (!StartOptions.Has(FirstOfPart))
        {
            PlayAll(matches, seed, processes, StartOptions.ValueOf(Player) ?? Usually).Print();
            return;
        }
        var census = new MatchCensus();
        Battle.StartGame();
        for (var i = Option(FirstOfPart, 0); i < matches; i += processes)
            Play(i, seed + i, census, StartOptions.ValueOf(Player) ?? Usually);
        Console.WriteLine(JsonSerializer.Serialize(census));
    }

    /// <summary>Plays matches in several processes side by side.</summary>
    /// <param name="matches">The number of matches.</param>
    /// <param name="seed">The seed of the first match.</param>
    /// <param name="processes">The number of processes.</param>
    /// <param name="player">The name of the scripted player.</param>
    internal static MatchCensus PlayAll(int matches, int seed, int processes, string player)
    {
        var parts = Enumerable.Range(0, processes).Select(first => StartPart(matches, seed, processes, first, player)).ToList();
        var census = new MatchCensus();
        foreach (var part in parts)
        {
            var lines = part.StandardOutput.ReadToEnd().Split('\n');
            census.Add(JsonSerializer.Deserialize<MatchCensus>(lines.First(static line => line.StartsWith('{')))!);
        }
        return census;
    }

    private static Process StartPart(int matches, int seed, int processes, int first, string player)
    {
        string[] arguments =
        [
            nameof(WholeMatches),
            "-matches",
            $"{matches}",
            "-seed",
            $"{seed}",
            "-processes",
            $"{processes}",
            FirstOfPart,
            $"{first}",
            Player,
            player,
        ];
        if (StartOptions.ValueOf(Mode) is { } mode)
            arguments = [.. arguments, Mode, mode];
        return Process.Start(new ProcessStartInfo(ChildProcess.OwnProgram, arguments) { RedirectStandardOutput = true })!;
    }

    /// <summary>Plays a match to its end. Its number determines the mode and the map.</summary>
    internal static void Play(int number, int seed, MatchCensus census, string name)
    {
        while (Scenes.ActiveName != LobbyManager.lobbyScene)
            GameLoop.Step();
        var settings = GameSettings.Instance!;
        var maps = settings.multiPlayerMapList.itemList.FindAll(static map =>
            map.enabled && map.sceneName != GameConsts.K_RANDOM_SCENE);
        var modes = settings.modeList.Count;
        var only = StartOptions.ValueOf(Mode) is { } wanted ? settings.modeList.GetIndexModesByID(wanted) : -1;
        RandomSource.Shared.Seed(seed);
        var owner = PlayerDataManager.Instance!;
        // Gives the player a first tank, since only a tank that the player owns can turn its turret.
        StarterKit.GiveTo(owner);
        // The player starts each match with a repaired tank.
        owner.RepairTank(owner.SelectedTank, pAutoSave: false);
        LobbyManager.Instance!.PlayAgainstBots(
            maps[(only < 0 ? number / modes : number) % maps.Count].sceneName, only < 0 ? number % modes : only);
        while (GameManager.Instance is not { state: GameState.Playing })
            GameLoop.Step();
        var player = PadPlayers.Make(name, seed);
        census.Begin();
        while (GameManager.Instance is { gameIsFinished: false })
        {
            player.Play();
            GameLoop.Step();
            census.Watch();
        }
        player.Rest();
        census.End();
        LobbyManager.Instance.StopClbk();
        while (Scenes.ActiveName != LobbyManager.lobbyScene)
            GameLoop.Step();
        for (var i = 0; i < 60; i++)
            GameLoop.Step();
        census.Remains.Add(Scenes.FindAll<Component>(includeInactive: true).Count);
    }
}
