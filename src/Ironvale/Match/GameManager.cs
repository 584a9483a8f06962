using Ironvale.Net;

namespace Ironvale.Match;

/// <summary>
/// Runs a match. Each match scene has one, on every peer; the server's decides and the clients' follow.
/// </summary>
public sealed partial class GameManager : KvoNetworkBehaviour
{
    /// <summary>Null outside a match, and in its scene before the network starts.</summary>
    public static GameManager? Instance { get; private set; }
}
