using Ironvale.MasterServer.Core.Servers;

namespace Ironvale.Online.Hosting;

/// <summary>Connects to the master server in this process as soon as it runs. A fixed name that nothing uses.</summary>
public sealed class SelfConnectionToMaster : ConnectionToMaster
{
    public override IEnumerator<Wait?> StartConnection()
    {
        while (!MasterServerBehaviour.IsMasterRunning)
            yield return null;
        ServerPort = MasterServerBehaviour.instance!.Port;
        var steps = base.StartConnection();
        while (steps.MoveNext())
            yield return steps.Current;
    }
}
