namespace Ironvale.Engine.Tests.Platform;

/// <summary>
/// The main program of this test assembly, for tests that need another process. By default it runs an empty loop until a
/// test ends it. With "-parent" it starts another process like itself, with "-stage" it draws test scenes, and with
/// "-input" it reads a window's input.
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
        // The first frame comes after the loop has begun to listen for signals, so a test can send one when it has read this
        // line.
        protected internal override void OnFirstFrame() => Console.WriteLine(
            StartOptions.Has("-parent") ? ChildProcess.Start(ChildProcess.OwnProgram, "-child").Id : "ready");

        protected internal override void OnQuit() => Console.WriteLine("quit hook ran");
    }
}
