/*
 * Checks what an AudioSource reports of its own state (IsPlaying, Time, LoudnessAt) and which
 * AudioListener is the active one. The constructor gives every test a fresh source on an object
 * named "gun", with a clip of half a second. Tests start, pause or stop that source, let time pass
 * with GameLoop.StepFor and then compare its state with sums of clip length, delay and pitch. No
 * test here opens the loudspeaker, so it is the game loop that moves the sounds on.
 */
using Ironvale.Engine.Audio;
using Ironvale.Engine.Audio.Synthesis;

namespace Ironvale.Engine.Tests.Audio;

public class AudioSourceTests : World
{
    /// <summary>
    /// The length is given apart from the samples, so this clip can be timed although its maker
    /// throws as soon as samples are asked for.
    /// </summary>
    private readonly AudioClip half = new("half", 0.5f, () => throw new InvalidOperationException("no sound device is open"));
    private readonly AudioSource source;

    public AudioSourceTests() => source = new SceneObject("gun").Add(new AudioSource { Clip = half });

    [Fact]
    public void A_clip_that_is_too_loud_is_cut_off_and_one_that_cannot_be_made_is_silent()
    {
        // A square tone of 0 Hz is a constant 1. The gain lifts it to 1.5, beyond what a 16-bit
        // sample holds, so each sample must stop at 32767 and not wrap round to a negative value.
        var loud = new AudioClip("loud", 0.1f, () => Wave.Tone(Shape.Square, 0, 0.1f).Gain(1.5f));
        Assert.All(loud.Wait()[0], static sample => Assert.Equal(short.MaxValue, sample));
        Assert.All(half.Wait()[0], static sample => Assert.Equal(0, sample));
        // The exception of the maker does not reach the caller of Wait. It ends up as exactly one
        // complaint that names the clip.
        Assert.Contains("clip half", Assert.Single(Complaints));
    }

    [Fact]
    public void A_recording_holds_what_plays()
    {
        var tone = new AudioClip("tone", 1, () => Wave.Tone(Shape.Square, 0, 1));
        tone.Wait();
        using var recording = new Recording();
        new SceneObject("ears").Add<AudioListener>();
        source.Clip = tone;
        source.Play();
        GameLoop.Step();
        var heard = new float[4800];
        recording.Read(heard);
        Assert.True(heard.Max() > 0.3f);
        source.Stop();
        GameLoop.Step();
        recording.Read(new float[96_000]);
    }

    [Fact]
    public void Without_loudspeakers_a_clip_plays_for_its_exact_length_at_any_time_scale()
    {
        // Sounds must run on even when game time stands still. 0.48 s is just short of the clip's
        // 0.5 s, and 0.48 + 0.04 = 0.52 s is just past it.
        Clock.TimeScale = 0;
        source.Play();
        GameLoop.StepFor(0.48);
        Assert.True(source.IsPlaying);
        GameLoop.StepFor(0.04);
        Assert.False(source.IsPlaying);
        // At half pitch the clip lasts 0.5 / 0.5 = 1 s, and the delay of 0.2 s puts its end at 1.2
        // s. It is checked at 1.15 s and at 1.25 s.
        source.Pitch = 0.5f;
        source.Play(delay: 0.2f);
        GameLoop.StepFor(1.15);
        Assert.True(source.IsPlaying);
        GameLoop.StepFor(0.1);
        Assert.False(source.IsPlaying);
        // Making the clip would have left a complaint, so an empty list shows that it was timed
        // without its samples.
        Assert.Empty(Complaints);
    }

    [Fact]
    public void A_paused_clip_goes_on_where_it_was_and_a_loop_never_ends()
    {
        source.Loop = true;
        source.Play();
        GameLoop.StepFor(0.2);
        source.Pause();
        GameLoop.StepFor(1);
        Assert.False(source.IsPlaying);
        Assert.Equal(0.2, source.Time, 1e-3);
        source.Play();
        GameLoop.StepFor(0.8);
        Assert.True(source.IsPlaying);
        // 0.2 s before the pause and 0.8 s after it make 1 s, two whole rounds of 0.5 s. The
        // remainder is near 0 whether Time counts on or starts anew with each round.
        Assert.Equal(0, source.Time % 0.5, 0.02);
        // Loop is switched off in the middle of playing. The round under way is still finished,
        // which takes 0.5 s at most, so 0.55 s is enough.
        source.Loop = false;
        GameLoop.StepFor(0.55);
        Assert.False(source.IsPlaying);
        source.Play();
        source.Pause();
        source.Clip = new AudioClip("other", 3, () => throw new InvalidOperationException("no sound device is open"));
        source.Play();
        Assert.Equal(0, source.Time);
        source.Stop();
        Assert.False(source.IsPlaying);
    }

