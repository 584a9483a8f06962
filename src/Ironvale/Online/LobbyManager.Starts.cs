using Ironvale.Garage;
using Ironvale.Match;
using Ironvale.Services;
using Ironvale.UI.Framework;

namespace Ironvale.Online;

public sealed partial class LobbyManager
{
    /// <summary>Describes this device's player to the server that makes the player's tank.</summary>
    public static Dictionary<string, string> getDefaultPlayerProperts() => PlayerCard.OfThisDevice().ToTable();

    /// <summary>Prepares a level of the campaign, for which the player then chooses a vehicle in the garage.</summary>
    public void CreateSinglePlayerGame(SceneItemDetail map)
    {
        if (map.underDevelopment)
        {
            WindowsManager.Instance?.DisplayErroMessage(Strings.GetValue("geral.WaitNewStages"));
            return;
        }
        var settings = GameSettings.Instance!;
        settings.SetupSinglePlayer(settings.singlePlayerMapList.FindIndexByName(map.itemId), RulesOf(map));
        m_StartScreen = WindowsManager.Instance?.currentPanel;
        WindowsManager.Instance?.ShowmUpgradePanel(
            "", enumInitialFocus.selectButton, onStopGame, startSinglePlay, hideCurrentPanel: true,
            goBackWindowsWhenSelectTank: false);
    }

    /// <summary>Plays the prepared level.</summary>
    /// <param name="vehicleId">The player's choice, which the garage has made the selected vehicle.</param>
    public void startSinglePlay(string vehicleId)
    {
        var scene = GameSettings.Instance!.map!.sceneName;
        AnalyticsManager.ScreenVisitGameScreen(scene);
        if (WindowsManager.Instance is { } windows)
        {
            // The way out of the garage leads into the level now.
            windows.OnBackAction?.Clear();
            windows.CloseAllWindowsToUpgradePanel();
        }
        Load(scene);
    }

    public void StartTutorial()
    {
        var settings = GameSettings.Instance!;
        var map = settings.singlePlayerMapList.FindByName(GameConsts.k_TutorialMap)
            ?? throw new InvalidOperationException($"The list of levels has no \"{GameConsts.k_TutorialMap}\".");
        settings.SetupTutorial(map, RulesOf(map));
        Play(map.sceneName);
    }

    /// <summary>Plays a multiplayer mode against bots, with the server on this device.</summary>
    /// <param name="scene">The map's, or that of the list's first entry for any map.</param>
    /// <param name="modeIndex">Points into the list of modes.</param>
    public void PlayAgainstBots(string scene, int modeIndex)
    {
        const int places = 8;
        var settings = GameSettings.Instance!;
        if (scene == GameConsts.K_RANDOM_SCENE)
            scene = settings.GetRandomMultiplayerScene();
        settings.SetupMultiPlayer(scene, MatchGame.Create(newMatchId: true) with
        {
            Scene = scene,
            ModeIndex = modeIndex,
            MaxSize = places,
            CurrentSize = 1,
        });
        Play(scene);
    }

    /// <summary>Whether the running match is a battle against bots that was started on the main menu.</summary>
    public bool IsMainMenusBattle => !GameManager.CanOthersJoin && GameSettings.Instance is { isMultiplayer: true }
        && m_StartScreen is { } start && start == WindowsManager.Instance?.mainPainel;

    private static ModeDetails RulesOf(SceneItemDetail map) => new(map.name, map.description, map.rulesProcessor);

    private void Play(string scene)
    {
        m_StartScreen = WindowsManager.Instance?.currentPanel;
        Load(scene);
    }

    private static void Load(string scene)
    {
        GameSettings.Instance!.isOnline = false;
        TimeEventManager.PostNotification(GameConsts.k_EVENT_START_GAME, new ResultStartGame(true, "", ""));
        Scenes.Load(scene);
    }

    private void OnStartGame(object? result)
    {
        if (result is not ResultStartGame { success: true, matchmaker: var matchmaker })
            return;
        // On a host's device the match is there already.
        if (WindowsManager.Instance is { inGameScene: false } windows)
            windows.ShowSplashInProgress();
        // The master has been told of this vehicle, whichever the player has chosen since.
        MatchReports.ReportStart(matchmaker, m_lastPlayerProfile.GetValueOrDefault(GameConsts.k_VehicleData_vehicleID));
    }
}
