/*
 * Answers the lobby requests of clients, which Initialize binds to these methods by op code. A
 * handler finds the lobby, either by an id in the message or through the sender's CurrentLobby,
 * lets the ILobby carry out the request, and turns the outcome into a response. Creating and
 * joining are separate steps: a client gets an id from HandleCreateLobby and sends it to
 * HandleJoinLobby. The lobbies, their factories and the record of who opened what are shared with
 * the rest of the module.
 */
namespace Ironvale.MasterServer.Modules.Lobbies;

public partial class LobbiesModule
{
    private const string NotInLobby = "You're not in a lobby";

    // The most lobbies without players that can have been created from one address. Each exists for a while, and makes the list of
    // games longer for everybody.
    private const int MostUnjoinedLobbies = 10;

    /// <summary>
    /// Checks everything that can be refused before it calls the factory, so a refused request
    /// neither uses up a lobby id nor leaves a lobby behind.
    /// </summary>
    protected virtual void HandleCreateLobby(IIncommingMessage message)
    {
        var creator = GetOrCreateLobbiesExtension(message.Peer);
        if (DontAllowCreatingIfJoined && creator.CurrentLobby is not null)
        {
            Refuse(message, Refusals.InLobbyBefore);
            return;
        }
        // Clients with the same address count as one opener. Without an address, the peer's id
        // stands in, so the limit then applies to each connection.
        var opener = message.Peer is BasePeer { Address.Length: > 0 } home ? home.Address : $"{message.Peer.Id}";
        // Counts the lobbies that are empty now, including those whose players have all left
        // again. With 10 of them the next request is refused, and one player joining any of them
        // makes room. A lobby without a recorded opener yields null here and counts for nobody.
        if (Lobbies.Values.Count(lobby => lobby.PlayerCount == 0 && _openers.GetValueOrDefault(lobby.Id) == opener)
            >= MostUnjoinedLobbies)
        {
            Refuse(message, "Join one of the lobbies you created first");
            return;
        }
        var properties = message.AsDictionary();
        if (!properties.TryGetValue(SvmDictKeys.LobbyFactoryId, out var factoryId))
        {
            Refuse(message, "Invalid request (undefined factory)");
            return;
        }
        if (!Factories.TryGetValue(factoryId, out var factory))
        {
            Refuse(message, "Unavailable lobby factory");
            return;
        }
        // The factory gets the whole dictionary, including the factory id, because the same
        // properties also hold the lobby's name and settings.
        var lobby = factory.CreateLobby(properties, message.Peer);
        // Fails if the id is already taken. The lobby registered under it stays, and so does its
        // opener.
        if (!AddLobby(lobby))
        {
            message.Respond("Lobby registration failed", ResponseStatus.Error);
            return;
        }
        // Recorded only after registration, because OnLobbyDestroyed, which removes the entry, is
        // subscribed in AddLobby. InTurn also groups the public list by this value.
        _openers[lobby.Id] = opener;
        Logger.Info($"Lobby created: {lobby.Id}");
        // Only the id is returned. This method doesn't make the creator a member.
        message.Respond(lobby.Id, ResponseStatus.Success);
    }

    protected virtual void HandleJoinLobby(IIncommingMessage message)
    {
        var user = GetOrCreateLobbiesExtension(message.Peer);
        // The order matters: AddPlayer changes the lobby, so it comes last, when the other
        // conditions have been met.
        if (user.CurrentLobby is not null)
            Refuse(message, Refusals.InLobby);
        else if (!Lobbies.TryGetValue(message.AsInt(), out var lobby))
            Refuse(message, Refusals.NoLobby);
        else if (JoinedLobbiesLimit < 1)
            Refuse(message, "You're not allowed");
        else if (!lobby.AddPlayer(user, out var error))
            Refuse(message, error ?? "Failed to add player to lobby");
        else
            message.Respond(lobby.GenerateLobbyData(user), ResponseStatus.Success);
    }

    protected virtual void HandleLeaveLobby(IIncommingMessage message)
    {
        // An unknown id still gets a success response, so leaving a lobby that has ended in the
        // meantime isn't an error for the client.
        if (Lobbies.TryGetValue(message.AsInt(), out var lobby))
            lobby.RemovePlayer(GetOrCreateLobbiesExtension(message.Peer));
        message.Respond(ResponseStatus.Success);
    }

    /// <summary>Sets several properties. If one is refused, those after it aren't set, and those before it stay.</summary>
    protected virtual void HandleSetLobbyProperties(IIncommingMessage message)
    {
        var data = message.Deserialize(new LobbyPropertiesSetPacket());
        if (!Lobbies.TryGetValue(data.LobbyId, out var lobby))
        {
            Refuse(message, Refusals.NoLobby);
            return;
        }
        var user = GetOrCreateLobbiesExtension(message.Peer);
        foreach (var (key, value) in data.Properties)
        {
            if (lobby.SetProperty(user, key, value))
                continue;
            Refuse(message, $"Failed to set the property: {key}");
            return;
        }
        message.Respond(ResponseStatus.Success);
    }

