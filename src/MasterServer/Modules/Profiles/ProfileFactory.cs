namespace Ironvale.MasterServer.Modules.Profiles;

/// <summary>Creates a profile with the properties of the application.</summary>
public delegate ObservableServerProfile ProfileFactory(string username, IPeer? clientPeer);
