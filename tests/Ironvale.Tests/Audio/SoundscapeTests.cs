/*
 * Measures how loud a battle is while the game runs. Each test starts a match, then makes the
 * recording and plays sounds whose level it knows. Hear steps the game and reads the output of
 * each step, so listening also moves the battle on. It needs the recording to exist, and so does
 * Dispose, which listens once more before it closes the recording.
 */
using Ironvale.Combat.Items;
using Ironvale.Content.Sounds;
using Ironvale.Engine.Audio;
using Ironvale.Engine.Audio.Synthesis;
using Ironvale.Engine.Input;
using Ironvale.Match;
using Ironvale.Tests.Match;

namespace Ironvale.Tests.Audio;

/// <summary>The sound that a player hears in a battle.</summary>
public class SoundscapeTests : MatchTest
{
    private Recording? recording;

    public override void Dispose()
    {
        GameLoop.Begin();
        Hear(1.5f); // lets the sounds fade out
        recording!.Dispose();
        base.Dispose();
    }

    [Fact]
    public void Behind_the_pause_panel_only_its_buttons_are_heard()
    {
        var tone = Tone(5);
        StartMatch("FreeForAll");
        GameLoop.StepFor(3); // until the messages about the match's start are over
        recording = new Recording();
        Own.m_Instance.Require<AudioSource>().PlayOnce(tone);
        Assert.InRange(Hear(0.2f), 0.02f, 1);
        InputFeed.Tap(Key.Escape);
        Hear(1);
        Assert.True(GameManager.GameInPause());
        // The same tone that was audible before the pause must now leave a level of exactly 0, so
        // nothing else of the battle may sound either.
        Own.m_Instance.Require<AudioSource>().PlayOnce(tone);
        Assert.Equal(0, Hear(0.2f));
        InterfaceSounds.Press.Wait();
        AudioManager.PlaySoundUI(InterfaceSounds.Press);
        Assert.InRange(Hear(0.2f), 0.005f, 1);
    }

    [Fact]
    public void A_tank_that_drives_into_a_heap_of_coins_plays_only_a_few_of_their_sounds()
    {
        StartMatch("FreeForAll");
        var bot = Bots.First();
        Kill(bot, Own);
        GameLoop.StepFor(3);
        var shower = Scenes.FindFirst<CoinParty>()!;
        shower.m_collectSound = Tone(0.4f);
        // At -120 decibels these two keep a millionth of their amplitude, so the level measured
        // below comes from the coins' tone.
        GameMixer.Field.Decibels = GameMixer.Music.Decibels = -120;
        recording = new Recording();
        Own.m_Instance.Position = shower.Position;
        var loudest = 0f;
        for (var i = 0; i < 60; i++)
            loudest = Math.Max(loudest, Hear(1 / 60f));
        // One tone has a gain of 0.1, so 0.3 allows about three of them at full volume.
        Assert.InRange(loudest, 0.05f, 0.3f);
    }

    private static AudioClip Tone(float seconds)
    {
        var clip = new AudioClip("tone", seconds, () => Wave.Tone(Shape.Square, 0, seconds).Gain(0.1f));
        clip.Wait();
        return clip;
    }

    /// <summary>Returns the average level of the sound over some seconds of the game.</summary>
    private float Hear(float seconds)
    {
        var sum = 0f;
        // Rounds up to whole steps: 0.2 seconds are 12 steps, and 1/60 is a single one.
        var frames = (int)MathF.Ceiling(seconds * 60);
        var buffer = new float[Wave.SampleRate / 60 * 2];
        for (var i = 0; i < frames; i++)
        {
            GameLoop.Step();
            recording!.Read(buffer);
            sum += buffer.Average(Math.Abs);
        }
        return sum / frames;
    }
}
