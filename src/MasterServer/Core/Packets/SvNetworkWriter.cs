using Ironvale.Engine.Multiplayer;

namespace Ironvale.MasterServer.Core.Packets;

/// <summary>Writes data for messages of the master in the binary format used between game servers and players.</summary>
public sealed class SvNetworkWriter : NetWriter;
