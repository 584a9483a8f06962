using Ironvale.Engine.Multiplayer;

namespace Ironvale.Net;

/// <summary>The round-trip time to the match's server, for an overlay that shows measured values.</summary>
public sealed class ValueProviderRTT
{
    /// <summary>Milliseconds; 0 without a connection.</summary>
    public float Value => NetClient.IsConnected ? NetClient.Connection!.RoundTripTime : 0;
}
