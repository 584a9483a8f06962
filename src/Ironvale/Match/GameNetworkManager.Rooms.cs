using System.Globalization;
using Ironvale.Engine.Multiplayer;
using Ironvale.MasterServer.Core;
using Ironvale.MasterServer.Modules.Games;
using Ironvale.MasterServer.Modules.Profiles;
using Ironvale.Net;
using Ironvale.Online;
using Ironvale.Online.Matchmaking;
using Ironvale.Online.Rooms;

namespace Ironvale.Match;

/// <summary>
/// Lets players into an online match on its server. A player whom the match's <see cref="KvLanvexGameRoom"/> has accepted gets
/// the vehicle that is selected in the player's profile on the master server. If the connection is lost, a bot drives the tank
/// for up to a minute, and a player who returns in that time gets it back.
/// </summary>
public sealed partial class GameNetworkManager
{
    // The ids of connections whose players' profiles are being requested from the master server.
    private readonly HashSet<int> m_beingAsked = [];

    // The routines that wait for lost players to come back, by the players' secret user ids.
    private readonly Dictionary<string, Routine> m_coRoutineWaitReconnection = [];

    /// <summary>On the server: whether a player who has lost the connection can still come back.</summary>
    internal bool IsPlayerExpected => m_coRoutineWaitReconnection.Count > 0;

    protected override bool Admits(NetConnection connection) =>
        m_GameRoom is null || IsAdmitted(connection) || m_GameRoom.getSvmPlayerByConnectionID(connection.Id) is not null;

    protected override void OnServerDisconnected(NetConnection connection)
    {
        if (connection.LastError == NetError.TimedOut && m_GameRoom?.getSvmPlayerByConnectionID(connection.Id) is { } player)
            serverWaitPlayerToReconnection(player);
        base.OnServerDisconnected(connection);
        m_GameRoom?.ClientDisconnected(connection);
    }

    /// <summary>Gives a player back the tank that a bot has driven meanwhile, or else a new one.</summary>
    private void TryCreatePlayerWithProfile(LanvexSvmPlayer player)
    {
        if (player.Connection.Players.Count > 0 || !m_beingAsked.Add(player.Connection.Id))
            return;
        forceEndConnectionIfExists(player);
        Log.Info($"OnPlayerJoined get Profiles {player.Username}");
        var profile = PlayerProfiles.CreateProfileInServer(player.Username);
        Svm.Server.Profiles.FillProfileValues(profile, (isSuccessful, error) =>
        {
            m_beingAsked.Remove(player.Connection.Id);
            if (!isSuccessful)
                Log.Error($"Failed to retrieve profile values: {error}");
            if (player.Connection.IsConnected)
                CreateOrGiveBack(player, profile.GetProperty<ObservableDictionary>(PlayerProfiles.SelectedVehicleProperty)!);
        });
    }

    private void CreateOrGiveBack(LanvexSvmPlayer player, ObservableDictionary profile)
    {
        if (GameManager.Instance is not { } match)
            return;
        short.TryParse(Read(GameConsts.k_PlayerControllerId), CultureInfo.InvariantCulture, out var controllerId);
        if (player.userID.Length > 0 && match.playerInWaintReconnection(player.userID))
        {
            Log.Info($"reconnect player   {player.Username}");
            if (m_coRoutineWaitReconnection.Remove(player.userID, out var wait))
                wait.Stop();
            match.ChangeControlBackToPlayer(controllerId, player);
            return;
        }
        // A player without a vehicle chooses one first, and gets the tank after that.
        if (Read(GameConsts.k_VehicleData_vehicleID).Length == 0)
            return;
        Log.Info($"add new player   {player.Username}");
        TryCreatePlayer(player.Connection, controllerId, PlayerCard.Needed.ToDictionary(static key => key, Read));

        string Read(string key) => profile.GetValue(key) ?? "";
    }

    /// <summary>
    /// Ends an older connection of the same player that hasn't timed out yet, so that the player gets the tank back.
    /// </summary>
    private void forceEndConnectionIfExists(LanvexSvmPlayer player)
    {
        if (player.userID.Length == 0)
            return;
        foreach (var old in m_GameRoom!.GetPlayers().Values.Where(other => other.userID == player.userID
            && other.Connection != player.Connection).ToArray())
        {
            Log.Warning($"Connection exists, old -> PeerId {old.PeerId} - connID {old.Connection.Id}, "
                + $"new -> PeerId {player.PeerId} - connID {player.Connection.Id}");
            serverWaitPlayerToReconnection(old);
            old.Connection.Disconnect();
        }
    }

    private void serverWaitPlayerToReconnection(LanvexSvmPlayer player)
    {
        if (GameManager.Instance is not { } match || player.userID.Length == 0 || player.Connection.Players.Count == 0)
            return;
        Log.Info($"serverWaitPlayerToReconnection , PeerId {player.PeerId} - connID {player.Connection.Id}");
        foreach (var controller in player.Connection.Players.ToArray())
            match.ChangePlayerToBot(controller.Object.Object, player);
        if (m_coRoutineWaitReconnection.Remove(player.userID, out var earlier))
            earlier.Stop();
        m_coRoutineWaitReconnection[player.userID] = StartRoutine(
            CoroutineUtil.CoExecuteAction(Wait.Seconds(GameConsts.k_waintReconnectionTimout), () =>
                checkServerWaitReconnection(player.userID)));
    }

    private void checkServerWaitReconnection(string userId)
    {
        m_coRoutineWaitReconnection.Remove(userId);
        GameManager.Instance?.removePlayerWaintReconnection(userId);
    }

    private void OnPlayerJoined(LanvexSvmPlayer player)
    {
        ChangeCurrentSize(1);
        TryCreatePlayerWithProfile(player);
    }

    private void OnPlayerLeft(LanvexSvmPlayer player) => ChangeCurrentSize(-1);

    /// <summary>Updates the match's number of players, unless a lobby counts them.</summary>
    private void ChangeCurrentSize(int change)
    {
        if (m_GameRoom!.type == GameInfoType.Room && GameSettings.Instance is { } settings)
            settings.updateCurrentSize(settings.currentMatchGame.CurrentSize + change);
    }
}
