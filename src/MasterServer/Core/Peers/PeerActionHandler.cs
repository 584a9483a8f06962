namespace Ironvale.MasterServer.Core.Peers;

public delegate void PeerActionHandler(IPeer peer);
