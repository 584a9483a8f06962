/*
 * Checks the tones, filters and effects of Wave and the moving values of Glide by measuring what
 * they produce. Two measures carry most tests: Strength, at the end, tells how much of one
 * frequency a wave contains, and Level tells the loudness of a stretch of time. Where exact sums
 * matter, a square tone of 0 Hz serves as a constant 1.
 */
using Ironvale.Engine.Audio.Synthesis;

namespace Ironvale.Engine.Tests.Audio;

public class WaveTests
{
    [Theory]
    [InlineData(Shape.Sine)]
    [InlineData(Shape.Triangle)]
    [InlineData(Shape.Saw)]
    [InlineData(Shape.Square)]
    public void A_tone_has_its_pitch_and_hardly_any_other(Shape shape)
    {
        var tone = Wave.Tone(shape, 2500, 1);
        var ground = Strength(tone, 2500);
        // The basic frequency differs in strength with the shape: 1 for a sine, 8/π² = 0.81 for a
        // triangle, 2/π = 0.64 for a saw and 4/π = 1.27 for a square.
        Assert.InRange(ground, 0.55f, 1.3f);
        // If the tone had overtones above half the sample rate, they would be heard as false notes of 6600 and 14100 Hz.
        foreach (var foreign in new[] { 1250f, 3100f, 6600f, 14100f })
            Assert.InRange(Strength(tone, foreign), 0, ground * 0.02f);
    }

    [Fact]
    public void A_glide_moves_the_pitch()
    {
        // The pitch falls from 800 to 200 Hz within the first second and then stays. Only the
        // second half is measured, where nothing of 800 Hz may be left.
        var falling = Wave.Tone(Shape.Sine, Glide.Slide(800, 200, 1), 2);
        Assert.InRange(Strength(falling, 200, from: 1), 0.95f, 1.05f);
        Assert.Equal(0, Strength(falling, 800, from: 1), 0.05f);
    }

    [Fact]
    public void A_glide_ends_at_its_last_value_and_a_wobble_swings_as_often_as_asked()
    {
        // The line rises from 2 to 6 in 2 s, so it is at 4 after 1 s and still at 6 after 5 s.
        Assert.Equal([2, 4, 6, 6], new[] { 0, 1f, 2, 5 }.Select(Glide.Line(2, 6, 2).At));
        // Twice a second means a period of 0.5 s. The quarters at 0.125, 0.25 and 0.375 s are the
        // top 5 + 1, the middle and the bottom 5 - 1.
        Assert.Equal([5, 6, 5, 4], new[] { 0, 0.125f, 0.25f, 0.375f }.Select(t => MathF.Round(Glide.Wobble(5, 1, 2).At(t), 3)));
    }

    [Theory]
    [InlineData("low", 100, 0.95f, 1.05f)]
    [InlineData("low", 10000, 0, 0.02f)]
    [InlineData("high", 100, 0, 0.02f)]
    [InlineData("high", 10000, 0.95f, 1.05f)]
    [InlineData("band", 1000, 0.95f, 1.05f)]
    [InlineData("band", 100, 0, 0.15f)]
    public void A_filter_keeps_its_own_and_nothing_else(string kind, float pitch, float least, float most)
    {
        var tone = Wave.Tone(Shape.Sine, pitch, 0.5f);
        var filtered = kind switch { "low" => tone.LowPass(1000), "high" => tone.HighPass(1000), _ => tone.BandPass(1000) };
        // The first 0.2 s are left out, since a filter needs a moment to settle after the tone
        // sets in.
        Assert.InRange(Strength(filtered, pitch, from: 0.2f), least, most);
    }

    [Fact]
    public void A_moving_resonant_filter_stays_stable()
    {
        // The cutoff swings between 10 and 9990 Hz nine times a second, with strong resonance. A
        // filter that lost its stability under this would grow far beyond the upper limit of 20.
        var swept = Wave.Noise(2, 1).LowPass(Glide.Wobble(5000, 4990, 9), 12);
        Assert.InRange(swept.PeakLevel, 0.1f, 20);
    }

    [Fact]
    public void An_envelope_shapes_the_loudness_over_time()
    {
        // The note rises until 0.1 s, falls to half level by 0.3 s, holds it until 0.7 s and fades
        // to 0 at 1 s. Halfway through the fade, at 0.85 s, a quarter is left.
        var note = Wave.Tone(Shape.Sine, 1000, 1).Envelope(0.1f, 0.2f, 0.5f, 0.3f);
        // The effective level of a full sine, 1 / √2.
        const float full = 0.7071f;
        Assert.InRange(note.Level(0, 0.01f), 0, 0.1f);
        Assert.Equal(full, note.Level(0.095f, 0.01f), 0.05f);
        Assert.Equal(full / 2, note.Level(0.4f, 0.2f), 0.01f);
        Assert.Equal(full / 4, note.Level(0.845f, 0.01f), 0.02f);
        Assert.InRange(note.Level(0.995f), 0, 0.02f);
        Assert.Equal(note.Level(), note.Copy().Pan(0).Level(), 1e-4f);
        // Decay halves the level every 0.2 s, so after 0.4 s a quarter remains.
        Assert.Equal(full / 4, Wave.Tone(Shape.Sine, 1000, 1).Decay(0.2f).Level(0.395f, 0.01f), 0.01f);
    }

