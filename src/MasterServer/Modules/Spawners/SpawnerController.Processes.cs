using System.Globalization;
using System.Text;

namespace Ironvale.MasterServer.Modules.Spawners;

/// <summary>
/// The default way in which a spawner starts and ends game servers, each of which is a process. They are started and watched on
/// worker threads; messages to the master server are sent on the main thread.
/// </summary>
public sealed partial class SpawnerController
{
    // How many lines of a failed process's output the spawner repeats in its own log.
    private const int MostLastWords = 10;

    // Remote settings decide matches too. A game keeps the last ones in its data folder, which must not be that of a player.
    private static readonly string[] SharedOptions = ["-remoteSettings", "-dataFolder"];

    // The processes of all spawners in this process; the value is null until the process has started. When the master server has
    // restarted, its ids begin anew and spawners get new controllers, so the key includes the controller.
    private static readonly Dictionary<(SpawnerController Starter, int SpawnId), ChildProcess?> Processes = [];
    private static readonly Lock ProcessLock = new();

    public void DefaultSpawnRequestHandler(SpawnRequestPacket packet, IIncommingMessage message)
    {
        Logger.Debug("Default spawn handler started handling a request to spawn process");
        if (Svm.Server.Spawners.GetController(packet.SpawnerId) is not { } controller)
        {
            message.Respond("Failed to spawn a process. Spawner controller not found", ResponseStatus.Failed);
            return;
        }
        // Players can choose the scene's name. If it began with a hyphen, it would be read as an option, which could
        // change the role of the process.
        if (packet.Properties.GetValueOrDefault(SvmDictKeys.SceneName, "").StartsWith('-'))
        {
            message.Respond("The name of a scene can't begin with a hyphen", ResponseStatus.Failed);
            return;
        }
        var port = Svm.Server.Spawners.GetAvailablePort();
        var program = packet.OverrideExePath.Length > 0 ? packet.OverrideExePath : controller.FindProgram();
        var arguments = controller.ArgumentsOf(packet, port);
        Logger.Debug($"Starting process with args: {string.Join(' ', arguments).Replace(packet.SpawnCode, "******")}");
        lock (ProcessLock)
            Processes[(controller, packet.SpawnId)] = null;
        _ = Task.Run(() => controller.RunProcess(packet, port, program, arguments, message));
    }

    public void DefaultKillRequestHandler(int spawnId)
    {
        Logger.Debug("Default kill request handler started handling a request to kill a process");
        ChildProcess? process;
        lock (ProcessLock)
            Processes.Remove((this, spawnId), out process);
        Kill(process);
    }

    public void KillProcessesSpawnedWithDefaultHandler()
    {
        ChildProcess?[] running;
        lock (ProcessLock)
        {
            running = [.. Processes.Values];
            Processes.Clear();
        }
        foreach (var process in running)
            Kill(process);
    }

    internal List<string> ArgumentsOf(SpawnRequestPacket packet, int port)
    {
        var names = Svm.Args.Names;
        var settings = DefaultSpawnerSettings;
        var arguments = new List<string>();
        if (settings.SpawnInBatchmode && !Svm.Args.DontSpawnInBatchmode)
            arguments.AddRange(["-batchmode", "-nographics"]);
        if (settings.AddWebGlFlag)
            arguments.Add(names.WebGl);
        if (packet.Properties.TryGetValue(SvmDictKeys.SceneName, out var scene))
            arguments.AddRange([names.LoadScene, scene]);
        arguments.AddRange(
        [
            names.MasterIp, settings.MasterIp.Length > 0 ? settings.MasterIp : Connection.ConnectionIp,
            names.MasterPort, Number(settings.MasterPort >= 0 ? settings.MasterPort : Connection.ConnectionPort),
            names.SpawnId, Number(packet.SpawnId),
            names.AssignedPort, Number(port),
            names.MachineIp, settings.MachineIp,
        ]);
        if (Svm.Args.DestroyUi)
            arguments.Add(names.DestroyUi);
        arguments.AddRange([names.SpawnCode, packet.SpawnCode, "-logFile", $"log_{packet.SpawnCode}.txt"]);
        foreach (var option in SharedOptions)
        {
            if (StartOptions.ValueOf(option) is { } value)
                arguments.AddRange([option, value]);
        }
        arguments.AddRange(Split(packet.CustomArgs));
        return arguments;

        static string Number(int value) => value.ToString(CultureInfo.InvariantCulture);
    }

