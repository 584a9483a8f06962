using Ironvale.Engine.Input;
using Ironvale.Engine.Pooling;
using Ironvale.Match;
using Ironvale.Net;
using Ironvale.Online;

namespace Ironvale.Tests.Match;

public class SecondMatchTests : MatchTest
{
    // These fields are about the whole time since the program began, are filled at the first need, or depend on where the tanks
    // and the player's pointer are.
    private static readonly string[] Others =
    [
        "m_savedata", "m_isInit", "gameAchievement", "reward", "lastSave", "m_currentAdInterstitial", "m_coundDownInterstitial",
        "s_offerReplayAD", "s_QtdInstInstances", "s_tip", "m_afterMatch", "m_OnBackAction", "m_OnContinueAction",
        "m_Covered.m_panels", "m_ListAnime", "m_jolt", "m_beat", "m_beats", "m_taken", "listOffScreendIndicator",
        "m_inside", "SpawnPoint.m_isDirty", "Visitor.left", "GroundMark.Enabled", "m_heading", "m_Framed",
    ];

    /// <summary>Ways to end a match.</summary>
    private static readonly (string How, Action End)[] Ends =
    [
        ("given up by a destroyed player", static () =>
        {
            Kill(Own, Bots.First());
            GameLoop.StepFor(2);
            LobbyManager.Instance!.StopClbk();
        }),
        ("given up in its menu", static () =>
        {
            InputFeed.Tap(Key.Escape);
            GameLoop.StepFor(1);
            LobbyManager.Instance!.StopClbk();
        }),
        ("finished", static () =>
        {
            GameLoop.StepFor(15);
            GameManager.Instance!.HandleEndGame();
        }),
    ];

    /// <summary>
    /// Compares the match and all that outlives it, such as the managers, the display and static fields, after a match that was
    /// left at once and after longer ones.
    /// </summary>
    [Fact]
    public void A_match_begins_in_the_same_way_however_the_last_one_ended()
    {
        Begin();
        LobbyManager.Instance!.StopClbk();
        var wanted = Begin();
        var leftovers = new List<string>();
        foreach (var (how, end) in Ends)
        {
            end();
            leftovers.AddRange(Begin().DifferencesFrom(wanted, Others).Select(one => $"{how}: {one}"));
        }
        Assert.True(leftovers.Count == 0, string.Join('\n', leftovers));
    }

    private Dictionary<string, string> Begin()
    {
        StepUntil(static () => Scenes.ActiveName == LobbyManager.lobbyScene, 40);
        GameLoop.StepFor(2);
        RandomSource.Shared.Seed(1);
        StartBattle("FreeForAll");
        GameLoop.StepFor(0.5);
        var pool = Pool.Require(Util.k_Pool);
        return UnitState.OfAll(root => !pool.Holds(root) && root.Name != "BattleTank(Clone)")
            .Where(static field => !field.Key.StartsWith("Screens/Canvas/", StringComparison.Ordinal)
                || field.Key.StartsWith("Screens/Canvas/Hud/", StringComparison.Ordinal))
            .Concat(UnitState.OfClasses()).ToDictionary();
    }
}
