using Ironvale.Content.Sounds;
using Ironvale.Content.Sounds.Voices;
using Ironvale.Engine.Audio;

namespace Ironvale.Tests.Audio;

/// <summary>
/// The loudness of the game's clips. Those that are compared here are played at full volume, so their samples can be compared.
/// </summary>
public class LoudnessTests
{
    [Fact]
    public void No_shout_of_a_soldier_drowns_a_hit_on_the_players_hull()
    {
        var hull = new[] { BlastSounds.HullStruck, BlastSounds.HullShaken, BlastSounds.HullTorn }.Min(Loudest);
        var shouts = SoldierVoices.All.SelectMany(static voice => voice.All);
        Assert.All(shouts, clip => Assert.InRange(Loudest(clip), hull / 5, hull));
    }

    [Fact]
    public void No_sound_of_the_menus_or_the_garage_is_louder_than_the_greatest_explosion()
    {
        var explosion = Loudest(BlastSounds.BigBlast);
        var clips = new[] { typeof(InterfaceSounds), typeof(GarageSounds) }.SelectMany(static sounds => sounds.GetFields())
            .Select(static field => (AudioClip)field.GetValue(null)!);
        Assert.All(clips, clip => Assert.InRange(Loudest(clip), 0, explosion));
    }

    /// <summary>Returns the average level of the clip's loudest 0.4 seconds.</summary>
    private static double Loudest(AudioClip clip)
    {
        var samples = clip.Wait()[0];
        var window = (int)(0.4 * clip.Frequency);
        var loudest = 0.0;
        for (var from = 0; from == 0 || from + window <= samples.Length; from += window / 8)
            loudest = Math.Max(loudest, samples.Skip(from).Take(window).Sum(static sample => (double)sample * sample));
        return Math.Sqrt(loudest / window) / short.MaxValue;
    }
}
