using Ironvale.Engine.Audio;

namespace Ironvale.Audio;

/// <summary>
/// The groups into which all sounds of the game go. Players set music and effects; between rounds the match falls silent.
/// </summary>
public static class GameMixer
{
    public static readonly AudioMixer Mixer = new();
    public static readonly MixerGroup Music = Mixer.AddGroup("MusicVolume");

    /// <summary>The interface's sounds, which go on between rounds.</summary>
    public static readonly MixerGroup Effects = Mixer.AddGroup("SFXVolume");

    /// <summary>The match's. What players must hear whatever else sounds is in it directly.</summary>
    public static readonly MixerGroup InGameSounds = Mixer.AddGroup("InGameSoundsVolume", Effects);

    /// <summary>Engines, guns and blasts: they give way for a moment when the player is hit.</summary>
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
        // There are many of them at once.
        Field.Decibels = -3;
    }
}
