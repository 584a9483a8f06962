using System.Runtime.InteropServices;

namespace Ironvale.Engine.Platform;

/// <summary>
/// Ends the program properly, so that OnQuit is called for its components, when the system asks for it or when the process that
/// started the program is gone.
/// </summary>
internal static class Termination
{
    /// <summary>
    /// This environment variable is set for child processes. Their standard input stays open as long as the parent runs.
    /// </summary>
    public const string ParentVariable = "IRONVALE_PARENT";

    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(10);

    // Keeps the registrations. If they were garbage-collected, the signals would end the process immediately.
    private static readonly List<PosixSignalRegistration> Registrations = [];
    private static bool wasAsked;

    public static void Watch()
    {
        if (Registrations.Count > 0)
            return;
        foreach (var signal in new[] { PosixSignal.SIGTERM, PosixSignal.SIGINT, PosixSignal.SIGHUP, PosixSignal.SIGQUIT })
            Registrations.Add(PosixSignalRegistration.Create(signal, Handle));
        if (Environment.GetEnvironmentVariable(ParentVariable) is not null)
            new Thread(WaitForParent) { IsBackground = true, Name = "parent" }.Start();
    }

    private static void Handle(PosixSignalContext context)
    {
        // A second signal ends the process immediately.
        context.Cancel = !wasAsked;
        Ask($"the system sent {context.Signal}");
    }

    private static void WaitForParent()
    {
        using var input = Console.OpenStandardInput();
        var buffer = new byte[256];
        while (input.Read(buffer) > 0)
        {
        }
        Ask("the process that started this one is gone");
        Thread.Sleep(Patience);
        Environment.Exit(1);
    }

    private static void Ask(string reason)
    {
        wasAsked = true;
        GameLoop.Post(() => GameLoop.Quit(reason));
    }
}
