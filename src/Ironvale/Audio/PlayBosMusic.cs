namespace Ironvale.Audio;

/// <summary>Plays the map's boss music, if it has any, while this component is enabled.</summary>
public sealed class PlayBosMusic : Component
{
    protected override void OnEnabled() => AudioManager.playBosMusic();

    protected override void OnDisabled() => AudioManager.stopBosMusic();
}