    [Fact]
    public void An_engine_can_be_paused_after_a_shot_from_the_same_place_has_ended()
    {
        source.Loop = true;
        source.Play();
        // The loop and the shot share one source. The shot is over after 0.5 s of the 1 s, and
        // from then on pausing the loop must be enough to make IsPlaying false.
        source.PlayOnce(half);
        GameLoop.StepFor(1);
        source.Pause();
        Assert.False(source.IsPlaying);
    }

    [Fact]
    public void A_pause_for_all_leaves_the_menu_its_clicks()
    {
        var menu = new SceneObject("menu").Add(new AudioSource { PlaysInPause = true });
        // IsPaused is static and holds for all sources but those with PlaysInPause. In the same
        // second the shot of the menu ends, while the other source does not leave 0.
        AudioListener.IsPaused = true;
        source.Play();
        menu.PlayOnce(half);
        GameLoop.StepFor(1);
        Assert.Equal(0, source.Time);
        Assert.False(menu.IsPlaying);
        AudioListener.IsPaused = false;
        GameLoop.StepFor(1);
        Assert.False(source.IsPlaying);
    }

    [Fact]
    public void Loudness_falls_with_distance_and_only_sounds_are_heard()
    {
        source.NearDistance = 10;
        source.FarDistance = 100;
        source.Volume = 0.8f;
        // A sound that still waits for its delay counts as silent.
        source.Play(delay: 1);
        Assert.Equal(0, source.LoudnessAt(default));
        source.PlayOnce(half, 0.5f);
        // Within NearDistance only the volumes count: 0.8 × 0.5 = 0.4. Beyond it the level falls
        // as NearDistance / distance, so 20 m gives 0.4 × 10 / 20 = 0.2, and past FarDistance it
        // is 0.
        Assert.Equal(0.4f, source.LoudnessAt(new Vector3(0, 0, 9)));
        Assert.Equal(0.2f, source.LoudnessAt(new Vector3(0, 0, 20)), 1e-5f);
        Assert.Equal(0, source.LoudnessAt(new Vector3(0, 0, 101)));
        source.Play();
        // The shot of 0.4 is still running, but the result is 0.8 and not 1.2: the loudest sound
        // counts, not the sum.
        Assert.Equal(0.8f, source.LoudnessAt(default));
        source.Object.Active = false;
        source.Object.Active = true;
        Assert.Equal(0, source.LoudnessAt(default));
    }

    [Fact]
    public void A_machine_that_starts_its_sound_as_it_is_switched_on_is_heard_each_time()
    {
        // The object is inactive while it is put together, so OnEnabled of Craft first runs when
        // the loop below switches it on. The rotor sits on a child object, and its Play must take
        // effect although it comes in the middle of that switch.
        var craft = new SceneObject("craft") { Active = false };
        craft.Add(new Craft { Rotor = new SceneObject("rotor", craft).Add(new AudioSource { Clip = half, Loop = true }) });
        for (var i = 0; i < 2; i++)
        {
            craft.Active = true;
            Assert.True(craft.Require<Craft>().Rotor.IsPlaying);
            craft.Active = false;
            Assert.False(craft.Require<Craft>().Rotor.IsPlaying);
        }
        // Without the call from Craft the rotor stays silent, so a loop that was cut off by
        // switching off does not come back by itself.
        craft.Require<Craft>().IsBroken = true;
        craft.Active = true;
        Assert.False(craft.Require<Craft>().Rotor.IsPlaying);
    }

    [Fact]
    public void The_first_listener_that_is_switched_on_hears()
    {
        var scene = new SceneObject("scene").Add<AudioListener>();
        var tank = new SceneObject("tank").Add<AudioListener>();
        Assert.Equal(scene, AudioListener.Active);
        scene.Enabled = false;
        Assert.Equal(tank, AudioListener.Active);
        // The first listener is still disabled, so no other can take over from the destroyed one.
        tank.Object.Destroy();
        Assert.Null(AudioListener.Active);
    }

    private sealed class Craft : Component
    {
        public required AudioSource Rotor { get; init; }

        public bool IsBroken { get; set; }

        protected internal override void OnEnabled()
        {
            if (!IsBroken)
                Rotor.Play();
        }
    }
}
