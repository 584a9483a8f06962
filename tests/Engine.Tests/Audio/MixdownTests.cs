/*
 * Checks the mixed samples themselves by calling Mixdown.Fill where the sound device otherwise
 * would. The constructor marks the loudspeaker as open and sets up a listener and a source at the
 * same place. A test starts sounds, steps the GameLoop so that the mixdown takes notice of them,
 * and then measures the level with Hear. Two clocks are at work: GameLoop moves game time, while
 * Hear moves only the mixed sound, so tests that need a sound to end on both sides must advance
 * both. Mixdown and Loudspeaker are static, which is why Dispose empties the mix after each test.
 */
using Ironvale.Engine.Audio;
using Ironvale.Engine.Audio.Output;
using Ironvale.Engine.Audio.Synthesis;

namespace Ironvale.Engine.Tests.Audio;

/// <summary>Tests the samples that go to the sound device.</summary>
public class MixdownTests : World
{
    /// <summary>
    /// A constant 0.5, since a square tone of 0 Hz is a steady 1. The average level that Hear
    /// returns is thus 0.5 times whatever gain the mixdown applied.
    /// </summary>
    private readonly AudioClip steady = new("steady", 0.5f, () => Wave.Tone(Shape.Square, 0, 0.5f).Gain(0.5f));
    private readonly AudioMixer mixer = new();
    private readonly AudioSource source;

    public MixdownTests()
    {
        Loudspeaker.IsOpen = true;
        // Clips are made on demand. Waiting here makes sure that the samples exist before the
        // first fill.
        steady.Wait();
        new SceneObject("ears").Add<AudioListener>();
        source = new SceneObject("gun").Add(new AudioSource { Clip = steady });
    }

    /// <summary>
    /// Voices live in the static Mixdown and would sound on in the next test. They are drained
    /// while the loudspeaker still counts as open, and only then is it closed.
    /// </summary>
    public override void Dispose()
    {
        GameLoop.Begin();
        Hear(1.5f); // lets the voices fade out and the volume recover
        Loudspeaker.IsOpen = false;
        base.Dispose();
    }

    [Fact]
    public void A_sound_comes_from_its_side_and_fades_with_distance()
    {
        // At 20 m the level would be 0.25 on both sides if no side were favoured. Turned to the
        // right it may reach about 0.25 × √2 = 0.354, just under the upper bound.
        source.Object.Position = new Vector3(20, 0, 0);
        source.Play();
        GameLoop.Step();
        var (left, right) = Hear(0.1f);
        Assert.InRange(right, 0.25f, 0.36f);
        Assert.InRange(left, 0, right / 4);
    }

    /// <summary>
    /// Up to 10 m the clip keeps its 0.5, then falls as 10 / distance: 20 m gives 0.25. At 125 m
    /// that would be 0.04, but half of the last third (100 to 150 m) is behind it, which leaves
    /// 0.02. At 149 m it is 0.0336 × 1 / 50 = 0.0007.
    /// </summary>
    [Theory]
    [InlineData(5, 0.5f)]
    [InlineData(20, 0.25f)]
    // A sound is heard up to 150 metres away. Over the last third of this distance its volume falls to 0.
    [InlineData(125, 0.02f)]
    [InlineData(149, 0.0007f)]
    public void A_sound_ahead_is_as_loud_as_it_is_near(float metres, float expected)
    {
        source.Object.Position = new Vector3(0, 0, metres);
        source.Play();
        GameLoop.Step();
        // The beginning is thrown away so that the average below covers only the settled level.
        Hear(0.02f);
        var (left, right) = Hear(0.1f);
        Assert.Equal(expected, left, 0.002f);
        Assert.Equal(left, right, 0.001f);
    }

    [Fact]
    public void Far_away_high_notes_are_lost_first()
    {
        var hiss = new AudioClip("hiss", 0.5f, () => Wave.Tone(Shape.Sine, 9000, 0.5f));
        hiss.Wait();
        source.Clip = hiss;
        // 90 m lies before the last third of the range, so distance alone gives 10 / 90 = 0.11,
        // and 0.11 × 0.637 is the 0.07 used below.
        source.Object.Position = new Vector3(0, 0, 90);
        source.Play();
        GameLoop.Step();
        // Distance alone would lower the average level of this sine wave to 0.07. Such a high note keeps less than a third of
        // that (0.637 / 2).
        Assert.InRange(Hear(0.1f).Left, 0.005f, 0.07f * 0.637f / 2);
    }

