using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Ironvale.EndToEnd.Battle;

/// <summary>
/// A virtual sound device that records what a program plays. It takes the sound in real time, as a real device does.
/// </summary>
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

    /// <summary>Makes a program use this device.</summary>
    public void Connect(ProcessStartInfo program)
    {
        program.Environment["ALSA_CONFIG_PATH"] = Settings;
        // The program would prefer a PulseAudio server to this device.
        program.Environment["PULSE_SERVER"] = "unix:/nowhere";
    }

    /// <summary>
    /// Returns the samples of everything played so far, from -1 to 1, alternately for the left and the right ear.
    /// </summary>
    public float[] Record()
    {
        lock (samples)
            return [.. samples];
    }

    public void Dispose() => Directory.Delete(folder, recursive: true);

    private void Play()
    {
        // Because this side has the pipe open for writing too, the pipe doesn't end when a program closes it.
        using var pipe = new FileStream(Pipe, FileMode.Open, FileAccess.ReadWrite, FileShare.ReadWrite, bufferSize: 0);
        var block = new float[2 * 44100 / BlocksPerSecond];
        while (true)
        {
            pipe.ReadExactly(MemoryMarshal.AsBytes(block.AsSpan()));
            lock (samples)
                samples.AddRange(block);
            // Without this pause, the program would play its sound much faster than in real time.
            Thread.Sleep(1000 / BlocksPerSecond);
        }
    }
}
