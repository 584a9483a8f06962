namespace Ironvale.Audio;

/// <summary>Plays the map's boss music as soon as its object appears.</summary>
public sealed class PlayBosMusic : Component
{
    protected override void OnEnabled() => AudioManager.playBosMusic();
}