    [Fact]
    public void Left_and_right_are_those_of_the_camera()
    {
        // The camera looks backwards while the listener's own object is not turned. A source at
        // +X, which is on the right without a camera, must therefore be heard on the left.
        var camera = new SceneObject("camera") { Rotation = Rotations.FromEuler(0, 180, 0) };
        AudioListener.Active!.TurnsWith = camera;
        source.Object.Position = new Vector3(20, 0, 0);
        source.Play();
        GameLoop.Step();
        var (left, right) = Hear(0.1f);
        Assert.True(left > right * 4, $"{left} and {right}");
    }

    [Fact]
    public void A_delayed_sound_is_silent_until_its_time_and_a_restarted_one_is_heard_once()
    {
        source.Play(delay: 0.3f);
        GameLoop.Step();
        Assert.Equal(0, Hear(0.1f).Left);
        // The delay runs in game time: 0.35 s of steps carry the sound past its 0.3 s, however
        // little has been mixed until then.
        GameLoop.StepFor(0.35);
        Assert.Equal(0.5f, Hear(0.1f).Left, 0.01f);
        // The first run is still sounding when the second starts. The fills that follow give the
        // old voice time to fade out, so that one voice is left and the sound is not doubled.
        source.Play();
        GameLoop.Step();
        Hear(0.05f);
        Hear(0.01f);
        Assert.Equal(1, Mixdown.VoiceCount);
    }

    [Fact]
    public void A_sound_that_starts_while_all_are_paused_is_heard_only_afterwards()
    {
        AudioListener.IsPaused = true;
        source.Play();
        GameLoop.Step();
        Assert.Equal(0, Hear(0.01f).Left);
        AudioListener.IsPaused = false;
        GameLoop.Step();
        Hear(0.02f);
        Assert.Equal(0.5f, Hear(0.1f).Left, 0.01f);
    }

    [Fact]
    public void A_clip_with_several_takes_plays_them_in_turn()
    {
        // Take 0 has the level 0.2 and take 1 has 0.3. The expected list begins with 0.3, so take
        // 1 comes first and the two then alternate.
        var shots = new AudioClip("shots", 0.2f, takes: 2, take => Wave.Tone(Shape.Square, 0, 0.2f).Gain(0.2f + 0.1f * take));
        shots.Wait();
        var levels = new List<float>();
        for (var i = 0; i < 4; i++)
        {
            source.PlayOnce(shots);
            GameLoop.Step();
            levels.Add(MathF.Round(Hear(0.1f).Left, 2));
            // Together with the 0.1 s above this mixes 0.3 s, more than the 0.2 s of the clip, and
            // the next line lets the same time pass in the game. Each shot is over before the next
            // one, so levels do not add up.
            Hear(0.2f);
            GameLoop.StepFor(0.3);
        }
        Assert.Equal([0.3f, 0.2f, 0.3f, 0.2f], levels);
    }

    [Fact]
    public void Groups_turn_their_sounds_down_together()
    {
        var effects = mixer.AddGroup("SFXVolume");
        source.Group = mixer.AddGroup("InGameSoundsVolume", within: effects);
        // -6.0206 dB is a factor of 0.5. The inner group lies within the outer one, so both apply:
        // 0.5 × 0.5 × 0.5 = 0.125.
        mixer.SetDecibels("SFXVolume", -6.0206f);
        mixer.SetDecibels("InGameSoundsVolume", -6.0206f);
        source.Play();
        GameLoop.Step();
        Assert.Equal(0.125f, Hear(0.1f).Left, 1e-3f);
        mixer.SetDecibels("InGameSoundsVolume", -80);
        GameLoop.Step();
        // The new volume is given a moment to take effect before it is measured. -80 dB is a
        // factor of 0.0001, which is 0 within the tolerance.
        Hear(0.05f);
        Assert.Equal(0, Hear(0.1f).Left, 1e-3f);
        Assert.Equal(-80, mixer.GetDecibels("InGameSoundsVolume"));
    }

    [Fact]
    public void A_loop_sounds_on_and_a_shot_ends_by_itself_after_its_object_is_gone()
    {
        source.Loop = true;
        source.Play();
        source.PlayOnce(steady);
        GameLoop.Step();
        Assert.Equal(0.5f, Hear(0.3f).Left, 0.02f); // both sounds together, turned down to the loudest allowed level
        source.Object.Active = false;
        Hear(0.05f); // the loop is faded out
        // Only the shot is left. Two sounds of 0.5 had been turned down by half to stay at 0.5, so
        // the shot alone starts near 0.25 and rises while the volume recovers.
        Assert.InRange(Hear(0.1f).Left, 0.24f, 0.5f);
        // The shot lasts 0.5 s, and 0.3 + 0.05 + 0.1 + 0.1 = 0.55 s have now been mixed, so the
        // next fill must be silent.
        Hear(0.1f);
        Assert.Equal(0, Hear(0.1f).Left);
    }

