using System.Runtime.CompilerServices;
using Ironvale.Engine.Objects;
using Ironvale.Engine.Platform;
using Ironvale.Match;
using Ironvale.Online;
using Ironvale.Profile;

namespace Ironvale.Bench.Matches;

/// <summary>
/// Plays battles of all modes on all maps, and the campaign's levels between them, in one program, as players do in an evening.
/// After each match it looks at the memory while the menu is open. "-matches" sets their number, and "-player" which of the
/// <see cref="PadPlayers"/> plays them.
/// </summary>
public sealed class LongEvening : Measurement
{
    // The seconds of game time from one look for new components to the next.
    private const double Pause = 5;

    // All components that were seen and are still in memory. The table itself doesn't keep them there.
    private readonly ConditionalWeakTable<Component, string> seen = [];
    private readonly HashSet<string> errors = [];
    private double lookedAt;

    public override string Question => "What do finished matches leave in memory?";

    public override void Run()
    {
        var matches = Option("-matches", 200);
        var player = StartOptions.ValueOf("-player") ?? "good";
        Log.Written += NoteError;
        Battle.StartGame();
        GameLoop.Attach(LoopPhase.Draw, Look);
        Battle.StepUntil(static () => Scenes.ActiveName == LobbyManager.lobbyScene);
        StarterKit.GiveTo(PlayerDataManager.Instance!);
        var vehicle = PlayerDataManager.Instance!.SelectedTank;
        Console.WriteLine("  match  mode or level     map            heap in MB  destroyed components in memory");
        for (var i = 0; i < matches; i++)
        {
            string what;
            if (i % 2 == 0)
            {
                // Steps of five reach all modes on all maps, and each map early.
                WholeMatches.Play(i / 2 * 5, i, new MatchCensus(), player);
                what = GameSettings.Instance!.mode!.Id;
            }
            else
                what = Levels.Try(i / 2 % Levels.Campaign.Count, player, i, vehicle).Level;
            Report(i + 1, what);
        }
    }

    private void Look()
    {
        if (!Clock.HasPassed(lookedAt, Pause))
            return;
        lookedAt = Clock.GameTime;
        foreach (var component in Scenes.FindAll<Component>(includeInactive: true))
            seen.TryAdd(component, "");
    }

    private void Report(int match, string what)
    {
        GC.Collect();
        GC.WaitForPendingFinalizers();
        GC.Collect();
        Console.WriteLine(
            $"  {match,5}  {what,-16}  {GameSettings.Instance!.map!.sceneName,-14} {GC.GetTotalMemory(false) / 1e6,10:0.0}"
            + $"{seen.Count(static one => !one.Key.IsAlive()),32}");
    }

    /// <summary>Prints each error once, since code may use something that is gone.</summary>
    private void NoteError(string text, string stack, LogKind kind)
    {
        if (kind is LogKind.Error or LogKind.Exception && errors.Add(text))
            Console.WriteLine($"  {text}\n{stack}");
    }
}