    /// <summary>Splits a text at spaces. A part in double quotes is one argument, without the quotes.</summary>
    private static List<string> Split(string text)
    {
        var parts = new List<string>();
        var part = new StringBuilder();
        var isQuoted = false;
        var hasPart = false;
        foreach (var letter in text)
        {
            if (letter == '"')
            {
                isQuoted = !isQuoted;
                hasPart = true;
            }
            else if (letter != ' ' || isQuoted)
            {
                part.Append(letter);
                hasPart = true;
            }
            else if (hasPart)
            {
                parts.Add(part.ToString());
                part.Clear();
                hasPart = false;
            }
        }
        if (hasPart)
            parts.Add(part.ToString());
        return parts;
    }

    /// <summary>Ends a process. An exception is logged, so that the other processes are ended too.</summary>
    private static void Kill(ChildProcess? process)
    {
        try
        {
            process?.Kill();
        }
        catch (Exception e)
        {
            Logger.Error("Got error while killing a spawned process");
            Logger.Error(e);
        }
    }

    private string FindProgram()
    {
        if (DefaultSpawnerSettings.ExecutablePath.Length > 0)
            return DefaultSpawnerSettings.ExecutablePath;
        return File.Exists(Svm.Args.ProgramFile) ? Svm.Args.ProgramFile : ChildProcess.OwnProgram;
    }

    private async Task RunProcess(
        SpawnRequestPacket packet, int port, string program, List<string> arguments, IIncommingMessage message)
    {
        var spawnId = packet.SpawnId;
        var isStarted = false;
        try
        {
            var process = ChildProcess.Start(program, arguments);
            isStarted = true;
            Logger.Debug($"Process started. Spawn Id: {spawnId}, pid: {process.Id}");
            Keep(spawnId, process);
            GameLoop.Post(() =>
            {
                message.Respond(ResponseStatus.Success);
                Report(+1, () => NotifyProcessStarted(spawnId, process.Id, string.Join(' ', arguments)));
            });
            var code = await process.Ended;
            if (code != 0 && IsWanted(spawnId))
            {
                Logger.Error(
                    $"Process {process.Id}, started for spawn id {spawnId}, has failed with exit code {code}. Its last words:");
                foreach (var line in LastWords(process))
                    Logger.Error(line.Replace(packet.SpawnCode, "******"));
            }
        }
        catch (Exception e)
        {
            Logger.Error("An exception was thrown while starting a process. Make sure that you have set a correct build path. " +
                $"We've tried to start a process at: '{program}'. You can change it at 'SpawnerBehaviour' component");
            Logger.Error(e);
            if (!isStarted)
                GameLoop.Post(() => message.Respond(ResponseStatus.Failed));
        }
        lock (ProcessLock)
            Processes.Remove((this, spawnId));
        GameLoop.Post(() =>
        {
            Svm.Server.Spawners.ReleasePort(port);
            Logger.Debug($"Notifying about killed process with Spawn Id: {spawnId}");
            Report(isStarted ? -1 : 0, () => NotifyProcessKilled(spawnId));
        });
    }

    /// <summary>
    /// Whether the process should still run: neither has the master server asked to end it, nor has the spawner quit.
    /// </summary>
    private bool IsWanted(int spawnId)
    {
        lock (ProcessLock)
            return Processes.ContainsKey((this, spawnId));
    }

    private static IEnumerable<string> LastWords(ChildProcess process) =>
        $"{process.Output}\n{process.Errors}".Split('\n', StringSplitOptions.RemoveEmptyEntries).TakeLast(MostLastWords);

    /// <summary>Records a started process. If the master server has asked to end it meanwhile, it is ended.</summary>
    private void Keep(int spawnId, ChildProcess process)
    {
        lock (ProcessLock)
        {
            if (Processes.ContainsKey((this, spawnId)))
            {
                Processes[(this, spawnId)] = process;
                return;
            }
        }
        Kill(process);
    }
}
