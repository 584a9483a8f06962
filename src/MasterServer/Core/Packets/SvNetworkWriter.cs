using Ironvale.Engine.Multiplayer;

namespace Ironvale.MasterServer.Core.Packets;

/// <summary>
/// Writes data for a message to or from the master server, in the binary format that game servers and players use during a match.
/// </summary>
public sealed class SvNetworkWriter : NetWriter;
