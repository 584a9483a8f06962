namespace Ironvale.MasterServer.Modules.Profiles;

/// <summary>Makes a new profile with the application's properties.</summary>
public delegate ObservableServerProfile ProfileFactory(string username, IPeer? clientPeer);
