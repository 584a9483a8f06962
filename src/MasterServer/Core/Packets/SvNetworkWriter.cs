using Ironvale.Engine.Multiplayer;

namespace Ironvale.MasterServer.Core.Packets;

/// <summary>Writes messages to and from the master server.</summary>
public sealed class SvNetworkWriter : NetWriter;
