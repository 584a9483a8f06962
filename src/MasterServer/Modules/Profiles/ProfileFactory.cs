namespace Ironvale.MasterServer.Modules.Profiles;

/// <summary>Creates a player's profile, with the properties that the game keeps in it.</summary>
public delegate ObservableServerProfile ProfileFactory(string username, IPeer? clientPeer);
