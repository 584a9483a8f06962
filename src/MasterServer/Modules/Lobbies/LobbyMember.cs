/*
 * Keeps a player's ready flag, properties and team within a lobby, and turns them into the packet
 * for clients.
 */
namespace Ironvale.MasterServer.Modules.Lobbies;

/// <summary>A player in a lobby.</summary>
public class LobbyMember(string username, LobbyUserExtension extension)
{
    public string Username { get; } = username;

    public LobbyUserExtension Extension { get; } = extension;

    public Dictionary<string, string> Properties { get; } = [];

    public bool IsReady { get; set; }

    /// <summary>
    /// LobbyTeam sets this together with its Members; setting it alone leaves the two out of step.
    /// </summary>
    public virtual LobbyTeam? Team { get; set; }

    public void SetProperty(string key, string value) => Properties[key] = value;

    public string? GetProperty(string key) => Properties.GetValueOrDefault(key);

    /// <summary>
    /// The packet refers to the same Properties dictionary, not to a copy.
    /// </summary>
    public virtual LobbyMemberData GenerateDataPacket() => new()
    {
        Username = Username,
        IsReady = IsReady,
        Properties = Properties,
        Team = Team?.Name ?? "",
    };
}
