using Ironvale.Engine.Audio;

namespace Ironvale.Audio;

/// <summary>
/// The groups of sounds, each with its own volume. The player sets the volumes of music and effects, and the game that of the
/// match's sounds.
/// </summary>
public static class GameMixer
{
    public static readonly AudioMixer Mixer = new();
    public static readonly MixerGroup Music = Mixer.AddGroup("MusicVolume");

    /// <summary>
    /// All effects. Sounds of the interface play directly in it, so they stay audible while the match's sounds are faded out.
    /// </summary>
    public static readonly MixerGroup Effects = Mixer.AddGroup("SFXVolume");

    /// <summary>
    /// All sounds of the match. Those that play directly in it, such as warnings, stay as loud when <see cref="Field"/> becomes
    /// quieter.
    /// </summary>
    public static readonly MixerGroup InGameSounds = Mixer.AddGroup("InGameSoundsVolume", Effects);

    /// <summary>
    /// Most sounds of tanks, aircraft and explosions. The group becomes quieter for a moment when the player is hit.
    /// </summary>
    public static readonly MixerGroup Field = Mixer.AddGroup("FieldVolume", InGameSounds);

    static GameMixer()
    {
        Reset();
        GameLoop.Resetting += Reset;
    }

    private static void Reset()
    {
        Music.Decibels = 0;
        Effects.Decibels = 0;
        InGameSounds.Decibels = 0;
        // Many engines, guns and blasts sound at the same time, so each is turned down a little.
        Field.Decibels = -3;
    }
}
