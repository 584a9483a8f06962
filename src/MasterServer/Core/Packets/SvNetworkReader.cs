using Ironvale.Engine.Multiplayer;

namespace Ironvale.MasterServer.Core.Packets;

/// <summary>Reads data in the format of the match network from messages of the master.</summary>
public sealed class SvNetworkReader(byte[] bytes) : NetReader(bytes);
