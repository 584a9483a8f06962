using Ironvale.Engine.Objects;
using Ironvale.Online;
using Ironvale.Profile;

namespace Ironvale.Bench.Matches;

/// <summary>
/// A thousand matches of a middling player, drawn from some that were really played, and that two hundred times over. Prices,
/// ranks, wear and repair are the game's own.
/// </summary>
public sealed class Career : Measurement
{
    private const int Played = 24;
    private const int Simulated = 1000;
    private const int Lives = 200;

    public override string Question => "What does a middling player own after how many matches?";

    public override void Run()
    {
        var sample = WholeMatches.PlayAll(Played, seed: 500, processes: 4).Matches;
        Battle.StartGame();
        while (Scenes.ActiveName != LobbyManager.lobbyScene)
            GameLoop.Step();
        StarterKit.GiveTo(PlayerDataManager.Instance!);
        Report("a match takes", sample.Average(static one => one.Seconds), "s");
        Report("it brings", sample.Average(static one => one.Coins), "coins");
        Report("it brings", sample.Average(static one => one.Points), "points");
        Report("it wears the vehicle down by", sample.Average(static one => one.Wear), "%");
        var lives = Enumerable.Range(0, Lives)
            .Select(static seed => new PlayerLife(PlayerDataManager.Instance!.SelectedTank, seed))
            .ToList();
        foreach (var life in lives)
        {
            for (var i = 0; i < Simulated; i++)
                life.Play(sample);
        }
        Report("share of the coins that goes into repairs", 100 * lives.Average(static life => life.ShareOfRepairs), "%");
        Console.WriteLine("  half of all players have, after so many matches and hours:");
        var steps = lives.SelectMany(static life => life.Steps).GroupBy(static step => step.What);
        foreach (var step in steps.OrderBy(static step => Median(step, one => one.Matches)))
            Console.WriteLine(
                $"  {Median(step, static one => one.Matches),6:0} {Median(step, static one => one.Hours),6:0.0} h  {step.Key}");
    }

    private static double Median(IEnumerable<LifeStep> steps, Func<LifeStep, double> value) =>
        steps.Select(value).Order().ElementAt(steps.Count() / 2);
}