    [Fact]
    public void The_peak_is_what_was_asked_for_and_nothing_clips()
    {
        // Peak comes last because every step before it changes the level.
        var loud = Wave.Tone(Shape.Saw, 90, 0.5f).Add(Wave.Noise(0.5f, 3), gain: 2).Drive(3).Room(0.5f).Peak(0.8f);
        Assert.Equal(0.8f, loud.PeakLevel, 1e-4f);
        // Silence has no peak to scale up, and it must stay 0 rather than turn into the result of
        // a division by 0.
        Assert.Equal(0, Wave.Silence(0.1f).Peak().PeakLevel);
    }

    [Fact]
    public void Laid_over_each_other_waves_add_up_where_they_meet()
    {
        var beat = Wave.Tone(Shape.Square, 0, 0.1f); // a constant 1
        // The second tone runs from 0.05 to 0.15 s at half level, on the right only. The three
        // moments checked below lie before, within and after the overlap.
        var both = beat.Copy().Add(beat.Copy().Pan(1), at: 0.05f, gain: 0.5f);
        Assert.Equal(0.15f, both.Seconds, 1e-3f);
        Assert.Equal((1f, 1f), At(0.02f));
        Assert.Equal((1f, 1.5f), At(0.07f));
        Assert.Equal((0f, 0.5f), At(0.12f));

        (float, float) At(float second) =>
            (both.Channel(0)[(int)(second * Wave.SampleRate)], both.Channel(1)[(int)(second * Wave.SampleRate)]);
    }

    [Fact]
    public void A_loop_has_no_seam()
    {
        var hum = Wave.Tone(Shape.Sine, 101.3f, 1).Loop(0.1f).Channel(0);
        // The greatest change of this sine from one sample to the next. 101.3 cycles do not fit
        // evenly into 1 s, so without blending the step from the last sample to the first could be
        // much larger.
        var steepest = MathF.Tau * 101.3f / Wave.SampleRate;
        Assert.InRange(Math.Abs(hum[0] - hum[^1]), 0, steepest * 2);
        // With isSteady the blended ends of a constant 1 must still add up to 1, without a bump or
        // a dip.
        var steady = Wave.Tone(Shape.Square, 0, 1).Loop(0.1f, isSteady: true);
        Assert.All(steady.Channel(0).ToArray(), static sample => Assert.Equal(1, sample, 0.001f));
    }

    [Fact]
    public void A_room_rings_on_and_dies_away()
    {
        var clap = Wave.Noise(0.02f, 5).Room(1, 1);
        Assert.Equal(2, clap.ChannelCount);
        Assert.InRange(clap.Level(0.1f, 0.1f), 0.005f, 0.5f);
        // The clap itself lasts only 0.02 s, so both stretches contain nothing but the echo. It
        // must lose at least a factor of 20 between them.
        Assert.InRange(clap.Level(0.9f, 0.1f), 0, clap.Level(0.1f, 0.1f) / 20);
    }

    [Theory]
    [InlineData(110)]
    [InlineData(880)]
    public void A_plucked_string_is_in_tune(float pitch)
    {
        // A factor of 1.015 is about a quarter of a semitone. The string must be three times as
        // strong at its own pitch as that little above or below it.
        var string1 = Wave.Pluck(pitch, 1, seed: 2);
        Assert.InRange(Strength(string1, pitch), Strength(string1, pitch * 1.015f) * 3, 1);
        Assert.InRange(Strength(string1, pitch), Strength(string1, pitch / 1.015f) * 3, 1);
    }

    /// <summary>How strong one frequency is in the wave: 1 for a sine of full level.</summary>
    private static float Strength(Wave wave, float pitch, float from = 0)
    {
        // One term of a Fourier transform: each sample is turned back by the phase that the wanted
        // pitch has reached, so that its share adds up while others cancel out. A full sine sums
        // to half the number of samples, hence the factor 2 / length. Only the magnitude counts,
        // so it does not matter at which phase the stretch begins.
        var samples = wave.Channel(0)[(int)(from * Wave.SampleRate)..];
        var sum = Complex.Zero;
        for (var i = 0; i < samples.Length; i++)
            sum += samples[i] * Complex.FromPolarCoordinates(1, -Math.Tau * pitch * i / Wave.SampleRate);
        return (float)(2 * sum.Magnitude / samples.Length);
    }
}
