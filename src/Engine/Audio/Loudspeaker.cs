using Ironvale.Engine.Audio.Output;

namespace Ironvale.Engine.Audio;

/// <summary>The machine's sound device. Without one the game runs in silence.</summary>
public static class Loudspeaker
{
    public static bool IsOpen { get; internal set; }

    /// <summary>Opens the sound device if it isn't open yet. Returns false, and logs a warning, when there is none.</summary>
    public static bool Open()
    {
        if (IsOpen)
            return true;
        if (!SoundDevice.Open())
        {
            Log.Warning("This machine has no sound device: the game plays in silence.");
            return false;
        }
        IsOpen = true;
        return true;
    }

    public static void Close()
    {
        if (!IsOpen)
            return;
        IsOpen = false;
        SoundDevice.Close();
    }
}
