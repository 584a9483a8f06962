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
        "m_savedata", "m_isInit", "gameAchievement", "reward", "lastSave", "m_currentAdInterstitial",
        "m_coundDownInterstitial", "m_offerAD", "s_offerReplayAD", "s_QtdInstInstances", "s_tip", "m_afterMatch",
        "m_OnBackAction", "m_OnContinueAction", "m_focused", "m_ListAnime", "m_jolt", "m_beat", "m_beats", "s_taken",
        "listOffScreendIndicator", "m_inside", "SpawnPoint.m_isDirty", "Visitor.left", "GroundMark.Enabled", "m_heading",
        "m_Framed", "Hud.Pointers", "FireBaseSaver", "m_Data", "achievements", "PerformaceManager", "s_Tanks", "m_links", "m_free",
        "m_ScheduleEvents", "InviteCheck",
        // The view grows until it shows the nearest enemies.
        "CameraControl.m_Rests", "CameraControl.m_ZoomSpeed", "CameraControl.m_Size", "CameraControl.m_LastSize",
        // The results and the celebration behind them are prepared when they are shown.
        "Hud.ResultsPlace", "Hud.Evening",
        // The arrows follow the tanks.
        "Hud.Pointers",
        // These panels are transparent while something is behind them.
        "FadesOverTank.Opacity",
    ];

    // In the menu the hidden display still has what it showed last. The next match clears it.
    private static readonly string[] ShownLast =
    [
        "Hud.Pointers", "Hud.ResultsPlace", "Hud.Evening", "Hud.Weapon", "Hud.RoundCover", "Hud.Pain", "Hud.TanksLeft", "OwnMoments",
        "m_isDecided", "m_earnedScore", "m_earnedCoins", "m_shownRows", "m_ListAnime", "s_taken", "FadesOverTank.Opacity",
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
        ("ended by the server", static () =>
        {
            GameLoop.StepFor(15);
            GameManager.Instance!.HandleEndGame();
        }),
        ("won", static () => Decide(Own)),
        ("lost", static () => Decide(Bots.First(static bot => GameManager.AreOpponents(bot.m_Instance, Own.m_Instance)))),
    ];

    /// <summary>
    /// Compares the match and all that outlives it, such as the managers, the display and static fields, after a match that was
    /// left at once and after longer ones. The display is compared in the menu too.
    /// </summary>
    [Fact]
    public void A_match_begins_in_the_same_way_however_the_last_one_ended()
    {
        var leftovers = new List<string>();
        foreach (var mode in GameSettings.Instance!.modeList.modes.Select(static mode => mode.Id).ToArray())
        {
            Begin(mode);
            LobbyManager.Instance!.StopClbk();
            var menu = AwaitMenu();
            var wanted = Begin(mode);
            foreach (var (how, end) in Ends)
            {
                end();
                var inMenu = AwaitMenu().DifferencesFrom(menu, ShownLast);
                var inMatch = Begin(mode).DifferencesFrom(wanted, Others);
                leftovers.AddRange(inMenu.Concat(inMatch).Select(one => $"{mode} {how}: {one}"));
            }
            LobbyManager.Instance.StopClbk();
            AwaitMenu();
        }
        Assert.True(leftovers.Count == 0, string.Join('\n', leftovers));
    }

    /// <summary>Lets a tank win the match by destroying all of its opponents, and leaves the results.</summary>
    private static void Decide(TankManager winner)
    {
        Limit(GameManager.Instance!.rulesProcessor!, 1);
        foreach (var tank in GameManager.s_Tanks.ToArray())
        {
            if (GameManager.AreOpponents(tank.m_Instance, winner.m_Instance))
                Kill(tank, winner);
        }
        GameLoop.StepFor(10);
        Assert.True(GameManager.Instance!.rulesProcessor!.MatchOver);
        Click("Menu");
    }

    /// <summary>Waits until the match is left, and describes its display.</summary>
    private Dictionary<string, string> AwaitMenu()
    {
        StepUntil(static () => Scenes.ActiveName == LobbyManager.lobbyScene, 40);
        GameLoop.StepFor(2);
        return UnitState.OfAll(static root => root.Name == "Screens").Where(IsOfDisplay).ToDictionary();
    }

    private Dictionary<string, string> Begin(string mode)
    {
        RandomSource.Shared.Seed(1);
        StartBattle(mode);
        GameLoop.StepFor(0.5);
        var pool = Pool.Require(Util.k_Pool);
        return UnitState.OfAll(root => !pool.Holds(root) && root.Name != "BattleTank(Clone)")
            .Where(static field => !field.Key.StartsWith("Screens/Canvas/", StringComparison.Ordinal) || IsOfDisplay(field))
            .Concat(UnitState.OfClasses()).ToDictionary();
    }

    private static bool IsOfDisplay(KeyValuePair<string, string> field) =>
        field.Key.StartsWith("Screens/Canvas/Hud/", StringComparison.Ordinal);
}
