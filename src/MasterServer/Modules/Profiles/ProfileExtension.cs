namespace Ironvale.MasterServer.Modules.Profiles;

/// <summary>Attached to a player's connection when the player's profile has been loaded.</summary>
public sealed class ProfileExtension(ObservableServerProfile profile, IPeer peer)
{
    public string Username { get; } = profile.Username;

    public ObservableServerProfile Profile { get; } = profile;

    public IPeer Peer { get; } = peer;
}