    [Fact]
    public void Sounds_that_have_ended_are_no_longer_mixed()
    {
        for (var i = 0; i < 5; i++)
        {
            source.PlayOnce(steady);
            source.Play();
            GameLoop.Step();
            // Mixed time and game time both have to pass the clip's 0.5 s before the voices are
            // gone. Five rounds would show voices that pile up.
            Hear(0.6f);
            GameLoop.StepFor(0.6);
            Hear(0.1f);
            Assert.Equal(0, Mixdown.VoiceCount);
        }
    }

    /// <summary>
    /// Both signs are tried, as the limit has to hold for negative peaks too. Unlimited, 30 shots
    /// would add up to 15 or -15.
    /// </summary>
    [Theory]
    [InlineData(0.5f)]
    [InlineData(-0.5f)]
    public void However_many_guns_fire_nothing_clips(float level)
    {
        var shot = new AudioClip("shot", 0.5f, () => Wave.Tone(Shape.Square, 0, 0.5f).Gain(level));
        shot.Wait();
        for (var i = 0; i < 30; i++)
            source.PlayOnce(shot);
        GameLoop.Step();
        var buffer = new float[8820];
        // The buffer is checked from its first sample on, so the level has to be held down from
        // the onset and not only after a moment.
        Mixdown.Fill(buffer);
        Assert.InRange(buffer.Max(Math.Abs), 0.45f, 0.501f);
    }

    [Fact]
    public void A_group_gives_way_and_comes_back()
    {
        source.Group = mixer.AddGroup("Field");
        source.Loop = true;
        source.Play();
        // The group must also become quiet and loud again while the match is paused and game time stands still.
        Clock.TimeScale = 0;
        GameLoop.StepFor(1);
        // Read as decibels, the strongest request wins: 12 dB turns 0.5 into 0.126. The two of 3
        // dB alone would leave 0.35 or 0.25, and all three added up would give 0.06, both outside
        // the range checked below.
        source.Group.Duck(3, 0.4f);
        source.Group.Duck(12, 0.4f);
        source.Group.Duck(3, 0.1f);
        GameLoop.Step();
        Assert.InRange(Hear(0.05f).Left, 0.1f, 0.2f);
        GameLoop.StepFor(0.2);
        Hear(0.05f);
        // After half of the 0.4 s about half of the 12 dB is left, and 6 dB turns 0.5 into 0.25.
        Assert.InRange(Hear(0.05f).Left, 0.22f, 0.3f);
        GameLoop.StepFor(0.3);
        Hear(0.05f);
        Assert.Equal(0.5f, Hear(0.05f).Left, 0.01f);
    }

    [Theory]
    [InlineData(1, 0.5f)]
    [InlineData(0.4f, 0.2f)]
    public void A_sound_is_as_loud_as_its_call_asks(float scale, float expected)
    {
        source.PlayOnce(steady, scale);
        GameLoop.Step();
        Assert.Equal(expected, Hear(0.05f).Left, 0.01f);
    }

    [Fact]
    public void Music_is_as_loud_anywhere_and_plays_after_a_sound_that_was_stopped_in_its_pause()
    {
        // All three calls come before the first step, so the mixdown is faced with a sound that is
        // over before it was ever heard. The music after it must not suffer from that.
        source.Play();
        source.Pause();
        source.Stop();
        GameLoop.Step();
        // 900 m is far beyond the reach of a positional sound. With IsPositional off neither
        // distance nor side matters, so both channels are exactly equal.
        var music = new SceneObject("music") { Position = new Vector3(900, 0, 0) }
            .Add(new AudioSource { Clip = steady, IsPositional = false });
        music.Play();
        GameLoop.Step();
        var (left, right) = Hear(0.05f);
        Assert.Equal(0.5f, left, 0.01f);
        Assert.Equal(left, right);
    }

    [Fact]
    public void An_engine_that_runs_faster_sounds_higher()
    {
        var hum = new AudioClip("hum", 1, () => Wave.Tone(Shape.Sine, 500, 1));
        hum.Wait();
        source.Clip = hum;
        source.Pitch = 2;
        source.Play();
        GameLoop.Step();
        // 0.2 s of sound, times 2 because left and right samples alternate. At double pitch the
        // 500 Hz hum sounds at 1000 Hz, which makes 200 cycles with two changes of sign each: 400.
        var buffer = new float[Wave.SampleRate / 5 * 2];
        Mixdown.Fill(buffer);
        var left = buffer.Where((_, i) => i % 2 == 0).ToArray();
        Assert.Equal(400, left.Zip(left.Skip(1)).Count(static pair => pair.First < 0 != pair.Second < 0), 2d);
    }

