using Ironvale.Combat.Items;
using Ironvale.Engine.Audio;
using Ironvale.Engine.Input;
using Ironvale.Match;
using Ironvale.Match.Rules;
using Ironvale.Online;

namespace Ironvale.Tests.Match;

/// <summary>Tests how long the parts of a match take on the game's own clock.</summary>
public class TimingTests : MatchTest
{
    [Fact]
    public void A_match_begins_and_ends_after_fixed_times()
    {
        // The results of a battle that is started on the main menu stay until the player leaves them.
        Windows.ChangeTo(Windows.playNetworkNewRoomPanel, saveHistory: true);
        LobbyManager.Instance!.PlayAgainstBots(Map, 0);
        StepUntil(() => Scenes.ActiveName == Map);
        // No other player can join, so the countdown begins immediately.
        AssertTakes(0, () => GameManager.Instance is { state: not (GameState.StartUp or GameState.Inactive) });
        AssertTakes(3, () => GameManager.Instance!.state == GameState.Playing);

        ((FreeForAll)GameManager.Instance!.rulesProcessor!).killLimit = 1;
        Kill(Bots.First(), Own);
        AssertTakes(15, () => GameManager.Instance!.state == GameState.PostGame);
    }

    [Fact]
    public void No_crate_falls_while_the_results_are_shown()
    {
        var match = StartMatch("FreeForAll");
        ((FreeForAll)match.rulesProcessor!).killLimit = 1;
        // The first crate would come 27 seconds after the tanks may move.
        GameLoop.StepFor(20);
        Kill(Bots.First(), Own);
        GameLoop.StepFor(14);
        Assert.Equal(GameState.EndGame, match.nextState);
        Assert.Empty(Scenes.FindAll<PeakupCrate>());
    }

    [Fact]
    public void Destroyed_tanks_of_a_free_for_all_come_back()
    {
        StartMatch("FreeForAll");
        var bot = Bots.First();
        Kill(bot, Own);
        Kill(Own, bot);
        // A pause of 1.5 seconds, then 5 to choose a vehicle.
        AssertTakes(6.5, () => bot.IsAlive);
        AssertTakes(0.2, () => bot.m_enabledMoviment);
        Assert.True(Own is { IsAlive: true, m_enabledMoviment: true });
    }

    [Fact]
    public void The_next_round_follows_after_a_rest()
    {
        var match = StartMatch("LastManStanding");
        // The destroyed bots are moved far outside the map. Bots that are far from there later were placed by the next round.
        var grave = new Vector3(500, 0, 500);
        foreach (var bot in Bots.ToArray())
        {
            Kill(bot, null);
            bot.m_Instance.Position = grave;
        }
        AssertTakes(3, () => match is { state: GameState.TimedTransition, nextState: GameState.Preround });
        Assert.All(Bots, bot => Assert.True(bot.IsAlive && Vector3.Distance(bot.m_Instance.Position, grave) > 300));
        AssertTakes(3, () => match.state == GameState.Playing);
    }

    [Fact]
    public void Nothing_moves_while_the_game_is_paused()
    {
        LobbyManager.Instance!.PlayAgainstBots(Map, 0);
        StepUntil(() => GameManager.Instance is { nextState: GameState.Preround });
        GameManager.Pause();
        GameLoop.StepFor(10);
        Assert.Equal((GameState.TimedTransition, true), (GameManager.Instance!.state, AudioListener.IsPaused));
        GameManager.Resume();
        Assert.False(AudioListener.IsPaused);
        AssertTakes(3, () => GameManager.Instance!.state == GameState.Playing);
    }

    [Fact]
    public void A_battle_against_bots_is_unchanged_after_a_pause()
    {
        StartBattle("FreeForAll");
        GameLoop.StepFor(5);
        InputFeed.Tap(Key.Escape);
        GameLoop.StepFor(0.1);
        var tanks = Describe();
        GameLoop.StepFor(120);
        Assert.Equal(tanks, Describe());
        InputFeed.Tap(Key.Escape);
        GameLoop.StepFor(1);
        Assert.NotEqual(tanks, Describe());
        Assert.Equal("", Message);

        static string Describe() => string.Join(
            ' ', GameManager.s_Tanks.Select(static tank => $"{tank.m_Instance.Position}{tank.m_Health!.currentHealth}"));
    }

    private void AssertTakes(double seconds, Func<bool> until)
    {
        const double someFrames = 0.1;
        var start = Clock.GameTime;
        StepUntil(until, seconds + 1);
        Assert.InRange(Clock.GameTime - start, seconds - someFrames, seconds + someFrames);
    }
}
