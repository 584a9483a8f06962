using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Ironvale.Engine.Audio.Output;

/// <summary>
/// Passes the sum of all playing sounds to the drawing library's sound part, which asks for it on a thread of its own.
/// </summary>
internal static unsafe class SoundDevice
{
    // The factor by which the library lowers a centred stereo stream.
    private const float CentreGain = 0.6875f;

    private static AudioStream stream;

    public static bool Open()
    {
        Raylib.InitAudioDevice();
        if (!Raylib.IsAudioDeviceReady())
            return false;
        stream = Raylib.LoadAudioStream(Synthesis.Wave.SampleRate, 32, 2);
        Raylib.SetAudioStreamCallback(stream, &Fill);
        Raylib.SetAudioStreamVolume(stream, 1 / CentreGain);
        Raylib.PlayAudioStream(stream);
        return true;
    }

    public static void Close()
    {
        Raylib.UnloadAudioStream(stream);
        Raylib.CloseAudioDevice();
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Fill(void* buffer, uint frames) => Mixdown.Fill(new Span<float>(buffer, (int)frames * 2));
}
