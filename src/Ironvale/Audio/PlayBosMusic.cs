namespace Ironvale.Audio;

/// <summary>Plays the map's boss music for as long as its object is there.</summary>
public sealed class PlayBosMusic : Component
{
    protected override void OnEnabled() => AudioManager.playBosMusic();

    protected override void OnDisabled() => AudioManager.stopBosMusic();
}
