namespace Ironvale.Engine.Tests.Platform;

/// <summary>
/// A whole process with a running loop, for tests that end one. With "-parent" it starts another one like it, with
/// "-stage" it tries out drawing and ends, with "-input" it does so with a window's input.
/// </summary>
internal static class OtherProcess
{
    public static string Program { get; } = Path.ChangeExtension(
        typeof(OtherProcess).Assembly.Location, OperatingSystem.IsWindows() ? ".exe" : null);

    private static int Main(string[] arguments)
    {
        StartOptions.Read(arguments);
        Log.ToConsole = false;
        if (StartOptions.Has("-stage"))
            return Graphics.Stage.Run();
        if (StartOptions.Has("-input"))
            return Input.WindowInputTests.Run();
        GameLoop.Begin();
        new SceneObject("words").Add<Words>();
        return GameLoop.Run();
    }

    private sealed class Words : Component
    {
        // The loop runs, so it hears of signals.
        protected internal override void OnFirstFrame() => Console.WriteLine(
            StartOptions.Has("-parent") ? ChildProcess.Start(ChildProcess.OwnProgram, "-child").Id : "ready");

        protected internal override void OnQuit() => Console.WriteLine("quit hook ran");
    }
}
