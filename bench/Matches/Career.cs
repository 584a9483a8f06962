using Ironvale.Engine.Objects;
using Ironvale.Online;
using Ironvale.Profile;

namespace Ironvale.Bench.Matches;

/// <summary>
/// Simulates careers of a thousand matches: two hundred each for a clumsy, a middling and a good player. The result of each match
/// is drawn from 24 matches that a scripted player of this skill has played. Prices, ranks, wear and repair are the game's own.
/// "-processes" sets how many processes play the matches side by side.
/// </summary>
public sealed class Career : Measurement
{
    private const int Played = 24;
    private const int Simulated = 1000;
    private const int Lives = 200;

    public override string Question => "What do players own after how many matches?";

    public override void Run()
    {
        var samples = PadPlayers.All
            .Select(static player => (player, WholeMatches.PlayAll(Played, seed: 500, Option("-processes", 4), player).Matches))
            .ToList();
        Battle.StartGame();
        while (Scenes.ActiveName != LobbyManager.lobbyScene)
            GameLoop.Step();
        StarterKit.GiveTo(PlayerDataManager.Instance!);
        foreach (var (player, sample) in samples)
            Live(player, sample);
    }

    private static void Live(string player, List<MatchRecord> sample)
    {
        Console.WriteLine($"  A {player} player");
        Report("a match takes", sample.Average(static one => one.Seconds), "s");
        Report("it brings", sample.Average(static one => one.Coins), "coins");
        Report("it brings", sample.Average(static one => one.Points), "points");
        Report("it wears the vehicle down by", sample.Average(static one => one.Wear), "%");
        var owner = PlayerDataManager.Instance!;
        var lives = Enumerable.Range(0, Lives)
            .Select(seed => new PlayerLife(owner.SelectedTank, owner.Currency, seed))
            .ToList();
        foreach (var life in lives)
        {
            for (var i = 0; i < Simulated; i++)
                life.Play(sample);
        }
        Report("share of the coins that goes into repairs", 100 * lives.Average(static life => life.ShareOfRepairs), "%");
        Report("in the first 20 matches the player buys", lives.Average(static life => life.EarlyPurchases), "things");
        Report("and lacks the coins for a repair after", lives.Average(static life => life.Unrepaired), "of them");
        Console.WriteLine("  half of all such players have, after so many matches and hours:");
        var steps = lives.SelectMany(static life => life.Steps).GroupBy(static step => step.What);
        foreach (var step in steps.OrderBy(static step => Median(step, one => one.Matches)))
            Console.WriteLine(
                $"  {Median(step, static one => one.Matches),6:0} {Median(step, static one => one.Hours),6:0.0} h  {step.Key}");
        Console.WriteLine();
    }

    private static double Median(IEnumerable<LifeStep> steps, Func<LifeStep, double> value) =>
        steps.Select(value).Order().ElementAt(steps.Count() / 2);
}
