using Ironvale.MasterServer.Core;
using Ironvale.MasterServer.Modules.Spawners;

namespace Ironvale.Online.Spawning;

/// <summary>
/// The game's spawner, which starts game servers on its machine. It registers again whenever the connection to the master server
/// is restored. If the master server refuses it, the program ends, so that the operator and the service manager notice.
/// </summary>
public sealed class KvSpawnerBehaviour : SpawnerBehaviour
{
    /// <summary>The property of a spawner on a rented machine with the name under which the machine was rented.</summary>
    public const string k_RentedAs = "rentedAs";

    // The script that rents a machine sets this environment variable there.
    private const string k_RentedVariable = "IRONVALE_RENTED_AS";

    /// <summary>
    /// Ends the program if the operator has left this machine's address empty, because no player would reach a game here.
    /// </summary>
    protected override void OnFirstFrame()
    {
        if (Svm.Args.MachineIp is "")
        {
            GameLoop.Quit(
                $"{Svm.Args.Names.MachineIp} is empty. Fill in the address at which players reach this machine's games; "
                    + "a service has it from OWN_ADDRESS in /etc/ironvale.env.",
                1);
            return;
        }
        base.OnFirstFrame();
    }

    protected override SpawnerOptions GetSpawnerOptions()
    {
        var options = base.GetSpawnerOptions();
        if (Environment.GetEnvironmentVariable(k_RentedVariable) is { Length: > 0 } name)
            (options.Properties ??= [])[k_RentedAs] = name;
        return options;
    }

    protected override void OnRefused() => GameLoop.Quit(
        "the master doesn't take this spawner. Give both the same IRONVALE_SERVER_KEY; without a key the master takes only "
            + "spawners of its own machine.",
        1);
}
