/*
 * Keeps a team's members, limits and properties. AddMember and RemoveMember update Members and the
 * member's Team together. Callers ask CanAddPlayer first, and take the member out of an earlier
 * team themselves.
 */
namespace Ironvale.MasterServer.Modules.Lobbies;

public class LobbyTeam(string name)
{
    public string Name { get; } = name;

    public int MinPlayers { get; init; } = 1;

    public int MaxPlayers { get; init; } = 5;

    /// <summary>The members by username.</summary>
    public Dictionary<string, LobbyMember> Members { get; } = [];

    public Dictionary<string, string> Properties { get; } = [];

    public int PlayerCount => Members.Count;

    /// <summary>
    /// With a maximum of 5, a fifth member is accepted and a sixth is not.
    /// </summary>
    public virtual bool CanAddPlayer(LobbyMember member) => PlayerCount < MaxPlayers;

    /// <summary>Adds a member, even if the team is full. Returns false if the player already belongs to it.</summary>
    public bool AddMember(LobbyMember member)
    {
        if (!Members.TryAdd(member.Username, member))
            return false;
        member.Team = this;
        return true;
    }

    public void RemoveMember(LobbyMember member)
    {
        Members.Remove(member.Username);
        // If the member has meanwhile been added to another team, Team refers to that one and must
        // stay.
        if (member.Team == this)
            member.Team = null;
    }

    public void SetProperty(string key, string value) => Properties[key] = value;

    public LobbyTeamData GenerateData() =>
        new() { Name = Name, MinPlayers = MinPlayers, MaxPlayers = MaxPlayers, Properties = Properties };
}
