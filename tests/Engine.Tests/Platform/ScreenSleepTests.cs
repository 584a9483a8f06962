/*
 * Puts a shell script named systemd-inhibit first on PATH, then checks that setting
 * ScreenSleep.IsPrevented starts it and that clearing the property ends its process.
 */
namespace Ironvale.Engine.Tests.Platform;

public class ScreenSleepTests : World
{
    [Fact]
    public void The_systems_tool_runs_as_long_as_the_display_must_stay_on()
    {
        if (!OperatingSystem.IsLinux())
            return;
        var folder = Directory.CreateTempSubdirectory("ironvale-tool").FullName;
        var running = Path.Combine(folder, "running");
        var path = Environment.GetEnvironmentVariable("PATH");
        var tool = Path.Combine(folder, "systemd-inhibit");
        // The process number is written under another name and then moved, so the awaited file
        // can't be read half written. With exec, sleep keeps that number, so the /proc check
        // follows the tool itself.
        File.WriteAllText(tool, $"#!/bin/sh\necho $$ > {running}.new && mv {running}.new {running}\nexec sleep 60\n");
        File.SetUnixFileMode(tool, UnixFileMode.UserRead | UnixFileMode.UserExecute);
        Environment.SetEnvironmentVariable("PATH", $"{folder}:{path}");
        try
        {
            ScreenSleep.IsPrevented = true;
            Assert.True(SpinWait.SpinUntil(() => File.Exists(running), TimeSpan.FromMinutes(2)));
            ScreenSleep.IsPrevented = false;
            var process = File.ReadAllText(running).Trim();
            Assert.True(SpinWait.SpinUntil(() => !Directory.Exists($"/proc/{process}"), TimeSpan.FromMinutes(2)));
        }
        finally
        {
            // PATH belongs to the whole process, so later tests would inherit the script's folder
            // if a failed assertion skipped this.
            Environment.SetEnvironmentVariable("PATH", path);
            Directory.Delete(folder, recursive: true);
        }
    }
}
