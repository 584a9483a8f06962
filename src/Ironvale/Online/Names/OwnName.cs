using Ironvale.MasterServer.Core;
using Ironvale.MasterServer.Core.Messages;
using Ironvale.MasterServer.Core.Packets;
using Ironvale.MasterServer.Core.Peers;
using Ironvale.Match;
using Ironvale.Players;
using Ironvale.UI.Framework;

namespace Ironvale.Online.Names;

/// <summary>
/// Lets this device's player use the name of the account in lobbies and games. Their connection isn't the one on which the player
/// is signed in, so the master server must be told that they belong together.
/// </summary>
public sealed class OwnName : Component
{
    private const float k_secondsToRead = 5;

    // The connection that was claimed last, and for whom.
    private (IPeer Connection, string User)? m_claimed;

    protected override void OnFirstFrame() =>
        Svm.Connection.SetHandler(NamesOpCodes.Renamed, new(Sender.DefaultMaster, 1000, 400), OnRenamed);

    protected override void OnFrame()
    {
        var now = FindClaim();
        if (now == m_claimed)
            return;
        m_claimed = now;
        if (now is { } claim)
            Send(claim.Connection);
    }

    /// <summary>Returns the connection to claim; null if no player is signed in, or if it leads to a friend's device.</summary>
    private static (IPeer Connection, string User)? FindClaim() =>
        GamesService.User is { } user && PlayersLink.ToMaster is { IsConnected: true } && Svm.Connection.IsConnected
            && KvConnectionToMaster.Instance is { IsMasterDefaultConnecton: true }
            ? (Svm.Connection.Peer, user.Id)
            : null;

    private void Send(IPeer connection) => connection.SendMessage(SvmOpCodes.PeerGuidRequest, [], (status, id) =>
    {
        // Meanwhile the player may have gone over to a friend's device.
        if (status == ResponseStatus.Success && FindClaim()?.Connection == connection)
            PlayersLink.ToMaster!.Send(NamesOpCodes.Claim, id.AsBytes());
    });

    /// <summary>
    /// Shows the name that the master server has given to the player, whose own belongs to somebody else. The profile keeps the
    /// player's own name: the server gives the other one again whenever it is needed.
    /// </summary>
    private static void OnRenamed(IIncommingMessage message)
    {
        var names = message.Deserialize(new StringPairPacket());
        var (wanted, given) = (names.A, PlayerCard.CleanName(names.B));
        if (LobbyManager.Instance?.users.Values.FirstOrDefault(static member => member.isLocalPlayer) is { } own
            && own.playerName == wanted)
            own.playerName = given;
        WindowsManager.Toast(
            Strings.GetValue("Online.NameTaken", PlayerCard.CleanName(wanted), given), k_secondsToRead, ignoreRepeat: true);
    }
}