    protected virtual void HandleSetReadyStatus(IIncommingMessage message)
    {
        // FindMember returns null only after it has responded, and null doesn't match the pattern,
        // so this must return without a second response.
        if (FindMember(message) is not var (lobby, member))
            return;
        // A number above 0 means ready; 0 and negative numbers mean not ready.
        lobby.SetReadyState(member, message.AsInt() > 0);
        message.Respond(ResponseStatus.Success);
    }

    /// <summary>Changes the team in the lobby that the player has joined. The packet's lobby id is ignored.</summary>
    protected virtual void HandleJoinTeam(IIncommingMessage message)
    {
        if (FindMember(message) is not var (lobby, member))
            return;
        var team = message.Deserialize(new LobbyJoinTeamPacket()).TeamName;
        if (lobby.TryJoinTeam(team, member))
            message.Respond(ResponseStatus.Success);
        else
            Refuse(message, $"Failed to join a team: {team}");
    }

    protected virtual void HandleSendChatMessage(IIncommingMessage message)
    {
        var user = GetOrCreateLobbiesExtension(message.Peer);
        // Without a lobby or membership the message is dropped, and this method sends no response
        // in either case.
        if (user.CurrentLobby?.GetMember(user) is { } member)
            user.CurrentLobby.HandleChatMessage(member, message);
    }

    protected virtual void HandleStartGame(IIncommingMessage message)
    {
        var user = GetOrCreateLobbiesExtension(message.Peer);
        if (user.CurrentLobby is null)
            Refuse(message, NotInLobby);
        else if (user.CurrentLobby.StartGameManually(user))
            message.Respond(ResponseStatus.Success);
        else
            Refuse(message, "Failed starting the game");
    }

    protected virtual void HandleGetLobbyRoomAccess(IIncommingMessage message)
    {
        // The lobby responds to the message itself, so there is no response here on success.
        if (GetOrCreateLobbiesExtension(message.Peer).CurrentLobby is { } lobby)
            lobby.HandleGameAccessRequest(message);
        else
            Refuse(message, NotInLobby);
    }

    protected virtual void HandleGetLobbyMemberData(IIncommingMessage message)
    {
        // A is the lobby's id and B the peer id of the member asked about.
        var data = message.Deserialize(new IntPairPacket());
        if (!Lobbies.TryGetValue(data.A, out var lobby))
            Refuse(message, Refusals.NoLobbyInfo);
        else if (lobby.GetMemberByPeerId(data.B) is not { } member)
            Refuse(message, "Player is not in the lobby");
        else
            message.Respond(member.GenerateDataPacket(), ResponseStatus.Success);
    }

    protected virtual void HandleGetLobbyInfo(IIncommingMessage message)
    {
        // Uses the overload without a user, as the client asking need not be a member.
        if (Lobbies.TryGetValue(message.AsInt(), out var lobby))
            message.Respond(lobby.GenerateLobbyData(), ResponseStatus.Success);
        else
            Refuse(message, Refusals.NoLobbyInfo);
    }

    private static void Refuse(IIncommingMessage message, string reason) => message.Respond(reason, ResponseStatus.Failed);

    private void HandleSetMyProperties(IIncommingMessage message)
    {
        var user = GetOrCreateLobbiesExtension(message.Peer);
        if (user.CurrentLobby is not { } lobby || lobby.GetMember(user) is not { } member)
        {
            Refuse(message, Refusals.NoLobby);
            return;
        }
        // Stops at the first refused property. If the second of three is refused, the first stays
        // set, the third isn't tried, and the response names the second.
        foreach (var (key, value) in message.AsDictionary())
        {
            if (lobby.SetPlayerProperty(member, key, value))
                continue;
            Refuse(message, $"Failed to set property: {key}");
            return;
        }
        message.Respond(ResponseStatus.Success);
    }

    /// <summary>The sender's lobby and membership. If there is none, responds with an error and returns null.</summary>
    private (ILobby Lobby, LobbyMember Member)? FindMember(IIncommingMessage message)
    {
        var user = GetOrCreateLobbiesExtension(message.Peer);
        if (user.CurrentLobby is not { } lobby)
            Refuse(message, NotInLobby);
        else if (lobby.GetMember(user) is not { } member)
            Refuse(message, "Invalid request");
        else
            return (lobby, member);
        // Reached only from the two refusals above, so the request has been answered already.
        return null;
    }
}
