namespace Ironvale.MasterServer.Modules.Profiles;

/// <summary>Hangs on a player's connection to the master once his profile is loaded.</summary>
public sealed class ProfileExtension(ObservableServerProfile profile, IPeer peer)
{
    public string Username { get; } = profile.Username;

    public ObservableServerProfile Profile { get; } = profile;

    public IPeer Peer { get; } = peer;
}
