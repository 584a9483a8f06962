using Ironvale.Match;

namespace Ironvale.Services;

/// <summary>Events of matches and levels.</summary>
public static partial class AnalyticsManager
{
    public static void AnalyticsLogMultiPlayer(string action, string label = "") =>
        AnalyticsLogEvent("Multiplayer", action, label);

    public static void MultiplayerGameStarted(
        string mapId, string modeId, int numberOfPlayers, string matchmaker, string clientMode, bool gameInProgess,
        int maxPlayers, Guid matchID) =>
        LogCustomEvent(
            "MultiplayerGameStarted",
            [
                .. GetBaseGameEventData(mapId, modeId, numberOfPlayers),
                ("matchmaker", matchmaker),
                ("clientMode", clientMode),
                ("gameInProgess", gameInProgess),
                ("maxPlayers", maxPlayers),
                .. IdOf(matchID),
            ]);

    /// <param name="mapId">The map.</param>
    /// <param name="modeId">The mode.</param>
    /// <param name="numberOfPlayers">The number of players; bots don't count.</param>
    /// <param name="timeInSeconds">How long the match took.</param>
    /// <param name="matchID">The match's id. An empty one is left out of the event.</param>
    /// <param name="winningTankId">The winner's vehicle; empty when there is no winner.</param>
    public static void MultiplayerGameCompleted(
        string mapId, string modeId, int numberOfPlayers, uint timeInSeconds, Guid matchID, string winningTankId) =>
            LogCustomEvent(
            "MultiplayerGameCompleted",
            [
                .. GetBaseGameEventData(mapId, modeId, numberOfPlayers),
                ("timeInSeconds", timeInSeconds),
                .. IdOf(matchID),
                ("winningTankId", winningTankId),
            ]);

    /// <param name="mapId">The map.</param>
    /// <param name="modeId">The mode.</param>
    /// <param name="numberOfPlayers">The number of players; bots don't count.</param>
    /// <param name="timeInSeconds">How long the match had lasted when the player left.</param>
    /// <param name="matchID">The match's id. An empty one is left out of the event.</param>
    /// <param name="playerPosition">The player's place on the leaderboard, from 1 on, or -1 if unknown.</param>
    /// <param name="vehicleID">The player's vehicle.</param>
    public static void MultiplayerGamePlayerBailed(
        string mapId, string modeId, int numberOfPlayers, uint timeInSeconds, Guid matchID, int playerPosition,
        string vehicleID) => LogCustomEvent(
        "MultiplayerGamePlayerBailed",
        [
            .. GetBaseGameEventData(mapId, modeId, numberOfPlayers),
            ("timeInSeconds", timeInSeconds),
            .. IdOf(matchID),
            ("playerPosition", playerPosition),
            ("vehicleID", vehicleID),
        ]);

    public static void MultiplayerGameConnectionErro(
        string mapId, string modeId, int numberOfPlayers, string error, uint timeInSeconds, Guid matchID) => LogCustomEvent(
        "MultiplayerConnectionErro",
        [
            .. GetBaseGameEventData(mapId, modeId, numberOfPlayers),
            ("logMsg", error),
            ("timeInSeconds", timeInSeconds),
            .. IdOf(matchID),
        ]);

    public static void MultiplayerTankKilled(
        string mapId, string modeId, string killedTankId, string killerTankId, string weaponId) => LogCustomEvent(
        "MultiplayerTankKilled",
        ("mapId", mapId),
        ("modeId", modeId),
        ("killedTankId", killedTankId),
        ("killerTankId", killerTankId),
        ("weaponId", weaponId));

    public static void MultiplayerSuicide(string mapId, string modeId, string vehicleID, string weaponId) => LogCustomEvent(
        "MultiplayerSuicide",
        ("mapId", mapId),
        ("modeId", modeId),
        ("vehicleID", vehicleID),
        ("weaponId", weaponId));

    public static void SinglePlayerSuicide(string mapId, string weaponId) =>
        LogCustomEvent("SinglePlayerSuicide", ("mapId", mapId), ("weaponId", weaponId));

    public static void PlayerUsedTankInGame(string tankId) =>
        LogCustomEvent(
            "PlayerUsedTankInGame", ("tankId", tankId), ("isSinglePlayer", GameSettings.Instance?.isSinglePlayer == true));

    public static void PlayerUsedDecorationInGame(string decorationId) => LogCustomEvent(
        "PlayerUsedDecorationInGame",
        ("decorationId", decorationId),
        ("isSinglePlayer", GameSettings.Instance?.isSinglePlayer == true));

    /// <param name="name">The map's id.</param>
    /// <param name="index">The level's place in the campaign.</param>
    /// <param name="vehicleID">The player's vehicle.</param>
    public static void LevelStart(string name, int index, string vehicleID) =>
        SendToEngine("level_start", ("level_name", name), ("level_index", index), ("vehicleID", vehicleID));

    public static void LevelComplete(string name, int index, uint score, uint seconds) =>
        EndLevel("level_complete", name, index, score, seconds);

    public static void LevelFail(string name, int index, uint score, uint seconds) =>
        EndLevel("level_fail", name, index, score, seconds);

    public static void LevelQuit(string name, int index, uint score, uint seconds) =>
        EndLevel("level_quit", name, index, score, seconds);

    /// <summary>The player has reached another rank, whose name and number are given.</summary>
    public static void LevelUp(string name, int index, uint score) =>
        SendToEngine("level_up", ("level_name", name), ("level_index", index), ("score", score));

    private static void EndLevel(string eventName, string name, int index, uint score, uint seconds) => SendToEngine(
        eventName, ("level_name", name), ("level_index", index), ("score", score), ("timeInSeconds", seconds));

    private static (string, object?)[] GetBaseGameEventData(string mapId, string modeId, int numberOfPlayers) =>
        [("mapId", mapId), ("modeId", modeId), ("numberOfPlayers", numberOfPlayers)];

    private static (string, object?)[] IdOf(Guid matchID) => matchID == Guid.Empty ? [] : [("matchID", matchID.ToString())];
}
