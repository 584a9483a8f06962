using System.Diagnostics;
using Ironvale.Engine.Multiplayer;
using Ironvale.Match;
using Ironvale.Tests.Match;

namespace Ironvale.EndToEnd.Match;

/// <summary>
/// A process that serves a match with bots to every client that connects. The first client gets a tank. From then on the log has
/// a line each second with the number of frames so far, and the milliseconds of processor time that the main thread has used.
/// </summary>
internal static class OpenMatch
{
    public const string Role = "-openMatch";
    public const string Listening = "The match is open.";
    public const string Frames = "Frames and milliseconds: ";

    public static int Run(int port, string[] options)
    {
        StartOptions.Read(options);
        GameWorld.Begin();
        Front.Start("server", options);
        StepUntil(static () => Front.IsInMenu);
        Front.GoToMap("FreeForAll", 1, 4);
        StepUntil(static () => Front.IsOnMap);
        Scenes.FindFirst<GameNetworkManager>()!.Port = port;
        Front.Serve();
        new SceneObject("Usher").Add<Usher>();
        return GameLoop.Run();
    }

    private static void StepUntil(Func<bool> holds)
    {
        while (!holds())
            GameLoop.Step();
    }

    private sealed class Usher : Component
    {
        // The processor time of the main thread, which runs the frames. The thread that receives packets isn't counted.
        private static double ProcessorTime
        {
            get
            {
                using var process = Process.GetCurrentProcess();
                return process.Threads.Cast<ProcessThread>().Single(static thread => thread.Id == Environment.ProcessId)
                    .TotalProcessorTime.TotalMilliseconds;
            }
        }

        protected override void OnFirstFrame() => StartRoutine(Serve());

        private static IEnumerator<Wait?> Serve()
        {
            Log.Info(Listening);
            yield return Wait.Until(static () => NetServer.Connections is [{ IsReady: true }, ..]);
            Front.GiveTank(0, "Ann");
            while (true)
            {
                Log.Info(FormattableString.Invariant($"{Frames}{Clock.Frame} {ProcessorTime}"));
                yield return Wait.Seconds(1);
            }
        }
    }
}
