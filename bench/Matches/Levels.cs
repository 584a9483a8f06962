/*
 * Measures how often scripted players win each campaign level and prints a table by level and
 * player. Without "-first", Run starts copies of its own program and gathers their results. With
 * it, Run hands over to PlayPart, which plays one share of the tries. The processes report through
 * standard output, where each try is one line of JSON. PlayPart brings the game to the lobby once
 * and then calls Try for each of its tries. Try resets the profile and creates the game, and Play
 * runs it and goes back to the lobby, where the next try begins.
 */
using System.Diagnostics;
using System.Text.Json;
using Ironvale.Engine.Maths;
using Ironvale.Engine.Objects;
using Ironvale.Engine.Platform;
using Ironvale.Events;
using Ironvale.Foundation;
using Ironvale.Match;
using Ironvale.Match.Objectives;
using Ironvale.Match.Rules;
using Ironvale.Online;
using Ironvale.Profile;

namespace Ironvale.Bench.Matches;

/// <summary>
/// Automatic players try each level of the campaign as if for the first time. "-plays" sets the number of tries for each level
/// and player, "-seed" the random numbers, "-processes" how many processes run side by side, "-player" a single one of the
/// <see cref="PadPlayers"/>, and "-level" a single level by its id.
/// </summary>
public sealed class Levels : Measurement
{
    private const string Player = "-player";
    private const string Level = "-level";
    /// <summary>
    /// Run adds this option to the processes it starts. Its value is the remainder by which each
    /// picks its tries.
    /// </summary>
    private const string FirstOfPart = "-first";

    // The seconds after which a try ends as not won.
    private const int Longest = 400;

    // The first levels are played at rank 1, and the others at rank 2.
    private const int LevelsOfFirstRank = 3;

    public override string Question => "Who wins which level at the first try?";

    /// <summary>The levels that can be played.</summary>
    internal static List<SceneItemDetail> Campaign =>
        GameSettings.Instance!.singlePlayerMapList.itemList.FindAll(static level => level.enabled);

    public override void Run()
    {
        var plays = Option("-plays", 10);
        var seed = Option("-seed", 1);
        var processes = Option("-processes", 4);
        string[] players = StartOptions.ValueOf(Player) is { } one ? [one] : [PadPlayers.Waiting, PadPlayers.Driving, .. PadPlayers.All];
        if (StartOptions.Has(FirstOfPart))
        {
            PlayPart(players, plays, seed, Option(FirstOfPart, 0), processes);
            return;
        }
        // The new processes get the same options as this one, since each must build the same list
        // of tries to take its share of it. The first argument is skipped because it is the
        // program itself.
        var arguments = Environment.GetCommandLineArgs().Skip(1).ToList();
        // With 4 processes these get "-first 0" to "-first 3". ToList starts them all at once;
        // without it, each would start only after the output of the one before had been read.
        var parts = Enumerable.Range(0, processes)
            .Select(first => new ProcessStartInfo(ChildProcess.OwnProgram, [.. arguments, FirstOfPart, $"{first}"]))
            .Select(static part =>
            {
                part.RedirectStandardOutput = true;
                return Process.Start(part)!;
            })
            .ToList();
        // ReadToEnd returns when a process closes its output, so this also waits for the tries.
        // Lines that don't begin with a brace are skipped, so other text that a process prints
        // isn't parsed.
        var results = parts.SelectMany(static part => part.StandardOutput.ReadToEnd().Split('\n'))
            .Where(static line => line.StartsWith('{'))
            .Select(static line => JsonSerializer.Deserialize<LevelResult>(line)!)
            .ToList();
        Console.WriteLine("  level          player     won  seconds  deaths  kills  coins  stars of those who won");
        foreach (var group in results.GroupBy(static result => (result.Number, result.Level, result.Player))
            .OrderBy(static group => group.Key.Number).ThenBy(group => Array.IndexOf(players, group.Key.Player)))
            Print(group.Key.Level, group.Key.Player, [.. group]);
    }

    private static void Print(string level, string player, List<LevelResult> results)
    {
        var won = results.FindAll(static result => result.IsWon);
        // The first star is left out because it only repeats the win. The others are averaged over
        // won tries, so one second star in 4 wins shows as 25%. Without a win the range is empty,
        // as Average would throw on an empty list.
        var stars = Enumerable.Range(1, won.Count == 0 ? 0 : 2)
            .Select(star => $"{won.Average(one => one.Stars[star] ? 100 : 0),4:0}%");
        Console.WriteLine(
            $"  {level,-14} {player,-9}{100.0 * won.Count / results.Count,4:0}%{results.Average(static one => one.Seconds),9:0}"
            + $"{results.Average(static one => one.Deaths),8:0.0}{results.Average(static one => one.Kills),7:0.0}"
            + $"{results.Average(static one => one.Coins),7:0}  {string.Join(" ", stars)}");
    }

