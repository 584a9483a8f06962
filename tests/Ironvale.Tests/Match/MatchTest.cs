using Ironvale.Combat.Weapons;
using Ironvale.Content.Scenes;
using Ironvale.Match;
using Ironvale.Online;
using Ironvale.UI.Hud;

namespace Ironvale.Tests.Match;

/// <summary>Starts the program as players do, without a window.</summary>
public abstract class MatchTest : GameTest
{
    protected const string Map = "ProvingGround";

    protected MatchTest()
    {
        Front.UseOwnFiles(GetType().Name);
        GameScenes.Register();
        Scenes.Load(nameof(StartScene));
        StepUntil(() => Scenes.ActiveName == LobbyManager.lobbyScene);
    }

    protected static TankManager Own => GameManager.s_Tanks.Single(static tank => tank.isHumanPlayer);

    protected static IEnumerable<TankManager> Bots => GameManager.s_Tanks.Where(static tank => tank.m_IsBot);

    /// <summary>What the player reads in the middle of the screen.</summary>
    protected static string Message => HUDPanel.Instance?.m_Message?.Text ?? "";

    public override void Dispose()
    {
        base.Dispose();
        StartOptions.Read([]);
    }

    /// <summary>Starts a match from the menu and waits until tanks may move.</summary>
    protected GameManager StartMatch(string mode)
    {
        LobbyManager.Instance!.PlayAgainstBots(Map, GameSettings.Instance!.modeList.GetIndexModesByID(mode));
        StepUntil(() => GameManager.Instance is { state: GameState.Playing }, 20);
        return GameManager.Instance!;
    }

    protected static void Kill(TankManager victim, TankManager? killer) =>
        victim.m_Health!.TakeDamage(1e6f, killer?.m_Instance, Weapon.TankMine);

    protected void StepUntil(Func<bool> holds, double within = 10)
    {
        for (var left = within; !holds(); left -= 1.0 / 60)
        {
            Assert.True(left > 0, $"Nothing came of it within {within} seconds. {string.Join("\n", Complaints.Distinct().Take(5))}");
            GameLoop.Step();
        }
    }
}
