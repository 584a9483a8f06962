using Ironvale.Engine.Multiplayer;

namespace Ironvale.MasterServer.Core.Packets;

/// <summary>
/// Reads the data of a message to or from the master server, if it has the binary format that game servers and players use during
/// a match.
/// </summary>
public sealed class SvNetworkReader(byte[] bytes) : NetReader(bytes);
