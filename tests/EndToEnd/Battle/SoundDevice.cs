using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Ironvale.EndToEnd.Battle;

/// <summary>A sound device of the test's own that keeps all it is given, at the pace at which it would be heard.</summary>
public sealed class SoundDevice : IDisposable
{
    private const int BlocksPerSecond = 20;

    private readonly string folder = Directory.CreateTempSubdirectory("ironvale-sound").FullName;
    private readonly List<float> samples = [];

    public SoundDevice()
    {
        File.WriteAllText(Settings, $$"""
            pcm.nothing { type null }
            pcm.!default { type file slave.pcm nothing file "{{Pipe}}" format "raw" }
            """);
        using (var command = Process.Start("mkfifo", Pipe))
            command.WaitForExit();
        new Thread(Play) { IsBackground = true }.Start();
    }

    private string Settings => Path.Combine(folder, "asound.conf");

    private string Pipe => Path.Combine(folder, "sound");

    /// <summary>What a program must know to use it.</summary>
    public void Connect(ProcessStartInfo program)
    {
        program.Environment["ALSA_CONFIG_PATH"] = Settings;
        // Another kind of sound server would come first.
        program.Environment["PULSE_SERVER"] = "unix:/nowhere";
    }

    /// <summary>Samples from -1 to 1 of all that was played so far, both ears in turn.</summary>
    public float[] Record()
    {
        lock (samples)
            return [.. samples];
    }

    public void Dispose() => Directory.Delete(folder, recursive: true);

    private void Play()
    {
        // Open for both ways, a pipe outlasts programs that open and close it.
        using var pipe = new FileStream(Pipe, FileMode.Open, FileAccess.ReadWrite, FileShare.ReadWrite, bufferSize: 0);
        var block = new float[2 * 44100 / BlocksPerSecond];
        while (true)
        {
            pipe.ReadExactly(MemoryMarshal.AsBytes(block.AsSpan()));
            lock (samples)
                samples.AddRange(block);
            // Nothing else holds the program back: it would play hours in a minute.
            Thread.Sleep(1000 / BlocksPerSecond);
        }
    }
}
