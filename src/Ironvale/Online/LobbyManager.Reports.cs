/*
 * Turns the state of the current game into analytics events for its start, a decided round and an
 * early exit. The methods keep no state and read GameSettings, GameManager and PlayerDataManager
 * at the moment of the call, so they must run while those still describe the game being reported.
 * A missing detail is sent as empty text, 0 or -1, while a missing settings or player object
 * suppresses the event.
 */
using Ironvale.Match;
using Ironvale.Match.Rules;
using Ironvale.Profile;
using Ironvale.Services;

namespace Ironvale.Online;

/// <summary>What the statistics learn about this device's games.</summary>
public sealed partial class LobbyManager
{
    private static void ReportStart(string matchmaker)
    {
        if (GameSettings.Instance is not { isMultiplayer: true, currentMatchGame: var match } settings)
            return;
        AnalyticsManager.MultiplayerGameStarted(
            settings.map?.itemId ?? "", settings.mode?.Id ?? "", match.CurrentSize, matchmaker, "Client",
            GameManager.Instance is { iniRoundPlaying: true }, match.MaxSize, match.MatchID);
        // Reached only for multiplayer, because the check above has already returned for other
        // games.
        ReportInventory();
    }

    /// <summary>What the player takes into a match.</summary>
    internal static void ReportInventory()
    {
        if (PlayerDataManager.Instance is not { } player)
            return;
        var vehicle = player.GetUnlockedTank(player.SelectedTank);
        AnalyticsManager.inventorySelect(
            vehicle.tankID, vehicle.selectedDecal, vehicle.selectedSkin,
            player.GetSlotsInUse().Select(static item => item.itemName),
            player.GetBuffersInUse().Select(static booster => booster.ID));
    }

    /// <summary>The match is decided.</summary>
    private static void eventGameRoundEnd(object? result)
    {
        if (result is ResultGameRound round && GameSettings.Instance is { isMultiplayer: true } settings)
        {
            // Without a winner, or if the winner has no vehicle, the vehicle id is sent as empty
            // text.
            AnalyticsManager.MultiplayerGameCompleted(
                settings.map?.itemId ?? "", settings.mode?.Id ?? "", round.numPlayes, round.matchTime,
                settings.currentMatchGame.MatchID, round.winner?.m_LandVehicle?.vehicleID ?? "");
        }
    }

    private static void ReportAnalyticsQuitGame()
    {
        if (GameSettings.Instance is not { map: { } map } settings)
            return;
        var match = GameManager.Instance;
        var seconds = (uint)(match?.matchTime ?? 0);
        // The order decides the event: single player comes first, then a running tutorial, then
        // multiplayer. A multiplayer match already in its timed transition to EndGame is decided,
        // so leaving it doesn't count as bailing out. With no GameManager, the bail is still sent,
        // with 0 seconds and position -1.
        if (settings.isSinglePlayer)
            AnalyticsManager.LevelQuit(map.itemId, settings.mapIndex, PlayerDataManager.Instance?.roundScore ?? 0, seconds);
        else if (match?.rulesProcessor is RulesProcessorTutorialMove { tutorialManager: { } training })
            AnalyticsManager.TutorialSkip(training.getCurrentTutorialItem.m_ID);
        else if (settings.isMultiplayer && match is not { state: GameState.TimedTransition, nextState: GameState.EndGame })
        {
            AnalyticsManager.MultiplayerGamePlayerBailed(
                map.itemId, settings.mode?.Id ?? "", settings.currentMatchGame.CurrentSize, seconds,
                settings.currentMatchGame.MatchID, OwnPosition(match), PlayerDataManager.Instance?.SelectedTank ?? "");
        }
    }

    /// <summary>On the leaderboard, from 1 on; -1 when it isn't known.</summary>
    private static int OwnPosition(GameManager? match)
    {
        var own = GameManager.s_Tanks.Find(static tank => tank is { m_PlayerIdentity.IsLocalPlayer: true });
        foreach (var row in match?.lastLeaderboard ?? [])
        {
            // Rows are matched by network id, so the result is the row's own position value, not
            // its index in the list.
            if (row.NetId == own?.m_PlayerIdentity!.NetId)
                return row.position;
        }
        return -1;
    }
}
