using Ironvale.Net;

namespace Ironvale.Tests.Net;

/// <summary>Notes when its object starts on the network, and when it is reset after leaving it.</summary>
internal sealed class Witness : KvoNetworkBehaviour
{
    public List<string> Notes { get; } = [];

    public override void resetInstance() => Notes.Add("reset");

    protected override void OnStartClientOrServer() => Notes.Add(isServer ? "start on server" : "start");
}
