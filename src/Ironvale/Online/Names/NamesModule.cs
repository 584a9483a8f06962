using Ironvale.MasterServer.Core.Messages;
using Ironvale.MasterServer.Core.Packets;
using Ironvale.MasterServer.Core.Peers;
using Ironvale.MasterServer.Core.Servers;
using Ironvale.MasterServer.Modules.Lobbies;
using Ironvale.Match;
using Ironvale.Online.Matchmaking;
using Ironvale.Players;
using Ironvale.Profile;

namespace Ironvale.Online.Names;

/// <summary>
/// A part of the master server. It sees to it that nobody plays under the name of another player's account. Whoever tries it gets
/// the name with a number, because a refusal would keep players out of matches.
/// </summary>
public sealed class NamesModule : ServerModuleBehaviour
{
    private PlayersModule m_players = null!;

    public override void Initialize(IServer server)
    {
        m_players = server.GetModule<PlayersModule>()!;
        server.SetHandler(NamesOpCodes.Claim, new(new Sender(peer => m_players.UserOf(peer) is not null), 16, 0), HandleClaim);
        // These are all messages with which players tell their names. Lobbies show the first one, game servers read the second.
        server.Intercept(SvmOpCodes.SetMyLobbyProperties, CheckName);
        server.Intercept(CustomOpCodes.ProfileSetMyClientData, CheckName);
    }

    protected override void OnCreated()
    {
        AddDependency<PlayersModule>();
        AddDependency<LobbiesModule>();
        AddDependency<PlayerProfiles>();
    }

    /// <summary>
    /// Notes who uses a connection for lobbies and games. Its id is secret, so nobody can claim the connection of another device.
    /// </summary>
    private void HandleClaim(IIncommingMessage message)
    {
        var id = message.AsBytes();
        if (m_players.UserOf(message.Peer) is { } user && id.Length == 16 && Server!.GetPeer(new Guid(id)) is { } peer)
            peer.AddExtension(user);
    }

    private void CheckName(IIncommingMessage message, IncommingMessageHandler next)
    {
        var properties = message.AsDictionary();
        if (!properties.TryGetValue(GameConsts.k_playerName, out var wanted))
        {
            next(message);
            return;
        }
        var owner = message.Peer.GetExtension<GamesUser>()?.Id;
        message.Work(() => FindFree(wanted, owner), name =>
        {
            if (name != wanted)
                message.Peer.SendMessage(NamesOpCodes.Renamed, new StringPairPacket { A = wanted, B = name });
            properties[GameConsts.k_playerName] = name;
            next(new IncommingMessage(message.OpCode, properties.ToBytes(), message.Peer)
            {
                AckResponseId = message.AckResponseId,
            });
        });
    }

    /// <summary>Returns the name, with a number if it belongs to another account. Runs on a worker thread.</summary>
    private string FindFree(string wanted, string? owner)
    {
        if (IsDefault(wanted))
            return wanted;
        // Other players' devices show a name without everything that could change their screens.
        var shown = PlayerCard.CleanName(wanted);
        if (IsFree(wanted, owner) && IsFree(shown, owner))
            return wanted;
        var number = 2;
        while (!IsFree(PlayerNames.Number(shown, number), owner))
            number++;
        return PlayerNames.Number(shown, number);
    }

    private bool IsFree(string name, string? owner) => new[] { name, PlayerNames.WithoutBlanks(name) }.Distinct()
        .All(text => m_players.Find(text) is not { } other || other.Id == owner);

    /// <summary>Whether it is a name such as "Player 2", which all players have who haven't chosen one.</summary>
    private static bool IsDefault(string name) => name.StartsWith(DataStoreItem.defaultName, StringComparison.Ordinal)
        && name[DataStoreItem.defaultName.Length..].All(static letter => letter == ' ' || char.IsAsciiDigit(letter));
}