    [Fact]
    public void A_sound_that_has_ended_has_no_hold_on_the_next_one()
    {
        source.Play();
        GameLoop.Step();
        Hear(0.6f); // the whole sound has been mixed, but only one frame of game time has passed
        var music = new SceneObject("music").Add(new AudioSource { Clip = steady, Loop = true });
        music.Play();
        GameLoop.Step();
        // In game time the first sound is still running, so this Stop refers to a voice that the
        // mixdown has already finished with. It must not silence the music that started since.
        source.Stop();
        GameLoop.Step();
        Hear(0.05f);
        Assert.Equal(0.5f, Hear(0.1f).Left, 0.01f);
    }

    [Fact]
    public void A_clip_is_made_when_it_is_first_played()
    {
        using var isMade = new ManualResetEventSlim();
        // Neither Wait nor a step of the game loop is called, so PlayOnce alone must set the
        // making off. The event lets the test wait for it, for 20 s at most.
        source.PlayOnce(new AudioClip("shot", 0.1f, () =>
        {
            isMade.Set();
            return Wave.Silence(0.1f);
        }));
        Assert.True(isMade.Wait(TimeSpan.FromSeconds(20)));
    }

    [Fact]
    public void Music_that_began_before_the_loudspeakers_opened_goes_on_where_it_is()
    {
        // The first half is silent and the second is a constant 0.5. After 0.6 s without
        // loudspeakers the sound must be in its loud half; starting from the beginning would give
        // silence.
        var entry = new AudioClip(
            "entry", 1, () => Wave.Silence(0.5f).Add(Wave.Tone(Shape.Square, 0, 0.5f).Gain(0.5f), at: 0.5f));
        entry.Wait();
        source.Clip = entry;
        Loudspeaker.IsOpen = false;
        source.Play();
        GameLoop.StepFor(0.6);
        Loudspeaker.IsOpen = true;
        GameLoop.Step();
        Assert.Equal(0.5f, Hear(0.05f).Left, 0.01f);
    }

    [Fact]
    public void Of_very_many_different_sounds_32_are_heard()
    {
        for (var i = 0; i < 40; i++)
        {
            // Each sound is a clip of its own, because one clip at many places has a lower limit.
            // All 40 would reach 0.4 and 32 reach 0.32, both below the 0.5 at which the mix is
            // turned down.
            var clip = new AudioClip($"sound {i}", 0.5f, () => Wave.Tone(Shape.Square, 0, 0.5f).Gain(0.01f));
            clip.Wait();
            source.PlayOnce(clip);
        }
        GameLoop.Step();
        Assert.Equal(0.32f, Hear(0.05f).Left, 0.005f);
    }

    [Fact]
    public void Of_one_sound_at_many_places_the_nearest_are_heard()
    {
        // Each source has a level of 0.5 × 0.2 = 0.1 at 10 m. Four of them add up to 0.208; a
        // fifth at 50 m would add 0.02, which is more than the tolerance.
        for (var metres = 10; metres <= 60; metres += 10)
        {
            var gun = new SceneObject("gun") { Position = new Vector3(0, 0, metres) }
                .Add(new AudioSource { Clip = steady, Volume = 0.2f });
            gun.Play();
        }
        GameLoop.Step();
        // The sources at 10, 20, 30 and 40 metres are heard. Distance also filters out high notes, but a steady tone has
        // none.
        Assert.Equal(0.1f * (1 + 1 / 2f + 1 / 3f + 1 / 4f), Hear(0.05f).Left, 0.01f);
    }

    /// <summary>The average level of each side over the next samples.</summary>
    private static (float Left, float Right) Hear(float seconds)
    {
        // Two floats for each moment, left at even and right at odd places. Absolute values are
        // averaged, so a wave that swings around 0 does not cancel itself out. Filling the buffer
        // also moves the mix on by this time, and tests call Hear for that alone.
        var buffer = new float[(int)(seconds * Wave.SampleRate) * 2];
        Mixdown.Fill(buffer);
        return (buffer.Where((_, i) => i % 2 == 0).Average(Math.Abs), buffer.Where((_, i) => i % 2 == 1).Average(Math.Abs));
    }
}
