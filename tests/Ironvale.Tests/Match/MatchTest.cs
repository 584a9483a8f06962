using Ironvale.Combat.Weapons;
using Ironvale.Content.Scenes;
using Ironvale.Engine.BehaviourTrees;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Input;
using Ironvale.Engine.UI;
using Ironvale.Match;
using Ironvale.Match.Rules;
using Ironvale.Online;
using Ironvale.Profile;
using Ironvale.UI.Framework;
using Ironvale.UI.Hud;

namespace Ironvale.Tests.Match;

/// <summary>Starts the program as players do, except that it has no window, and waits for the menu.</summary>
public abstract class MatchTest : GameTest
{
    protected const string Map = "ProvingGround";

    private static readonly Key[] Steering = [Key.Up, Key.Left, Key.Down, Key.Right];

    /// <param name="isNewcomer">
    /// True for a player without any progress. Otherwise the player has finished the tutorial of the menus, owns a vehicle and
    /// has spent all coins.
    /// </param>
    protected MatchTest(bool isNewcomer = false)
    {
        Front.UseOwnFiles(GetType().Name);
        GameScenes.Register();
        Scenes.Load(nameof(StartScene));
        StepUntil(() => Scenes.ActiveName == LobbyManager.lobbyScene);
        if (isNewcomer)
            return;
        var player = PlayerDataManager.Instance!;
        StarterKit.GiveTo(player);
        player.RemoveCurrency(player.Currency, "test", "spent", pAutoSave: true);
    }

    protected static TankManager Own => GameManager.s_Tanks.Single(static tank => tank.isHumanPlayer);

    protected static IEnumerable<TankManager> Bots => GameManager.s_Tanks.Where(static tank => tank.m_IsBot);

    protected static WindowsManager Windows => WindowsManager.Instance!;

    /// <summary>The area of the screen that the things of a kind have taken; null if there are none.</summary>
    protected static Rect? TakenBy(OverBattle kind) => ScreenPlace.Taken.Where(place => place.Kind == kind)
        .Select(static place => (Rect?)place.Area)
        .Aggregate((Rect?)null, static (all, area) => all?.Including(area!.Value) ?? area);

    /// <summary>The text in the middle of the screen.</summary>
    protected static string Message => HUDPanel.Instance?.m_MessageText.Text ?? "";

    public override void Dispose()
    {
        base.Dispose();
        Front.ReturnFiles();
    }

    /// <summary>Starts a match from the menu and waits until tanks may move. The bots do nothing.</summary>
    protected GameManager StartMatch(string mode)
    {
        new SceneObject("Peace").Add<Peace>();
        return StartBattle(mode);
    }

    /// <summary>Starts a match as StartMatch does, with bots that fight.</summary>
    /// <param name="mode">The mode's id.</param>
    /// <param name="map">The name of the map's scene.</param>
    /// <param name="tanks">The number of tanks, the player's included.</param>
    protected GameManager StartBattle(string mode, string map = Map, int tanks = 8)
    {
        var settings = GameSettings.Instance!;
        LobbyManager.Instance!.PlayAgainstBots(map, settings.modeList.GetIndexModesByID(mode));
        settings.updateMathGame(settings.currentMatchGame with { MaxSize = tanks });
        StepUntil(() => GameManager.Instance is { state: GameState.Playing }, 20);
        return GameManager.Instance!;
    }

    /// <summary>Starts a level of the campaign, and waits until tanks may move.</summary>
    protected void StartLevel(string level, int seed)
    {
        RandomSource.Shared.Seed(seed);
        // With a worn vehicle, a player who was destroyed might have to repair it before returning to the battle.
        PlayerDataManager.Instance!.RepairTank(PlayerDataManager.Instance.SelectedTank, pAutoSave: false);
        LobbyManager.Instance!.CreateSinglePlayerGame(GameSettings.Instance!.singlePlayerMapList.FindByName(level)!);
        LobbyManager.Instance.startSinglePlay("");
        StepUntil(static () => GameManager.Instance is { state: GameState.Playing }, 20);
    }

