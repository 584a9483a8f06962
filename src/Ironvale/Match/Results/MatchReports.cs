using Ironvale.Profile;
using Ironvale.Services;

namespace Ironvale.Match;

/// <summary>Sends statistics about this device's matches.</summary>
public static class MatchReports
{
    /// <param name="matchmaker">
    /// The name of the matchmaker that has found the match; empty for a match on this device alone.
    /// </param>
    /// <param name="vehicleID">The vehicle with which the player joins. The player may have selected another one since.</param>
    public static void ReportStart(string matchmaker, string? vehicleID)
    {
        if (GameSettings.Instance is not { isMultiplayer: true, currentMatchGame: var match } settings)
            return;
        AnalyticsManager.MultiplayerGameStarted(
            settings.map?.itemId ?? "", settings.mode?.Id ?? "", match.CurrentSize, matchmaker, "Client",
            GameManager.Instance is { iniRoundPlaying: true }, match.MaxSize, match.MatchID);
        ReportInventory(vehicleID);
    }

    /// <summary>Reports a vehicle of the player, with the equipment that is selected for it.</summary>
    /// <param name="vehicleID">The vehicle; null for the selected one.</param>
    public static void ReportInventory(string? vehicleID = null)
    {
        if (PlayerDataManager.Instance is not { } player)
            return;
        vehicleID ??= player.SelectedTank;
        var vehicle = player.GetUnlockedTank(vehicleID);
        AnalyticsManager.inventorySelect(
            vehicleID, vehicle.selectedDecal, vehicle.selectedSkin,
            player.GetSlotsInUse(vehicleID).Select(static item => item.itemName),
            player.GetBuffersInUse().Select(static booster => booster.ID));
    }

    /// <summary>Reports that this device has lost the connection to its match.</summary>
    public static void ReportAnalytiscDisconnection(string error)
    {
        if (GameSettings.Instance is { isMultiplayer: true, currentMatchGame: var match } settings)
        {
            AnalyticsManager.MultiplayerGameConnectionErro(
                settings.map?.itemId ?? "", settings.mode?.Id ?? "", match.CurrentSize, error,
                (uint)(GameManager.Instance?.matchTime ?? 0), match.MatchID);
        }
        else
        {
            AnalyticsManager.AnalyticsLog("Error.OnClientDisconnect", error);
        }
    }

    /// <summary>Reports a decided match.</summary>
    public static void eventGameRoundEnd(object? result)
    {
        if (result is ResultGameRound round && GameSettings.Instance is { isMultiplayer: true } settings)
        {
            AnalyticsManager.MultiplayerGameCompleted(
                settings.map?.itemId ?? "", settings.mode?.Id ?? "", round.numPlayes, round.matchTime,
                settings.currentMatchGame.MatchID, round.winner?.m_LandVehicle?.vehicleID ?? "");
        }
    }

    /// <summary>Reports that the player leaves a match or level early.</summary>
    public static void ReportAnalyticsQuitGame()
    {
        if (GameSettings.Instance is not { map: { } map } settings)
            return;
        var match = GameManager.Instance;
        var seconds = (uint)(match?.matchTime ?? 0);
        if (settings.isSinglePlayer)
            AnalyticsManager.LevelQuit(map.itemId, settings.mapIndex, PlayerDataManager.Instance?.roundScore ?? 0, seconds);
        else if (match?.rulesProcessor?.ReportQuit() != true
            && settings.isMultiplayer && match is not { state: GameState.TimedTransition, nextState: GameState.EndGame })
        {
            AnalyticsManager.MultiplayerGamePlayerBailed(
                map.itemId, settings.mode?.Id ?? "", settings.currentMatchGame.CurrentSize, seconds,
                settings.currentMatchGame.MatchID, OwnPosition(match), PlayerDataManager.Instance?.SelectedTank ?? "");
        }
    }

    /// <summary>Returns the own position on the leaderboard, from 1 on, or -1 if it isn't known.</summary>
    private static int OwnPosition(GameManager? match)
    {
        var own = GameManager.OwnTank;
        foreach (var row in match?.lastLeaderboard ?? [])
        {
            if (row.NetId == own?.m_PlayerIdentity!.NetId)
                return row.position;
        }
        return -1;
    }
}
