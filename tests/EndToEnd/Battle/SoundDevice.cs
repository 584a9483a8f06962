using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Ironvale.EndToEnd.Battle;

/// <summary>A sound device of the test's own that writes all it is given to a file.</summary>
public sealed class SoundDevice : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("ironvale-sound").FullName;

    public SoundDevice() => File.WriteAllText(Settings, $$"""
        pcm.nothing { type null }
        pcm.!default { type file slave.pcm nothing file "{{Recording}}" format "raw" }
        """);

    private string Settings => Path.Combine(folder, "asound.conf");

    private string Recording => Path.Combine(folder, "sound.raw");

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
        if (!File.Exists(Recording))
            return [];
        using var file = new FileStream(Recording, FileMode.Open, FileAccess.Read, FileShare.ReadWrite);
        var bytes = new byte[file.Length / 8 * 8];
        file.ReadExactly(bytes);
        return MemoryMarshal.Cast<byte, float>(bytes).ToArray();
    }

    public void Dispose() => Directory.Delete(folder, recursive: true);
}
