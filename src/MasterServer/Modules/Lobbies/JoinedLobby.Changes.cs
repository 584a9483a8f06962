/*
 * Binds a handler to each op code about the joined lobby, when the constructor calls ListenTo. The
 * handlers write the news into Data, partly through Properties, Members and Teams, which are views
 * of it, and then call the listener if there is one. News about members or teams that Data doesn't
 * contain is dropped without a notification. Once HandleLeftLobby has set HasLeft, the condition
 * shared by the handlers' terms no longer holds.
 */
namespace Ironvale.MasterServer.Modules.Lobbies;

/// <summary>
/// Handles the master server's messages about the lobby. The lobby's data is updated before the listener is notified.
/// </summary>
public sealed partial class JoinedLobby
{
    // The most bytes of a change, and of each text in it.
    private const int LongestChange = 10_000;
    private const int LongestText = 4000;

    private void ListenTo(IClientSocket connection)
    {
        var number = MessageTerms.Number(Sender.PresentMaster(connection)) with { While = () => !HasLeft };
        // The terms build on each other, so sender and While condition carry over: number is for
        // bare integers, text for one string of up to 4000 bytes, and packet for several such
        // strings within 10,000 bytes.
        var text = number with { LongestBody = LongestText, LongestText = LongestText };
        var packet = text with { LongestBody = LongestChange };
        connection.SetHandler(SvmOpCodes.LobbyMemberPropertyChanged, packet, HandleMemberPropertyChanged);
        connection.SetHandler(SvmOpCodes.LeftLobby, number, HandleLeftLobby);
        // Chat isn't kept in Data. Without a listener, the call is skipped along with its
        // argument, so the message isn't even deserialised.
        connection.SetHandler(SvmOpCodes.LobbyChatMessage, packet, message =>
            Listener?.OnChatMessageReceived(message.Deserialize(new LobbyChatPacket())));
        connection.SetHandler(SvmOpCodes.LobbyMemberJoined, packet, HandleMemberJoined);
        connection.SetHandler(SvmOpCodes.LobbyMemberLeft, text, HandleMemberLeft);
        connection.SetHandler(SvmOpCodes.LobbyMasterChange, text, message =>
        {
            Data.GameMaster = message.AsString();
            Listener?.OnMasterChanged(Data.GameMaster);
        });
        connection.SetHandler(SvmOpCodes.LobbyStateChange, number, message =>
        {
            Data.LobbyState = (LobbyState)message.AsInt();
            Listener?.OnLobbyStateChange(Data.LobbyState);
        });
        connection.SetHandler(SvmOpCodes.LobbyStatusTextChange, text, message =>
        {
            Data.StatusText = message.AsString();
            Listener?.OnLobbyStatusTextChanged(Data.StatusText);
        });
        connection.SetHandler(SvmOpCodes.LobbyMemberChangedTeam, packet, HandleTeamChange);
        connection.SetHandler(SvmOpCodes.LobbyMemberReadyStatusChange, packet, HandleReadyStatusChange);
        connection.SetHandler(SvmOpCodes.LobbyPropertyChanged, packet, message =>
        {
            var change = message.Deserialize(new StringPairPacket());
            // Adds the key if it is new, and otherwise overwrites its value.
            Properties[change.A] = change.B;
            Listener?.OnLobbyPropertyChanged(change.A, change.B);
        });
    }

    private void HandleMemberPropertyChanged(IIncommingMessage message)
    {
        var change = message.Deserialize(new LobbyMemberPropChangePacket());
        // A change meant for another lobby, or for somebody who isn't in Members, must not touch
        // this lobby's data.
        if (change.LobbyId != Id || !Members.TryGetValue(change.Username, out var member))
            return;
        member.Properties[change.Property] = change.Value;
        Listener?.OnMemberPropertyChanged(member, change.Property, change.Value);
    }

    private void HandleLeftLobby(IIncommingMessage message)
    {
        // The message carries a lobby id, so a late one about a lobby left earlier doesn't end
        // this one.
        if (message.AsInt() != Id)
            return;
        // Set before the call, so that the listener already sees HasLeft as true.
        HasLeft = true;
        Listener?.OnLobbyLeft();
    }

    private void HandleMemberJoined(IIncommingMessage message)
    {
        var member = message.Deserialize(new LobbyMemberData());
        // Assigning by username replaces an entry that is already there, where Add would throw.
        Members[member.Username] = member;
        Listener?.OnMemberJoined(member);
    }

    private void HandleMemberLeft(IIncommingMessage message)
    {
        if (Members.Remove(message.AsString(), out var member))
            Listener?.OnMemberLeft(member);
    }

    private void HandleTeamChange(IIncommingMessage message)
    {
        var change = message.Deserialize(new StringPairPacket());
        // A is the username and B the team's name. Both are looked up before anything changes, so
        // a member never gets a team that is missing from Teams.
        if (!Members.TryGetValue(change.A, out var member) || !Teams.TryGetValue(change.B, out var team))
            return;
        member.Team = team.Name;
        Listener?.OnMemberTeamChanged(member, team);
    }

    private void HandleReadyStatusChange(IIncommingMessage message)
    {
        var change = message.Deserialize(new StringPairPacket());
        // A is the username and B a boolean as text: "True" and "true" both parse, while "1"
        // doesn't and leaves the member unchanged.
        if (!Members.TryGetValue(change.A, out var member) || !bool.TryParse(change.B, out var isReady))
            return;
        member.IsReady = isReady;
        Listener?.OnMemberReadyStatusChanged(member, isReady);
    }
}
