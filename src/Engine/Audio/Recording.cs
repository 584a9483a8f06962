using Ironvale.Engine.Audio.Output;

namespace Ironvale.Engine.Audio;

/// <summary>Replaces the loudspeakers. The caller reads the mixed sound from it, at any speed.</summary>
public sealed class Recording : IDisposable
{
    public Recording()
    {
        if (Loudspeaker.IsOpen)
            throw new InvalidOperationException("The loudspeakers play already: record before they are opened.");
        Loudspeaker.IsOpen = true;
    }

    /// <summary>
    /// Fills the buffer with the next samples, left and right alternating, at <see cref="Synthesis.Wave.SampleRate"/>.
    /// </summary>
    public void Read(Span<float> stereo) => Mixdown.Fill(stereo);

    public void Dispose() => Loudspeaker.IsOpen = false;
}
