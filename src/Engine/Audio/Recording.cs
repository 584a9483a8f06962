using Ironvale.Engine.Audio.Output;

namespace Ironvale.Engine.Audio;

/// <summary>Stands in for the loudspeakers: whoever holds it gets what would be heard, as fast as he asks.</summary>
public sealed class Recording : IDisposable
{
    public Recording()
    {
        if (Loudspeaker.IsOpen)
            throw new InvalidOperationException("The loudspeakers play already: record before they are opened.");
        Loudspeaker.IsOpen = true;
    }

    /// <summary>Fills it with what comes next, left and right in turn, <see cref="Synthesis.Wave.SampleRate"/> times a second.</summary>
    public void Read(Span<float> stereo) => Mixdown.Fill(stereo);

    public void Dispose() => Loudspeaker.IsOpen = false;
}
