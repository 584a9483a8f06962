using Ironvale.Engine.Multiplayer;
using Ironvale.MasterServer.Core;
using Ironvale.MasterServer.Modules.Profiles;
using Ironvale.Net;
using Ironvale.Online.Matchmaking;
using Ironvale.UI.Framework;

namespace Ironvale.Match;

/// <summary>
/// A match begins when the clients of all players have reported that they are ready, or when one of them has waited long enough
/// for the others. A player whose client wasn't ready in time joins the running match later.
/// </summary>
public sealed partial class GameManager
{
    // The longest time in seconds that a player who is ready waits for the others.
    private const float k_LongestWaitForOthers = 20;

    // The clients that are ready: the connection's id, and the game time of the message.
    private static readonly List<(int Connection, double Since)> s_listClientsReady = [];

    // The players whose clients weren't ready when the match began, by the connection's id.
    private readonly Dictionary<int, List<PlayerCard>> m_latePlayers = [];

    /// <summary>Whether the server has given a player of this device a tank.</summary>
    private static bool HasTank => NetClient.Connection is { } connection
        && connection.Players.Any(static player => player.Object.Object.Get<PlayerIdentity>() is not null);

    /// <summary>On a client: tells the server that this device is ready for the match or for its next round.</summary>
    public static void SendGameManagerReady() => NetClient.ReadyConnection?.Send(KVOMsgType.MsgReadyManager);

    /// <summary>On a client: asks for a tank for a player at this device.</summary>
    /// <param name="playerControllerId">The player's number on this device, from 0.</param>
    public void addLocalPlayerLanvex(short playerControllerId)
    {
        if (Only.OnClient())
            NetClient.WantPlayer(playerControllerId);
    }

    protected override void OnClientStart()
    {
        base.OnClientStart();
        StartRoutine(TellWhenReady());
        if (isServer)
            return;
        if (HasTank)
            syncronizeNewClientPlayer();
        else
            StartRoutine(CatchUpWithProfile());
    }

    [HandlesMessage(KVOMsgType.MsgReadyManager, NetSender.Member, 0)]
    private static void OnGameManagerReadyMessage(NetMessage message)
    {
        if (!IsReady(message.Connection))
            s_listClientsReady.Add((message.Connection.Id, Clock.GameTime));
        Instance?.LetLatePlayersIn(message.Connection);
    }

    private static void ClearManagensReady() => s_listClientsReady.Clear();

    private static bool IsReady(NetConnection client) => s_listClientsReady.Exists(ready => ready.Connection == client.Id);

    private static bool HasWaitedLong(NetConnection client) => s_listClientsReady.Exists(ready =>
        ready.Connection == client.Id && Clock.HasPassed(ready.Since, k_LongestWaitForOthers));

    /// <summary>
    /// Whether the match can begin. It begins at the latest when a player who is ready has waited for k_LongestWaitForOthers.
    /// Until then, a match that more players can join waits some seconds for them, and then for its expected number of players.
    /// </summary>
    private static bool AllManagensReady()
    {
        var players = NetServer.Connections.Where(GameNetworkManager.IsAdmitted).ToList();
        if (players.Exists(HasWaitedLong))
            return true;
        if (GameSettings.Instance is { isMultiplayer: true, currentMatchGame: var match })
        {
            if (CanOthersJoin && Scenes.TimeSinceLoad < GameConsts.k_MinTimeWaitPlayes && players.Count < match.MaxSize)
                return false;
            if (players.Count == 0 || players.Count < match.CurrentSize)
                return false;
            // Bots would take the places, and the chosen sides, of players whose data hasn't come from the master server yet.
            if (players.Exists(static player => player.Players.Count == 0))
                return false;
        }
        return players.TrueForAll(IsReady);
    }

    /// <summary>
    /// Removes the tanks of players whose clients aren't ready. Each player gets a new one once the client is ready.
    /// </summary>
    private void LeaveLatePlayersOut()
    {
        foreach (var client in NetServer.Connections.Where(static client => client.Players.Count > 0 && !IsReady(client)))
        {
            Log.Info($"The match begins without {client}, which isn't ready.");
            m_latePlayers[client.Id] = [.. client.Players.Select(static player =>
                player.Object.Object.Require<PlayerIdentity>().Card with { Controller = player.Id })];
            NetServer.DestroyPlayers(client);
        }
    }

    private void LetLatePlayersIn(NetConnection client)
    {
        if (!m_latePlayers.Remove(client.Id, out var players) || client.Players.Count > 0)
            return;
        foreach (var player in players)
            CreatePlayerTank(player.Controller, client, player, takesPart: state == GameState.Playing);
    }

    private IEnumerator<Wait?> TellWhenReady()
    {
        while (NetClient.ReadyConnection is null || !AllTanksInit())
            yield return null;
        SendGameManagerReady();
    }

    /// <summary>
    /// Waits for the master server's answer, and then joins the round if one is running. A player without a vehicle is asked to
    /// choose one.
    /// </summary>
    private IEnumerator<Wait?> CatchUpWithProfile()
    {
        var properties = new ObservableDictionary(PlayerProfiles.SelectedVehicleProperty);
        var start = Clock.GameTime;
        var isWaiting = true;
        var master = Svm.Connection.Peer;
        Svm.Client.Profiles.GetProfileValues([properties], (_, _) =>
        {
            isWaiting = false;
            if (string.IsNullOrEmpty(properties.GetValue(GameConsts.k_VehicleData_vehicleID)))
                OfferVehicles(m_StartDelay - (Clock.GameTime - start) - 0.4);
        });
        // If the connection to the master server is lost, no answer will come.
        while (isWaiting && master.IsConnected)
            yield return null;
        syncronizeNewClientPlayer();
    }

    private static void OfferVehicles(double inSeconds)
    {
        if (inSeconds > 0)
            KvQueueRunner.ExecuteAfterTime((float)inSeconds, OfferVehicles);
        else
            OfferVehicles();
    }

    private static void OfferVehicles()
    {
        // Only a player without a tank is asked. The match server may have given the player one although the master server has
        // named no vehicle.
        if (!HasTank)
            WindowsManager.Instance?.ChangeToNetworkLobbyPlayerPanel(savesInHistory: false, isGoingBack: false);
    }
}