    /// <summary>Plays a match to its end and returns to the menu. Bots fight, and the player drives about.</summary>
    /// <param name="mode">The mode's id.</param>
    /// <param name="seed">The seed of the random numbers, which decide the course.</param>
    /// <param name="target">The kills or rounds that win the match.</param>
    /// <param name="map">The name of the map's scene.</param>
    protected void PlayToTheEnd(string mode, int seed, int target, string map = Map)
    {
        RandomSource.Shared.Seed(seed);
        var match = StartBattle(mode, map);
        Limit(match.rulesProcessor!, target);
        var held = Key.Up;
        var driver = new RandomSource(seed);
        for (var second = 0; !match.gameIsFinished; second++)
        {
            Assert.True(second < 600, $"{mode} with seed {seed} has no winner after ten minutes.");
            InputFeed.Release(held);
            held = driver.Pick(Steering);
            InputFeed.Press(held);
            GameLoop.StepFor(1);
        }
        InputFeed.Release(held);
        GameLoop.StepFor(3);
        Click("Menu");
        StepUntil(() => Scenes.ActiveName == LobbyManager.lobbyScene, 20);
    }

    // The components of the screens aren't counted, because the screens keep the rows of old messages and use them for new
    // messages.
    protected static int CountComponents() =>
        Scenes.FindAll<Component>(includeInactive: true).Count(static component => component.Object.Root.Name != "Screens");

    protected static void Kill(TankManager victim, TankManager? killer) =>
        victim.m_Health!.TakeDamage(1e6f, killer?.m_Instance, Weapon.TankMine);

    /// <summary>Drives off, because at the beginning of a level nobody fires at a player who still reads.</summary>
    protected static void BeginPlaying()
    {
        GameLoop.StepFor(0.5);
        Own.m_Instance.Position += 4 * Own.m_Instance.Forward;
    }

    /// <summary>Lets units damage their allies and themselves.</summary>
    protected void AllowFriendlyFire()
    {
        DataFolder.Write(
            DataFolder.File("remote-settings.json"), """{ "CONFIG.NTPSERVER": "127.0.0.1", "GAME.FRIENDLY_FIRE": true }""");
        KvRemoteSettings.forceUpdate();
        StepUntil(static () => KvRemoteSettings.FriendlyFire);
    }

    /// <summary>Moves a tank at its present height to the place that is seen at a point of the screen.</summary>
    protected static void Put(TankManager tank, Vector2 screen)
    {
        var below = Camera.Main!.ScreenToRay(screen);
        var height = tank.m_Instance.Position.Y;
        tank.m_Instance.Position = below.Origin + below.Direction * ((height - below.Origin.Y) / below.Direction.Y);
    }

    /// <summary>Clicks the only visible button of that name.</summary>
    protected static void Click(string button)
    {
        InputFeed.Click(Windows.Object.GetAllInTree<Button>().Single(shown => shown.Name == button).Rect.ScreenArea.Centre);
        GameLoop.StepFor(0.1);
    }

    protected void StepUntil(Func<bool> holds, double within = 10)
    {
        for (var left = within; !holds(); left -= 1.0 / 60)
        {
            Assert.True(
                left > 0, $"Nothing came of it within {within} seconds. {string.Join("\n", Complaints.Distinct().Take(5))}");
            GameLoop.Step();
        }
    }

    /// <summary>Sets the kills or rounds that win a match.</summary>
    protected static void Limit(RulesProcessor rules, int target)
    {
        switch (rules)
        {
            case FreeForAll all:
                all.killLimit = target;
                break;
            case TeamDeathmatch teams:
                teams.killLimit = target;
                break;
            case LastManStanding last:
                last.m_roundsToWin = target;
                break;
        }
    }

    /// <summary>Stops all behaviour trees, such as those of bots and soldiers.</summary>
    internal sealed class Peace : Component
    {
        protected override void OnCreated() => Object.SurviveSceneLoads();

        protected override void OnFrame()
        {
            for (var i = TreeManager.Trees.Count - 1; i >= 0; i--)
                TreeManager.Trees[i].Stop();
        }
    }
}
