using Ironvale.Engine.Multiplayer;

namespace Ironvale.MasterServer.Core.Packets;

/// <summary>Reads data from messages of the master that is in the binary format used between game servers and players.</summary>
public sealed class SvNetworkReader(byte[] bytes) : NetReader(bytes);
