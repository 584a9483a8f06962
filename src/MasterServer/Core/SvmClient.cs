/*
 * Gives one connection to the base class and to the object of each subject, so their requests
 * share it. The objects are made once, with the client; ChangeConnection in the base class swaps
 * only the client's own connection and handlers.
 */
using Ironvale.MasterServer.Modules.Chat;
using Ironvale.MasterServer.Modules.Games;
using Ironvale.MasterServer.Modules.Lobbies;
using Ironvale.MasterServer.Modules.Profiles;
using Ironvale.MasterServer.Modules.Spawners;

namespace Ironvale.MasterServer.Core;

/// <summary>The requests of players' clients, grouped by subject.</summary>
public sealed class SvmClient(IClientSocket connection) : SvmBaseClient(connection)
{
    public SvmRoomsClient Rooms { get; } = new(connection);

    public SvmSpawnersClient Spawners { get; } = new(connection);

    public SvmMatchmakerClient Matchmaker { get; } = new(connection);

    public SvmAuthClient Auth { get; } = new(connection);

    public SvmChatClient Chat { get; } = new(connection);

    public SvmLobbiesClient Lobbies { get; } = new(connection);

    public SvmProfilesClient Profiles { get; } = new(connection);
}
