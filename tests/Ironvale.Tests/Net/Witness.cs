using Ironvale.Net;

namespace Ironvale.Tests.Net;

/// <summary>Notes the calls that it gets while its object is on the network.</summary>
internal sealed class Witness : KvoNetworkBehaviour
{
    [NotAuthored]
    public List<string> Notes { get; } = [];

    public override void resetInstance() => Notes.Add("reset");

    protected override void OnStartClientOrServer() => Notes.Add(isServer ? "start on server" : "start");
}
