using Ironvale.MasterServer.Core;
using Ironvale.MasterServer.Core.Logging;
using Ironvale.MasterServer.Modules.Games;
using Ironvale.Match;
using Ironvale.Services;
using Ironvale.UI.Framework;

namespace Ironvale.Online;

/// <summary>
/// Knows whether the player still wants to get into a game, because the master server's answer may arrive after the player has
/// given up.
/// </summary>
public sealed partial class LobbyManager
{
    // The player's present attempt to get into a game; null if there is none.
    private Attempt? m_attempt;

    /// <summary>Begins an attempt, which replaces any other.</summary>
    private T Begin<T>(T attempt) where T : Attempt
    {
        m_attempt = attempt;
        return attempt;
    }

    /// <summary>Begins an attempt and shows a message box with which the player can cancel it.</summary>
    /// <param name="onCancel">Called when the player cancels.</param>
    /// <param name="onRefused">Called with the reason if the player can't get into the game.</param>
    private Attempt BeginWithBox(Action? onCancel, Action<string> onRefused)
    {
        // Leaving the game also ends the attempt.
        WindowsManager.Instance?.DisplayIsConnecting(onStopGame, onCancel);
        return Begin(new Attempt(onRefused));
    }

    /// <summary>Ends an attempt. Returns false if it had ended before, for example because the player cancelled.</summary>
    private bool End(Attempt attempt)
    {
        if (m_attempt != attempt)
            return false;
        m_attempt = null;
        return true;
    }

    /// <summary>
    /// Ends the attempt when the connection to the master server is lost. The server then forgets searching players and won't
    /// answer those who wait for a lobby. Players who are in a lobby leave it instead.
    /// </summary>
    private void StopWaitingForMaster()
    {
        if (m_JoinedLobby is null && m_attempt is { } attempt and not WayToHost && End(attempt))
            attempt.OnRefused(Strings.ConnectionFailure);
    }

    /// <summary>
    /// Handles the master server's answer to a player who wants to enter a game. Loads the map, which connects to the game server
    /// when it is loaded, and posts whether the game starts. Returns whether it does.
    /// </summary>
    /// <param name="attempt">The player's attempt. Nothing happens if it has ended.</param>
    /// <param name="access">The access to the game server; null if it was refused.</param>
    /// <param name="matchmaker">The name of the matchmaker that has found the game.</param>
    /// <param name="error">The reason for the refusal.</param>
    private bool EnterGame(Attempt attempt, RoomAccessPacket? access, string matchmaker, string? error)
    {
        if (!End(attempt))
            return false;
        WindowsManager.Instance?.CloseMessage(false);
        if (error is null)
            LoadMap(access!.SceneName);
        else
            Logs.Error($"Failed: {error}");
        TimeEventManager.PostNotification(
            GameConsts.k_EVENT_START_GAME, new ResultStartGame(error is null, matchmaker, error ?? ""));
        if (error is not null)
            attempt.OnRefused(error);
        return error is null;
    }

    private static void LoadMap(string scene)
    {
        // On a host's device the map is already loaded.
        if (Scenes.ActiveName == scene)
            return;
        var settings = GameSettings.Instance!;
        // Players who wanted any map learn only now which one it is.
        if (settings.map?.sceneName != scene)
            settings.SetupMultiPlayer(scene, settings.currentMatchGame);
        settings.isOnline = true;
        AnalyticsManager.ScreenVisitGameScreen($"MultiPlayer - {scene}");
        Scenes.Load(scene);
    }

    /// <summary>One attempt to get into a game, while the player waits for the master server.</summary>
    private class Attempt(Action<string> onRefused)
    {
        /// <summary>Tells the player the reason why there is no way into the game.</summary>
        public Action<string> OnRefused { get; } = onRefused;
    }

    /// <summary>
    /// The way to the master server of a game on the local network, which this device may run itself. It begins with leaving the
    /// present master server, so a lost connection doesn't end it.
    /// </summary>
    private sealed class WayToHost() : Attempt(static _ => { });

    /// <summary>The search for a quick match.</summary>
    private sealed class Search(bool hasBox, Action<string> onRefused) : Attempt(onRefused)
    {
        /// <summary>Whether a message box shows the search, instead of a panel.</summary>
        public bool HasBox { get; } = hasBox;
    }
}
