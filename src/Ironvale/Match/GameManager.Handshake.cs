using Ironvale.Engine.Multiplayer;
using Ironvale.MasterServer.Core;
using Ironvale.MasterServer.Modules.Profiles;
using Ironvale.Net;
using Ironvale.Online.Matchmaking;
using Ironvale.UI.Framework;

namespace Ironvale.Match;

/// <summary>A match begins when the clients of all its players have told that they are ready.</summary>
public sealed partial class GameManager
{
    private static readonly List<int> s_listClientsReady = [];

    /// <summary>Whether the server has given a player of this device a tank.</summary>
    private static bool HasTank => NetClient.Connection is { } connection
        && connection.Players.Any(static player => player.Object.Object.Get<PlayerIdentity>() is not null);

    /// <summary>On a client: tells the server that this peer is ready for the match, or for its next start.</summary>
    public static void SendGameManagerReady() => NetClient.ReadyConnection?.Send(KVOMsgType.MsgReadyManager);

    /// <summary>On a client: asks for a tank for another player at this device.</summary>
    /// <param name="playerControllerId">The player's number here, from 0.</param>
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

    [HandlesMessage(KVOMsgType.MsgReadyManager)]
    private static void OnGameManagerReadyMessage(NetMessage message)
    {
        if (!s_listClientsReady.Contains(message.Connection.Id))
            s_listClientsReady.Add(message.Connection.Id);
    }

    private static void ClearManagensReady() => s_listClientsReady.Clear();

    /// <summary>
    /// Whether the match can begin. One that isn't full gives others some seconds to come, and then needs those it expects.
    /// </summary>
    private static bool AllManagensReady()
    {
        var players = NetServer.Connections.Where(GameNetworkManager.IsAdmitted).ToList();
        if (GameSettings.Instance is { isMultiplayer: true, currentMatchGame: var match })
        {
            if (CanOthersJoin && Scenes.TimeSinceLoad < GameConsts.k_MinTimeWaitPlayes && players.Count < match.MaxSize)
                return false;
            if (players.Count == 0 || players.Count < match.CurrentSize)
                return false;
        }
        return players.TrueForAll(static player => s_listClientsReady.Contains(player.Id));
    }

    private IEnumerator<Wait?> TellWhenReady()
    {
        while (NetClient.ReadyConnection is null || !AllTanksInit())
            yield return null;
        SendGameManagerReady();
    }

    /// <summary>A player who came without a vehicle chooses one now; the round is joined either way.</summary>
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
        // A lost connection to the master takes the answer with it.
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
        // When the master hasn't answered, the server may know his vehicle all the same.
        if (!HasTank)
            WindowsManager.Instance?.ChangeToNetworkLobbyPlayerPanel(savesInHistory: false, isGoingBack: false);
    }
}
