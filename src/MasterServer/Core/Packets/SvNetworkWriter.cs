using Ironvale.Engine.Multiplayer;

namespace Ironvale.MasterServer.Core.Packets;

/// <summary>Writes data in the format of the match network to messages of the master.</summary>
public sealed class SvNetworkWriter : NetWriter;
