using Ironvale.Match;
using Ironvale.Match.Objectives;
using Ironvale.Match.Rules;
using Ironvale.Online;

namespace Ironvale.Tests.Match;

/// <summary>Plays the levels that the game offers, started as from the menu.</summary>
public class CampaignTests : MatchTest
{
    private const int Patience = 240;

    // A line for each second.
    private readonly List<string> diary = [];

    private static SinglePlayerRulesProcessor Rules => (SinglePlayerRulesProcessor)GameManager.Instance!.rulesProcessor!;

    /// <summary>A level, and chances with which all its stars are earned.</summary>
    [Theory]
    [InlineData("FIRST_LIGHT", 1)]
    public void Who_follows_the_arrows_and_shoots_wins_with_all_stars(string level, int seed)
    {
        Start(level, seed);
        Own.m_Instance.Add<CodePlayer>();
        Play();
        Assert.True(
            Rules.missionSuccessfullyCompleted && Rules.objectives.All(static one => one.lockState == LockState.NewlyUnlocked),
            Tell(level));
        Assert.Empty(Complaints);
    }

    /// <summary>Until the level is decided or nobody would play on.</summary>
    private void Play()
    {
        while (diary.Count < Patience && !Rules.MatchOver)
        {
            GameLoop.StepFor(1);
            var marks = MissionMark.s_List.Select(static mark => $"{mark.Position:0} {mark.Target?.currentHealth:0}");
            diary.Add($"{Own.m_Instance.Position:0} {Own.m_Health!.currentHealth:0}, {string.Join(", ", marks)}");
        }
    }

    /// <summary>How it went: the stars, and where the player and the marks were every ten seconds, with their health.</summary>
    private string Tell(string level)
    {
        var stars = Rules.objectives.Select(static one => $"{one.GetType().Name} {one.lockState}");
        var moments = diary.Where(static (_, second) => second % 10 == 0);
        return $"{level} after {diary.Count} s: {string.Join(", ", stars)}\n{string.Join("\n", moments)}";
    }

    private void Start(string level, int seed)
    {
        RandomSource.Shared.Seed(seed);
        LobbyManager.Instance!.CreateSinglePlayerGame(GameSettings.Instance!.singlePlayerMapList.FindByName(level)!);
        LobbyManager.Instance.startSinglePlay("");
        StepUntil(static () => GameManager.Instance is { state: GameState.Playing }, 20);
    }
}
