using Ironvale.Engine.Multiplayer;

namespace Ironvale.Match;

/// <summary>Joins a match scene to the network, and gives players who come their tanks.</summary>
public sealed partial class GameNetworkManager : NetSession
{
    /// <summary>Whether this device hosts the match as soon as the scene stands.</summary>
    public bool m_autoStartHost { get; set; }
}
