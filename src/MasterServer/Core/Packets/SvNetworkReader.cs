using Ironvale.Engine.Multiplayer;

namespace Ironvale.MasterServer.Core.Packets;

/// <summary>Reads messages of the match network that travelled through the master.</summary>
public sealed class SvNetworkReader(byte[] bytes) : NetReader(bytes);
