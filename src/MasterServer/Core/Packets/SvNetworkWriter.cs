using Ironvale.Engine.Multiplayer;

namespace Ironvale.MasterServer.Core.Packets;

/// <summary>Writes messages of the match network when they travel through the master.</summary>
public sealed class SvNetworkWriter : NetWriter;
