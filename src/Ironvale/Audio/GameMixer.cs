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

    public static readonly MixerGroup InGameSounds = Mixer.AddGroup("InGameSoundsVolume", Effects);

    static GameMixer() => GameLoop.Resetting += static () =>
    {
        Music.Decibels = 0;
        Effects.Decibels = 0;
        InGameSounds.Decibels = 0;
    };
}
