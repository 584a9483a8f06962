using Ironvale.Garage;
using Ironvale.Match;
using Ironvale.Profile;
using Ironvale.Services;
using Ironvale.UI.Framework;

namespace Ironvale.Online;

public sealed partial class LobbyManager
{
    /// <summary>The properties from which a game server creates this player's tank.</summary>
    public static Dictionary<string, string> getDefaultPlayerProperts() => PlayerCard.OfThisDevice().ToTable();

    /// <summary>Prepares a level of the campaign and opens the garage, where the player chooses a vehicle for it.</summary>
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

    /// <summary>Starts the prepared level.</summary>
    /// <param name="vehicleId">The chosen vehicle, which the garage has already selected.</param>
    public void startSinglePlay(string vehicleId)
    {
        var scene = GameSettings.Instance!.map!.sceneName;
        AnalyticsManager.ScreenVisitGameScreen(scene);
        if (WindowsManager.Instance is { } windows)
        {
            // Leaving the garage must not lead back to the menu now.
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

    /// <summary>Starts a multiplayer mode against bots, with the server in this process.</summary>
    /// <param name="scene">The map's scene, or "RANDOM" for any map except that of the last battle.</param>
    /// <param name="modeIndex">The index in the list of modes.</param>
    public void PlayAgainstBots(string scene, int modeIndex)
    {
        var settings = GameSettings.Instance!;
        // A newcomer's first battles take place where no houses or cliffs hide the enemies.
        if (scene == GameConsts.K_RANDOM_SCENE)
            scene = settings.GetRandomMultiplayerScene(
                except: settings.lastBattleScene, onOpenLand: PlayerDataManager.Instance is { Level: <= 1 });
        settings.SetupMultiPlayer(scene, MatchGame.Create(newMatchId: true) with
        {
            Scene = scene,
            ModeIndex = modeIndex,
            MaxSize = settings.modeList[modeIndex].botBattlePlaces,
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
        // On the device that hosts the match, it is already loaded.
        if (WindowsManager.Instance is { inGameScene: false } windows)
            windows.ShowSplashInProgress();
        // The match uses the vehicle that was sent to the master server, even if the player has selected another one since.
        MatchReports.ReportStart(matchmaker, m_lastPlayerProfile.GetValueOrDefault(GameConsts.k_VehicleData_vehicleID));
    }
}
