/*
 * Starts real processes to check how children get their arguments, hand over their output and come
 * to an end. Shell scripts serve as children of ChildProcess, while StartOther runs this
 * assembly's own program, whose printed lines tell the test when it is ready and what it did. The
 * tests rely on /bin/sh, kill and /proc.
 */
using System.Diagnostics;

namespace Ironvale.Engine.Tests.Platform;

public class ProcessTests
{
    [Fact]
    public async Task Arguments_arrive_as_given_and_a_child_is_not_blocked_by_much_output()
    {
        // After "-c" and the script, the shell takes "name" as $0, so $@ holds the three arguments
        // that follow. Each is printed with a "|" behind it, and the empty one shows as "||". A
        // million bytes are more than a pipe usually holds, so the child would hang if nobody read
        // them.
        const string script = """printf '%s|' "$@" "$PLACE" >&2; head -c 1000000 /dev/zero | tr '\0' x; printf end; exit 3""";
        var child = ChildProcess.Start(
            "/bin/sh", new Dictionary<string, string> { ["PLACE"] = "north" }, "-c", script, "name", "two words", "",
            "\"quoted\" $HOME;");
        Assert.Equal(3, await child.Ended.WaitAsync(TimeSpan.FromMinutes(2)));
        Assert.Equal("two words||\"quoted\" $HOME;|north|", child.Errors);
        Assert.EndsWith("xend", child.Output);
        // The output of a server that runs for weeks doesn't fill the memory, but its last pages are there.
        Assert.InRange(child.Output.Length, 10_000, 100_000);
    }

    [Fact]
    public async Task A_killed_child_ends_with_all_it_started()
    {
        var file = Path.GetTempFileName();
        var child = ChildProcess.Start("/bin/sh", "-c", """sleep 600 & echo $! > "$1"; wait""", "name", file);
        // The file is complete only when the line break is there; before that, the id could be
        // missing or cut short.
        Assert.True(SpinWait.SpinUntil(() => File.ReadAllText(file).EndsWith('\n'), TimeSpan.FromMinutes(2)));
        var started = File.ReadAllText(file).Trim();
        File.Delete(file);
        child.Kill();
        await child.Ended.WaitAsync(TimeSpan.FromMinutes(2));
        // Killing a child that has already ended must do no harm.
        child.Kill();
        Assert.True(child.HasEnded);
        Assert.True(SpinWait.SpinUntil(() => HasEnded(started), TimeSpan.FromSeconds(30)));
    }

    [Fact]
    public void A_program_that_does_not_exist_fails_at_the_start() =>
        Assert.ThrowsAny<Exception>(() => ChildProcess.Start("/no/such/program"));

    [Fact]
    public async Task A_termination_signal_runs_the_quit_hooks()
    {
        using var process = StartOther();
        Assert.Equal("ready", await process.StandardOutput.ReadLineAsync());
        // The line "ready" has to be read first, because it shows that the loop is listening for
        // signals.
        Signal(process.Id, "TERM");
        Assert.Equal("quit hook ran", await process.StandardOutput.ReadLineAsync());
        await process.WaitForExitAsync().WaitAsync(TimeSpan.FromMinutes(2));
        Assert.Equal(0, process.ExitCode);
    }

    [Fact]
    public async Task A_child_ends_in_order_when_its_parent_is_killed()
    {
        using var parent = StartOther("-parent");
        var child = await parent.StandardOutput.ReadLineAsync();
        Assert.False(HasEnded(child));
        // KILL can't be caught, so the parent has no chance to end its child; the child has to
        // notice by itself.
        Signal(parent.Id, "KILL");
        Assert.True(SpinWait.SpinUntil(() => HasEnded(child), TimeSpan.FromMinutes(2)));
    }

    // A process that has ended stays listed, in state Z, until the system removes it.
    private static bool HasEnded(string? process) =>
        !File.Exists($"/proc/{process}/stat") || File.ReadAllText($"/proc/{process}/stat").Contains(") Z");

    private static Process StartOther(params string[] arguments) =>
        Process.Start(new ProcessStartInfo(OtherProcess.Program, arguments) { RedirectStandardOutput = true })!;

    /// <summary>
    /// Waits for the kill command, so the signal has been sent when this returns.
    /// </summary>
    private static void Signal(int process, string name) => Process.Start("kill", ["-" + name, process.ToString()]).WaitForExit();
}
