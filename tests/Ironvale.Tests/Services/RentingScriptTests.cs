/*
 * Checks the shell scripts by running them as real processes. Run puts a fake kubectl first in the
 * search path, sets the environment that describes the cluster, and returns the exit code and the
 * error output. The fake appends its arguments to the file "calls" and stores the pod definition
 * it receives in "created", and the tests read both files afterwards.
 */
using System.Diagnostics;
using System.Runtime.Versioning;
using System.Text.Json;
using Ironvale.Online.Spawning;

namespace Ironvale.Tests.Services;

/// <summary>
/// Runs the scripts that start and stop spawners, the programs that start game servers, with a fake "kubectl" that records
/// what it is told.
/// </summary>
[SupportedOSPlatform("linux")]
public sealed class RentingScriptTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory().FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public void A_cluster_starts_a_spawner_that_finds_its_master()
    {
        var (code, errors) = Run("newdgs.bat", "europe-west2-a", "v1-2-3");
        // Exit code 2 goes with a created pod, so a caller cannot treat every code but zero as a
        // failure. The pod's name is taken from the error output, where the fake's answer
        // "pod/ironvale-7" ends up.
        Assert.Equal((2, "ironvale-7"), (code, TaskNewGDS.FindInstanceName(errors)));
        using var pod = JsonDocument.Parse(File.ReadAllText(Path.Combine(folder, "created")));
        var container = pod.RootElement.GetProperty("spec").GetProperty("containers")[0];
        Assert.Equal("registry/ironvale:v1-2-3", container.GetProperty("image").GetString());
        // $(NODE_ADDRESS) must reach the cluster unexpanded, because Kubernetes replaces it with
        // the container's variable when the container starts.
        Assert.Contains(
            "-svmMasterIp master.example -svmMasterPort 5000 -svmRegion europe-west2-a -svmMachineIp $(NODE_ADDRESS)",
            string.Join(' ', container.GetProperty("args").EnumerateArray()));
        // The master stops only spawners that know the name under which they were rented.
        var name = container.GetProperty("env").EnumerateArray().Single(static variable =>
            variable.GetProperty("name").GetString() == "IRONVALE_RENTED_AS");
        Assert.Contains("metadata.name", name.GetRawText());
    }

    [Fact]
    public void Without_a_cluster_the_script_says_so()
    {
        var (code, errors) = Run("newdgs.bat", "europe-west2-a", "v1-2-3", isConfigured: false);
        Assert.Equal(3, code);
        Assert.Contains("IRONVALE_IMAGE", errors);
    }

    [Fact]
    public void Spawners_are_stopped_by_address_or_name()
    {
        Run("stopdgs.bat", "10.0.0.7");
        // A dash in place of the address makes the script go by the name that follows.
        Run("stopdgs.bat", "-", "ironvale-7");
        var calls = File.ReadAllLines(Path.Combine(folder, "calls"));
        Assert.EndsWith("status.podIP=10.0.0.7", calls[0]);
        // The double dash ends the options, so the name cannot be taken for one.
        Assert.EndsWith("-- ironvale-7", calls[1]);
    }

    private (int Code, string Errors) Run(string script, string first, string second = "", bool isConfigured = true)
    {
        var cluster = Path.Combine(folder, "kubectl");
        File.WriteAllText(cluster, $"""
            #!/bin/sh
            echo "$@" >> {folder}/calls
            if [ "$1" = create ]; then
                cat > {folder}/created
                echo pod/ironvale-7
            fi

            """);
        // The shell runs a file found through PATH only if it is executable.
        File.SetUnixFileMode(cluster, UnixFileMode.UserRead | UnixFileMode.UserExecute | UnixFileMode.UserWrite);
        var start = new ProcessStartInfo(Path.Combine(AppContext.BaseDirectory, "StreamingAssets", script))
        {
            ArgumentList = { first, second },
            RedirectStandardError = true,
        };
        // The folder comes first, so the fake is found before any kubectl installed on the
        // machine.
        start.Environment["PATH"] = $"{folder}:{Environment.GetEnvironmentVariable("PATH")}";
        start.Environment["IRONVALE_IMAGE"] = isConfigured ? "registry/ironvale" : "";
        start.Environment["IRONVALE_MASTER"] = "master.example";
        using var process = Process.Start(start)!;
        // The output is read to its end before waiting; a script blocked on a full pipe would
        // otherwise never exit.
        var errors = process.StandardError.ReadToEnd();
        process.WaitForExit();
        return (process.ExitCode, errors);
    }
}
