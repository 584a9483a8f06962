using Ironvale.Net;

namespace Ironvale.Tests.Net;

/// <summary>Notes what it is told about its object's time on the network.</summary>
internal sealed class Witness : KvoNetworkBehaviour
{
    [NotAuthored]
    public List<string> Notes { get; } = [];

    public override void resetInstance() => Notes.Add("reset");

    protected override void OnStartClientOrServer() => Notes.Add(isServer ? "start on server" : "start");
}