    private static void PlayPart(string[] players, int plays, int seed, int first, int processes)
    {
        Battle.StartGame();
        Battle.StepUntil(static () => Scenes.ActiveName == LobbyManager.lobbyScene);
        // Gives the player a first tank, since only a tank that the player owns can turn its turret.
        StarterKit.GiveTo(PlayerDataManager.Instance!);
        var vehicle = PlayerDataManager.Instance!.SelectedTank;
        var levels = Campaign;
        // The play number is also the seed of the try, so seed 1 and 10 plays give the seeds 1 to
        // 10, shared by all levels and players.
        var tries =
            from play in Enumerable.Range(seed, plays)
            from level in levels
            where StartOptions.ValueOf(Level) is not { } wanted || wanted == level.itemId
            from player in players
            select (play, level, player);
        // Deals the tries out in turn: of 4 processes, the one with remainder 1 plays tries 1, 5,
        // 9 and so on. The level's number is its index among all enabled levels, even when
        // "-level" picks one, because Try looks it up there.
        foreach (var (play, level, player) in tries.Where((_, i) => i % processes == first))
            Console.WriteLine(JsonSerializer.Serialize(Try(levels.IndexOf(level), player, play, vehicle)));
    }

    /// <summary>Lets a player who has never won a level try it, from the menu back to the menu.</summary>
    internal static LevelResult Try(int number, string player, int seed, string vehicle)
    {
        var owner = PlayerDataManager.Instance!;
        var level = Campaign[number];
        var profile = owner.GetPlayerData("")!;
        profile.Level = number < LevelsOfFirstRank ? 1 : 2;
        profile.Points = (uint)KvRemoteSettings.PatentScore(profile.Level);
        // Play counts a star only if its objective is newly unlocked, so what earlier tries
        // achieved has to go.
        profile.GetLevelData(level.itemId).objectivesAchieved.Clear();
        owner.SelectedTank = vehicle;
        owner.RepairTank(vehicle, pAutoSave: false);
        // Seeded before the game is created, so that random numbers drawn during its setup depend
        // on the seed too.
        RandomSource.Shared.Seed(seed);
        LobbyManager.Instance!.CreateSinglePlayerGame(level);
        return Play(number, level.itemId, player, seed);
    }

    private static LevelResult Play(int number, string level, string name, int seed)
    {
        LobbyManager.Instance!.startSinglePlay("");
        Battle.StepUntil(static () => GameManager.Instance is { state: GameState.Playing });
        var match = GameManager.Instance!;
        var rules = (SinglePlayerRulesProcessor)match.rulesProcessor!;
        var (deaths, kills) = (0, 0);
        var own = GameManager.s_Tanks.Find(static tank => tank.isHumanPlayer)!;
        own.m_Health!.onDeath += (_, _) => deaths++;
        // Listeners are registered for the whole program, not for one match, so this one is
        // removed after the loop.
        TimeEventManager.addListener(GameConsts.k_EVENT_DESTROY_NPC, Count);
        var player = PadPlayers.Make(name, seed);
        var start = Clock.GameTime;
        var coins = PlayerDataManager.Instance!.CurrencyWithRound;
        while (!rules.MatchOver && !Clock.HasPassed(start, Longest))
        {
            // The player sets the gamepad's state first, and the step then runs the frame that
            // reads it.
            player.Play();
            Measurement.Step();
        }
        TimeEventManager.RemoveListener(GameConsts.k_EVENT_DESTROY_NPC, Count);
        // Built before the match is left, while its rules and objectives are still at hand.
        var result = new LevelResult(
            number, level, name, rules.missionSuccessfullyCompleted, Clock.GameTime - start, deaths, kills,
            PlayerDataManager.Instance.CurrencyWithRound - coins,
            [.. rules.objectives.Select(static one => one.lockState == LockState.NewlyUnlocked)]);
        // All players share one gamepad. A new player believes its trigger is released and so
        // wouldn't release one that was left pulled.
        player.Rest();
        LobbyManager.Instance.StopClbk();
        Battle.StepUntil(static () => Scenes.ActiveName == LobbyManager.lobbyScene);
        GameLoop.StepFor(1);
        return result;

        // Counts each event, whoever destroyed the enemy.
        void Count(object? enemy) => kills++;
    }
}
